#pragma once

#include "engine/Controls.h"
#include "engine/Fields.h"
#include "fight/screen/FightFacts.h"

/// The upper player's name and standing.
class UIFightHeader : public Component {
public:
  Ref<Label> enemy_name;
  Ref<Object> turn1_icon;  // begins every round
  FIELDS(UIFightHeader, enemy_name, turn1_icon)

  void Set(const FightFacts::EnemyData& enemy) { enemy_name->SetText(enemy.name); }
};
