#pragma once

namespace practice {

struct Player;

/// What the present level takes.
int ExperienceForNext(const Player& player);
/// Turns experience into levels; the next answer tells of them.
void RaiseLevel(Player& player);
/// Adds the energy that has grown back by now, and starts or stops its timer.
void GrowEnergy(Player& player);

}  // namespace practice
