#pragma once

#include "engine/widgets/Scroll.h"
#include "pve/quests/QuestWidgets.h"
#include "pve/quests/UIQuestMissions.h"
#include "shell/PanelPool.h"

class DailyQuestReward;

/// The player's work: the quests of a chapter with its trophy, the day's tasks, and the missions.
class UIQuests : public Component, public UIRootNode {
public:
  using QuestData = ::QuestData;
  using TrophyData = ::TrophyData;
  using PanelData = QuestList;
  enum Tabs { StoryTab, DailyTab, MissionsTab };

  static inline int CurrentTab = -1;
  static inline int saved_tab = -1;  // opens next, once
  /// Of the present tab; each is none until an answer has brought it.
  static inline std::shared_ptr<PanelData> panel_data;
  static inline std::shared_ptr<PanelData> daily_panel_data, story_panel_data;
  static inline std::optional<MissionsData> missions_panel_data;

  Ref<DailyQuestMenu> quest_menu;
  Ref<QuestProgressBar> progressBar;
  Ref<ScrollView> my_scroll_view;
  Ref<TableShadow> tableShadow;
  Ref<Object> table_root, info, closeTutorial, adminPanel;
  Ref<Sprite> bonus_sprite, trophy_avatar;
  Ref<Label> description_label_daily, trophyDescriptionLabel;
  Ref<UIQuestMissions> missions;
  Ref<TrophyDetailedView> trophyDetailedView;
  float table_quest_offset = 85;
  FIELDS(UIQuests, quest_menu, progressBar, my_scroll_view, tableShadow, table_root, info, closeTutorial, adminPanel,
         bonus_sprite, trophy_avatar, description_label_daily, trophyDescriptionLabel, missions, trophyDetailedView,
         table_quest_offset, OnClose, OnInfo, OnMissonInfo, OnBoss, OnADMINCompleteAll, OnAdminShowTROPHYScreen)

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnPause(bool paused) override;

  void Set(PanelData daily_data, PanelData story_data, std::optional<MissionsData> missions_data);
  static void SetTabBeforeSet(int num) { saved_tab = num; }
  void ChangeTab(int num);
  void SetTrophy(const std::optional<TrophyData>& trophy);
  static void SetIconToQuest(Sprite& container, const QuestData& q_data, int tab);

  /// Of the present tab; none when there is no such task.
  static const QuestData* GetQuestDataWithId(int id);
  Ref<DailyQuestScroll> GetFirstCompleteQuest();
  Ref<DailyQuestScroll> GetQuestObject(int id);
  static void TakeReward(int id);
  static Ref<DailyQuestReward> reward();
  /// What was done or is taken needs no banner any more. `kind`: 1 daily, 2 story, 3 mission.
  static void RemoveBanner(int kind, int id);

  void OnBoss() { ShowTrophyDetailedView(); }
  void ShowTrophyDetailedView();
  void CloseTrophyDetailedView() { trophyDetailedView->SetActive(false); }
  void OnInfo();
  void OnMissonInfo();
  void OnClose();
  void OnBackShadowClose();
  void OnADMINCompleteAll();
  void OnAdminShowTROPHYScreen();

private:
  void SetRate(int factor);
  void SetBonusText(int progress);
  void UpdateScrolls();
  void ResetScroll();
  Routine ScrollToTop();

  Rows<DailyQuestScroll> quest_scrolls{table_root, "UIQuests", "task"};
  Routine scrolling;
  bool isListPlaced = false;
};
