#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "fight/screen/table/FightFacts.h"
#include "shell/PanelPool.h"

/// One move: who, on whom, how, and how hard.
class UIFightLog_EntrySegment : public Component {
public:
  Ref<Sprite> from_art, from_glow, action_type;
  std::vector<Ref<Sprite>> target_art, target_glow;
  std::vector<Ref<Object>> target_root;
  Ref<Object> action;
  Ref<Label> action_power, action_sum;
  FIELDS(UIFightLog_EntrySegment, from_art, from_glow, action_type, target_art, target_glow, target_root, action,
         action_power, action_sum)

  void Set(const FightFacts::MoveData& move, int power, const std::string& sum);
};

/// The heading of a round.
class UIFightLog_RoundSegment : public Component {
public:
  Ref<Label> text;
  FIELDS(UIFightLog_RoundSegment, text)

  void Set(int round);
};

/// The moves of the fight so far, for reading, round by round.
class UIFightLog : public Component, public UIRootNode {
public:
  enum class ItemType { Entry, Round, Separator };
  struct PanelData {
    ItemType type;
    FightFacts::MoveData move_data;  // of an entry
    int value = 0;                   // the number beside it, or the round
    Ref<Widget> widget;
  };

  Ref<ScrollView> scroll_view;
  Ref<Object> table_root;
  Ref<Label> empty_text;
  FIELDS(UIFightLog, scroll_view, table_root, empty_text, OnClose)

  std::vector<PanelData> list;

  /// `move` names cards in place of positions; `power` is the number to show beside it, and `sum` how it came about.
  void AddEntry(const FightFacts::MoveData& move, int power, const std::string& sum = "");
  void Clear();
  void Show();
  void Close();
  void OnClose();
  void OnEnabled() override;

private:
  void AddLine(ItemType type, int value, Object& line);
  void Arrange();
  int round_last = 0;
  Ref<Object> lastRound;
};
