#pragma once

#include "practice/Player.h"

namespace practice {

/// The experience that a card gets from one training in the shop; it grows with the player's level.
int TrainingGain(const Player& player);

}  // namespace practice
