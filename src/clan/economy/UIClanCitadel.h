#pragma once

#include <optional>

#include "clan/ClanControls.h"
#include "data/ClanUser.h"
#include "shell/PanelPool.h"

/// One seat of the ring.
class UIClanCitadelUser : public Component {
public:
  Ref<Sprite> avatar;
  Ref<Label> name;
  Ref<Object> exists_obj, plus_obj, plus_green_obj;
  ClanUser my_data;
  FIELDS(UIClanCitadelUser, avatar, name, exists_obj, plus_obj, plus_green_obj, OnPlus)

  void Set(const ClanUser& user);
  void OnPlus();
};

/// Glows between two seats that are both taken.
class UIClanCitadelUserLink : public Component {
public:
  Ref<Sprite> link_on, link_off;
  FIELDS(UIClanCitadelUserLink, link_on, link_off)

  void Show(bool is_active);
};

class UIClanCitadelMenu : public ClanTabs {
public:
  int selected_tab = 1;
  FIELDS(UIClanCitadelMenu, labels, light_tween, OnButton1, OnButton2)

  void SelectTab(int num);
  void OnButton1();
  void OnButton2();
};

/// Five members sit down in a ring, and then each of them collects resources.
class UIClanCitadel : public Component, public UIPopUpWindow {
public:
  static constexpr int kSeats = 5;
  static constexpr Color myNameColor = Color::Hex(0x7fdc8c), notMyNameColor = Color::Hex(0xfff6e0),
                         normalRewardTitleColor = Color::Hex(0xf7e8c6), tripleRewardTitleColor = Color::Hex(0xffc93c);

  struct TowerReward {
    int silver = 0, boostMinutes = 0, cardExp = 0, userExp = 0;
    bool onlyHelp = false;  // the player has had today's, and sat down for the others
    bool reward = false;    // it can be collected now
  };
  struct PanelData {
    bool canRequest, hasTodaysReward;
    std::vector<ClanUser> users;  // an empty one for a free seat
    std::optional<TowerReward> reward;
    int bonus;

    explicit PanelData(const JSONObject& tower = JSONObject::None());
  };
  static PanelData panel_data;

  std::vector<Ref<UIClanCitadelUser>> users;
  std::vector<Ref<UIClanCitadelUserLink>> links;  // each from its seat to the next
  Ref<UIClanCitadelMenu> menu;
  Ref<Label> silver_label, energy_label, userExp_label, cardExp_label, take_btn_label, bottom_info_label, rewardTitle;
  Ref<Sprite> take_btn;
  Ref<Object> reward_block, help_block;
  FIELDS(UIClanCitadel, users, links, menu, silver_label, energy_label, userExp_label, cardExp_label, take_btn_label,
         bottom_info_label, rewardTitle, take_btn, reward_block, help_block, TakeReward, OnHelpOk, OnInfo, OnClose)

  void Set(PanelData data);
  void SetUsers(const std::vector<ClanUser>& user_list);
  void SetResources(const std::optional<TowerReward>& reward);
  void SetRewardTitle();

  void TakeReward();
  void OnHelpOk();
  void OnInfo();
  void OnClose();
};
