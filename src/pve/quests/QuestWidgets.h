#pragma once

#include <functional>

#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"
#include "pve/quests/QuestData.h"
#include "ui/toolkit/dialogs/PlainWindow.h"

/// The three tabs of the quests screen, each with its header and the count of what waits there.
class DailyQuestMenu : public Component {
public:
  std::vector<Ref<Label>> menu_labels, menu_counters;
  Ref<Object> highlight_trans, missionButton;
  Ref<Object> header_type_story, header_type_story_noQuests, header_type_daily, header_type_missions;
  FIELDS(DailyQuestMenu, menu_labels, menu_counters, highlight_trans, missionButton, header_type_story,
         header_type_story_noQuests, header_type_daily, header_type_missions, OnButton0, OnButton1, OnButton2)

  int choosed_num = -1;

  static bool AreMissionsOpen();
  void Set(int count0, int count1, int count2);
  void ChooseMenuItem(int num);
  void OnButton0();
  void OnButton1();
  void OnButton2();
};

/// The row of one task. A tap takes its reward, or tells what that will be.
class DailyQuestScroll : public Component {
public:
  Ref<Button> button;
  Ref<Sprite> icon_container;
  Ref<Label> progress, description;
  Ref<Object> complete_mark, quest_on_cooldown, adminButtons;
  FIELDS(DailyQuestScroll, button, icon_container, progress, description, complete_mark, quest_on_cooldown,
         adminButtons, OnTake, OnADMIN_complete, OnADMIN_NOTcomplete)

  QuestData my_data;

  void Set(const QuestData& data);
  std::string CookTaskInfoString() const;
  void OnTake();
  void OnADMIN_complete() { SetProgressAsAdmin(my_data.progress_goal); }
  void OnADMIN_NOTcomplete() { SetProgressAsAdmin(0); }

private:
  void SetProgressAsAdmin(int count) const;
};

/// A bar with a notch for each step.
class QuestProgressBar : public Component {
public:
  Ref<ProgressBar> progress;
  Ref<Object> root, ProgressEdgeLeft, ProgressEdgeRight;
  FIELDS(QuestProgressBar, progress, root, ProgressEdgeLeft, ProgressEdgeRight)

  void Set(int current, int max);

private:
  void InitDelimeters(int max);

  std::vector<Ref<Object>> points;
};

/// A picture, and the types of tasks that have it.
struct UIQuestIcon {
  const char* art;
  std::vector<int> dailyQuestIds, questIds;

  bool ContainsQuestId(int id) const;
  bool ContainsDailyQuestId(int id) const;
  /// Empty when the task has none on that tab.
  static std::string Of(const QuestData& quest, int tab);
};

/// A panel that scrolls along with another one, at a depth of its own.
class TableShadow : public Component {
public:
  Ref<Panel> target;

  void OnLateFrame() override;
};

/// One thing that a prize brings.
struct DetailEntry {
  std::string Icon, DetailText;
};
struct TrophyDetailEntry : DetailEntry {
  static std::vector<DetailEntry> GetDetailEntries(const TrophyData& data);
};
struct ChestDetailEntry : DetailEntry {
  static std::vector<DetailEntry> GetDetailEntries(const BusterInfo& data);
};

/// A window with a prize's picture and name, and a line for each thing that it brings.
class PrizeDetailedView : public PlainWindow {
public:
  struct Line : Component {
    Ref<Sprite> icon;
    Ref<Label> text;
    FIELDS(Line, icon, text)
  };

  Ref<Label> title;
  Ref<Sprite> picture, frame;  // the frame is for a face
  Ref<Object> lines;
  FIELDS(PrizeDetailedView, title, picture, frame, lines, OnClose)

  const std::vector<DetailEntry>& Details() const { return details; }

protected:
  void Show(const std::string& name, const std::string& art, std::vector<DetailEntry> entries);

private:
  std::vector<DetailEntry> details;
  Rows<Line> rows{lines, "PrizeDetailedView", "line"};
};

/// The lasting bonuses of a chapter's trophy.
class TrophyDetailedView : public PrizeDetailedView {
public:
  void Set(const TrophyData& data);
  const TrophyData& Trophy() const { return trophy; }
  std::string TrophyName() const { return trophy.name; }
  std::string TrophySprite() const;

private:
  TrophyData trophy;
};

/// What the missions' chest holds.
class ChestDetailedView : public PrizeDetailedView {
public:
  static std::string GetChestName(int boosterId);
  static std::string GetChestArt(int boosterId);
  void Set(const BusterInfo& chestInfo);
  const BusterInfo& Chest() const { return chest; }
  std::string ChestName() const { return GetChestName(chest.id); }
  std::string ChestSprite() const { return GetChestArt(chest.id); }

private:
  BusterInfo chest;
};

/// A moderator who acts as another player is asked first.
void TakeQuestReward(std::function<void()> take);
/// The wide hint of a task or a mission.
void ShowQuestHint(Widget& target, const std::string& text);
/// "3/10".
std::string QuestProgressText(int progress, int goal);
