#pragma once

#include "fight/screen/FightFacts.h"
#include "shell/PanelPool.h"

/// The moves of the fight so far, for reading.
class UIFightLog : public Component, public UIRootNode {
public:
  /// `move` names cards in place of positions; `power` is the number to show beside it.
  void AddEntry(const FightFacts::MoveData& move, int power) {}
  void Clear() {}
  void Show() {}
  void Close() {}
};
