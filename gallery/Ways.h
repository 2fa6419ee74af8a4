#pragma once

#include "gallery/Exhibit.h"

/// Stretches of a player's way that several rooms need.
namespace gallery {

using Steps = std::vector<Step>;
Steps operator+(Steps way, const Steps& further);

/// From now on the server answers to this path what it would answer now, with these changes; or only the next time.
Step Amending(std::string path, std::function<void(JSONObject&)> change);
Step AmendingOnce(std::string path, std::function<void(JSONObject&)> change);
/// The player puts the phone away for a moment; back in the game, it asks for the main state.
void ComeBack(HeadlessGame& game);
/// Until the store has told them.
void WaitForPrices(HeadlessGame& game);
/// The list that holds this widget moves until it is in the middle.
Step ScrollTo(std::string path);

/// From the menu to the profile of the situation's offender, by a word of his in the chat.
Steps ToOffender();
/// From the menu over the map to the player's first move against a boss.
Steps ToBossFight();
bool IsMyMove();
void WaitForMyMove(HeadlessGame& game);

}  // namespace gallery
