#pragma once

#include <string>

/// Plays a whole fight against the computer with a finger of its own, and draws the screen once a second: a strip of
/// pictures that shows how a fight looks and feels.
namespace FightFilm {

/// The pictures come into a folder, one by one and twelve to a sheet. False when no fight came about.
bool Shoot(const std::string& folder);

}  // namespace FightFilm
