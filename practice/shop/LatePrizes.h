#pragma once

#include <string>

#include "practice/Player.h"

namespace practice {

/// For what a player has earned and didn't come for in time. Its area pays it by `Grant`, and hands over what that
/// told: the player sees it all with the next visit to the shop. Choices of that source that are still open are made
/// there; until then the area's own operation takes them too.
void ShowLater(Player& player, const std::string& source, const JSONObject& granted = JSONObject());

/// Whether a choice of that source was handed over.
bool IsLate(const Player& player, const std::string& source);
JSONObject OpenLateChoices(const Player& player);
bool HasLatePrizes(const Player& player);
/// Tells them once, and open choices each time.
JSONObject TellLatePrizes(Player& player);
void ChooseLatePrize(Player& player, int pick);

}  // namespace practice
