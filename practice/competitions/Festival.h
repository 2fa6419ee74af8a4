#pragma once

#include <string>

#include "practice/Player.h"

namespace practice {

/// What the player is called in the card festival; empty without a festival or a side.
std::string FestivalTitleOf(const Player& player);

}  // namespace practice
