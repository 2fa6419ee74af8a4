#pragma once

#include "clan/ClanControls.h"
#include "data/ClanUser.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"

class UIClanRecruitMenu : public ClanTabs {
public:
  static constexpr int kApplications = 1, kFreePlayers = 2;
  static inline int selected_tab = 0;

  FIELDS(UIClanRecruitMenu, labels, light_tween, OnButton1, OnButton2)

  void SelectTab(int num);
  void OnButton1() { Choose(kApplications); }
  void OnButton2() { Choose(kFreePlayers); }

private:
  void Choose(int num);
};

class UIClanRecruit_Item : public Component {
public:
  static constexpr float r_btn_x = 215, l_btn_x = 140, deltaLeague_x = 80;

  Ref<Label> name_label, level_label, league;
  Ref<Sprite> avatar;
  Ref<Object> plus, minus, legend, leagueTransfom;
  ClanUser my_data;
  FIELDS(UIClanRecruit_Item, name_label, level_label, league, avatar, plus, minus, legend, leagueTransfom, OnTake,
         OnDecline, OnItem)

  void Set(const ClanUser& member);
  void BuildButtons(const ClanUser& member);

  void OnTake();
  void OnDecline();
  void OnItem();
};

/// Where officers fill the clan: those who applied, and those who have no clan.
class UIClanRecruit : public Component, public UIPopUpWindow {
public:
  static constexpr float start_PosY = 255, Y_delta = 80, update_interval = 60;

  Ref<Object> items_root, decline_btn_widget, decline_btn, loading, nobody, list_title_1, list_title_2;
  Ref<ScrollView> my_scroll_view;
  Ref<UIClanRecruitMenu> menu;
  Rows<UIClanRecruit_Item> items{items_root, "UIClanRecruit", "player"};
  FIELDS(UIClanRecruit, items_root, decline_btn_widget, decline_btn, loading, nobody, list_title_1, list_title_2,
         my_scroll_view, menu, OnDeclineAll, OnClose)

  /// Shows a tab and asks for its list. `data_only`: the answer doesn't open this screen.
  void SendActualRequest(int tab, bool data_only = false);
  // A list for the tab that doesn't show any more is dropped.
  void SetRequests(std::vector<ClanUser> users_requests);
  void SetFreeUsers(std::vector<ClanUser> wants_users, const std::vector<ClanUser>& wo_clan_users);
  void RemoveAndUpdate(std::int64_t id);
  /// `req`: they are applications.
  void SetList(std::vector<ClanUser> full_list, bool req);
  void RemoveAll();
  void Enable();

  void OnDeclineAll();
  void OnClose();
  void OnEnabled() override { Enable(); }
  void OnFrame() override;

private:
  std::vector<ClanUser> full_list_copy;
  Countdown upd_timer;
};
