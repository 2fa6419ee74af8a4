#pragma once

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// On the table of a tower's fight: how many fallen cards each side may still replace.
class UIFightTowerPanel : public Component {
public:
  Ref<Label> enemyResurrectLabel, myResurrectLabel;
  FIELDS(UIFightTowerPanel, enemyResurrectLabel, myResurrectLabel, OnButtonMy, OnButtonEnemy)

  void Set();
  void OnButtonMy();
  void OnButtonEnemy();
  void OnCreated() override;
};
