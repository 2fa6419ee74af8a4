#pragma once

#include "pve/quests/QuestWidgets.h"
#include "shell/PanelPool.h"

/// A slot for a mission, or one of the missions that are offered for it.
class UIQuestMissions_Item : public Component {
public:
  enum class States { EMPTY, NORMAL, COMPLETED_TAKED, COMPLETED_NOT_TAKED };

  Ref<Sprite> artSprite;
  Ref<Object> completeAndNotTaked, completeAndTaked, emptyMission, canChangeCross, staffControls;
  Ref<Label> missionProgress, missionText, missionCompleteAndNotTakedText;
  std::string picture;
  bool isOffer = false;
  FIELDS(UIQuestMissions_Item, artSprite, completeAndNotTaked, completeAndTaked, emptyMission, canChangeCross,
         staffControls, missionProgress, missionText, missionCompleteAndNotTakedText, picture, isOffer, OnClick,
         OnChange)

  MissionData currentData;
  States currentState = States::EMPTY;
  std::optional<MissionData> changedData;  // that an offer would replace

  void Set(const MissionData& data, int slot, std::optional<MissionData> changedData);
  void SetState(States state);
  void SetArt(std::string art);

  void OnClick();
  void OnChange();
  void OnClickForChoose();
  static void FinishMission(int id, int slotId);

private:
  void OpenOffers(bool isChanged);
};

/// The missions' tab: three slots, and the chest that they fill.
class UIQuestMissions : public Component {
public:
  using PanelData = MissionsData;
  using ItemData = MissionData;

  std::vector<Ref<UIQuestMissions_Item>> items;
  Ref<Label> headerInfoLabel, cooldownLabel;
  Ref<Sprite> headerInfoSprite;
  Ref<Object> cooldownBlock, chestRays, adminButtons;
  Ref<ChestDetailedView> chestDetailedView;
  FIELDS(UIQuestMissions, items, headerInfoLabel, cooldownLabel, headerInfoSprite, cooldownBlock, chestRays,
         adminButtons, chestDetailedView, OnChest, OnADMINslot1, OnADMINslot2, OnADMINslot3, OnADMINRefreshMissions,
         OnADMIN15Missions)

  PanelData panel_data;

  void OnDisabled() override { CloseChestDetailedView(); }

  void Set(const PanelData& data);
  void OnChest();
  void ShowChestDetailedView();
  void CloseChestDetailedView() { chestDetailedView->SetActive(false); }

  void OnADMINslot1() { CompleteAsAdmin(1); }
  void OnADMINslot2() { CompleteAsAdmin(2); }
  void OnADMINslot3() { CompleteAsAdmin(3); }
  void OnADMINRefreshMissions();
  void OnADMIN15Missions();

private:
  static void CompleteAsAdmin(int slot);
};

/// The player picks one of the missions that are offered for a slot.
class UIQuestMissionsChooseScreen : public Component, public UIRootNode {
public:
  std::vector<Ref<UIQuestMissions_Item>> items;
  FIELDS(UIQuestMissionsChooseScreen, items, OnBack)

  /// `isChanged`: the slot's running mission is given up for it.
  void Set(const MissionData& item_data, const std::string& sprite, bool isChanged);
  void OnBack();
};
