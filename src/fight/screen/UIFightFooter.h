/*
 * Shows the watched player's name when there is one, else the player's own; the label changes only
 * when Set is called again.
 */
#pragma once

#include "data/Player.h"
#include "engine/Controls.h"
#include "engine/Fields.h"
#include "fight/screen/FightFacts.h"

/// The lower player's name and standing.
class UIFightFooter : public Component {
public:
  Ref<Label> player_name;
  Ref<Object> turn1_icon;  // begins every round
  FIELDS(UIFightFooter, player_name, turn1_icon)

  void Set() {
    const FightFacts::EnemyData& watched = FightFacts::bottom_enemy_data;
    player_name->SetText(watched.Exists() ? watched.name : Player::name());
  }
};
