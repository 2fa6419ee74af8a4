#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Opens the arena: the player's league, the season and its best.
class FightEnter : public Component {
public:
  Routine Send();
};
