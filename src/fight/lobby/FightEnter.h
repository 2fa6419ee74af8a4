#pragma once

#include "engine/Component.h"
#include "engine/Routine.h"

/// Opens the arena: the player's league, the season and its best.
class FightEnter : public Component {
public:
  void Send();

private:
  Routine ProcessRequest();
};
