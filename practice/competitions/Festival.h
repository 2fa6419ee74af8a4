#pragma once

#include <string>

#include "practice/Player.h"

namespace practice {

/// What the player is called in the card festival; empty without a festival or a side.
std::string FestivalTitleOf(const Player& player);
/// All the points that the player has won in the present festival.
int FestivalPointsOf(const Player& player);
/// Puts into a fight's reward what the player has gained since they had `before`, if anything.
void TellFestivalGain(const Player& player, int before, JSONObject& reward);

}  // namespace practice
