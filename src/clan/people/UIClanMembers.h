#pragma once

#include "clan/ClanControls.h"
#include "data/ClanUser.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/dialogs/PlainWindow.h"

class UIClanMembers_Item : public Component {
public:
  Ref<Label> name_label, rank_label, exp_label, league;
  Ref<Sprite> avatar, avatar_frame, premium, background;
  Ref<Toggle> onlineToggle;
  Ref<Object> legend, edit;
  ClanUser my_data;
  FIELDS(UIClanMembers_Item, name_label, rank_label, exp_label, league, avatar, avatar_frame, premium, background,
         onlineToggle, legend, edit, OnItem, OnMenu)

  void Set(const ClanUser& member);
  void OnItem();
  /// For officers, on those who rank below them.
  void OnMenu();
};

/// What can be done with one member. A button's tags say for whom it shows: "sLeader" and "sGeneral" by the player's
/// rank, "tGeneral", "tVeteran" and "tRecruit" by the member's, "kick" by both.
class UIClanMemberMenu : public PlainWindow {
public:
  static constexpr int Ypos_delta = 80;

  ClanControls::Tagged buttons;
  Ref<Widget> frame;
  Ref<Label> title;
  ClanUser user_data;
  FIELDS(UIClanMemberMenu, buttons, frame, title, OnProfile, OnUpVeteran, OnUpGeneral, OnDownVeteran, OnDownRecruit,
         OnKick, OnClose)

  void Set(const ClanUser& data) { user_data = data; }
  void BuildButtonList();
  static bool IsFor(const ClanUser& member);

  void OnProfile();
  void OnUpVeteran() { ChangeRank(ClanUser::Veteran); }
  void OnUpGeneral() { ChangeRank(ClanUser::General); }
  void OnDownVeteran() { ChangeRank(ClanUser::Veteran); }
  void OnDownRecruit() { ChangeRank(ClanUser::Recruit); }
  void OnKick();
  void OnEnabled() override { BuildButtonList(); }

private:
  void ChangeRank(int rank);
};

class UIClanMembers : public Component, public UIPopUpWindow {
public:
  Ref<Object> items_root;
  Ref<ScrollView> my_scroll_view;
  Ref<Label> title;
  Ref<UIClanMemberMenu> member_menu;
  Rows<UIClanMembers_Item> items{items_root, "UIClanMembers", "member"};
  FIELDS(UIClanMembers, items_root, my_scroll_view, title, member_menu, OnClose)

  void Set(const std::vector<ClanUser>& members);
  void OnClose();
  void OnEnabled() override { my_scroll_view->Reset(); }
};
