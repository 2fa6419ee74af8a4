#pragma once

namespace practice {

struct Player;

/// Turns experience into levels; the next answer tells of them.
void RaiseLevel(Player& player);
/// Adds the energy that has grown back by now, and starts or stops its timer.
void GrowEnergy(Player& player);

}  // namespace practice
