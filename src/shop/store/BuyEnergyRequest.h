#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Fills the player's energy for gold.
class BuyEnergyRequest : public Component {
public:
  static constexpr int kFromHeader = 1, kBeforeBoss = 2;
  Routine Send(int source);
};
