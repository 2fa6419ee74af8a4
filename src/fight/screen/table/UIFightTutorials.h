#pragma once

#include "engine/layout/Fields.h"

/// Hints that lie over the table: what the numbers on a card mean, and the rules of a fight.
class UIFightTutorials : public Component {
public:
  Ref<Object> tutorials, cardStats, rules;
  FIELDS(UIFightTutorials, tutorials, cardStats, rules, OpenStats, OpenRules, CloseAllTutorials)

  void OpenStats() { Show(true, true, false); }
  void OpenRules() { Show(true, false, true); }
  void CloseAllTutorials() { Show(false, false, false); }
  bool IsShown() const { return tutorials->IsActiveInScene(); }

private:
  void Show(bool any, bool stats, bool theRules) {
    cardStats->SetActive(stats);
    rules->SetActive(theRules);
    tutorials->SetActive(any);
  }
};
