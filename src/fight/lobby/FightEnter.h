#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Opens the arena: the player's league, the season and its best.
class FightEnter : public Component {
public:
  void Send();
  /// The stars that this fight has brought or cost change before the player's eyes.
  void SendAfterFight(bool victory);

private:
  Routine ProcessRequest(std::optional<bool> victory);
};
