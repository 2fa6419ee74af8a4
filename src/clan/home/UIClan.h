#pragma once

#include "clan/ClanControls.h"
#include "clan/ClanData.h"
#include "clan/economy/ClanBuildings.h"
#include "clan/home/ClanHomeWidgets.h"
#include "engine/scene/Countdown.h"
#include "screens/menu/hub/UIMainMenuClanDonate.h"
#include "shell/PanelPool.h"

/// Shortcuts for those who test clans. The ranks change only on this device, until the next answer.
class UIClanADMINbtns : public Component {
public:
  FIELDS(UIClanADMINbtns, OnClanLevelUp, OnClanTowerRes, OnAddDiamonds, RankToLeader, RankToGeneral, RankToVeteran,
         RankToRecruit)

  void OnClanLevelUp();
  void OnClanTowerRes();
  void OnAddDiamonds();
  void RankToLeader() { RankTo(ClanUser::Leader); }
  void RankToGeneral() { RankTo(ClanUser::General); }
  void RankToVeteran() { RankTo(ClanUser::Veteran); }
  void RankToRecruit() { RankTo(ClanUser::Recruit); }

private:
  static void RankTo(int rank);
};

/// What a tap on a building does.
class UIClanMainMenu : public Component {
public:
  Ref<UIClanADMINbtns> admin_panel;
  Ref<Object> admin_btn;
  Ref<Label> citadelX3;
  FIELDS(UIClanMainMenu, admin_panel, admin_btn, citadelX3, OnCitadel, OnTrophyHall, OnTreasury, OnWisdomSource,
         OnOldAltar, OnSilverMine, OnAdminBtn)

  void OnCitadel();
  void OnTrophyHall() { OpenBuilding(UIClanBuilding::CLAN_UNITY); }
  void OnWisdomSource() { OpenBuilding(UIClanBuilding::SOURCE_OF_WISDOM); }
  void OnOldAltar() { OpenBuilding(UIClanBuilding::ANCIENT_ALTAR); }
  void OnSilverMine() { OpenBuilding(UIClanBuilding::SILVER_MINE); }
  void OnTreasury();
  void OnAdminBtn();
  void OnEnabled() override;

private:
  static void OpenBuilding(int id);
};

/// The column of buttons at the right. "general" tags those for officers, "my_clan" those for members.
class UIClanRightMenu : public Component {
public:
  static constexpr float btn_interval = 90;

  ClanControls::Tagged buttons;
  Ref<Label> recruit_counter, chat_counter;
  Ref<Object> clanTaskHighLight;
  FIELDS(UIClanRightMenu, buttons, recruit_counter, chat_counter, clanTaskHighLight, OnRightMembers, OnRightRecruit,
         OnRightForum, OnRightAd, OnRightInfo, OnRightChat, OnRightSettings, OnInfo, OnClanTasks)

  void Set() { RebuildButtons(); }
  void RebuildButtons();
  void SetHighlights();

  void OnRightMembers();
  void OnRightRecruit();
  void OnRightForum();
  void OnRightAd();
  void OnRightInfo();
  void OnRightChat();
  void OnRightSettings();
  void OnInfo();
  void OnClanTasks();
  void OnEnabled() override { SetHighlights(); }
};

/// A clan's valley with its buildings: the player's own, or one that they visit.
class UIClan : public Component, public UIRootNode {
public:
  using Data = ClanData;
  using ClanUser = ::ClanUser;
  using ClanReward = ::ClanReward;
  using Ranks = ::ClanUser::Ranks;

  /// The clan that the server named last; all clan screens show it.
  static inline Data panel_data;
  static constexpr int minLevel = 4;

  Ref<UIClanBuildingsController> buildings;
  Ref<UIClanRightMenu> right_menu;
  Ref<UIClanApplyBtn> apply_btn;
  Ref<Label> clan_about;
  Ref<UIClanSignOfPower> signOfPower;
  Ref<UIClanChest> clanChest;
  Ref<UIClanMainMenu> mainMenu;
  Ref<Object> towerRewardCounter;
  Ref<UIMainMenuClanDonate> clan_donate;
  Ref<Button> link;
  FIELDS(UIClan, buildings, right_menu, apply_btn, clan_about, signOfPower, clanChest, mainMenu, towerRewardCounter,
         clan_donate, link, OnCopyLink)

  void Set(Data clan_data);
  void SetAbout(const std::string& text);
  void SetNotMyStyle();
  /// What the player may do here depends on his rank.
  void FollowMembership();
  void OnCopyLink();

  /// Every few seconds, so that the player sees what others do to the clan and to his place in it.
  void OnFrame() override;

  static bool IsMyClan();
  static int IdClan() { return panel_data.id; }
  static const std::string& NameClan() { return panel_data.name; }
  static void ResendClanData();

private:
  Countdown nextLook;
  bool isOwn = false;  // the clan that shows, when the player's place in it was looked at last
};

/// In place of the player's header: crest, name and level of the clan.
class UIClanHeader : public Component, public UIRootNode {
public:
  Ref<Sprite> crest;
  Ref<Label> level, name, loc;
  Ref<ProgressBar> exp_bar;
  FIELDS(UIClanHeader, crest, level, name, loc, exp_bar, OnBack, OnSettings)

  void Set(const ClanData& data);
  void UpdateHeaderPosition();
  void OnBack();
  void OnSettings();
  void OnCreated() override;
};
