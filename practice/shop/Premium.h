#pragma once

#include "practice/Area.h"

namespace practice {

/// What the player's premium adds, by its key in data/shop.json: percent of "exp", "silver", "items" and
/// "energySpeed", points of "energy". 0 without a premium.
int PremiumBonus(const Player& player, const char* key);
int PremiumBonusAt(const Player& player, const char* key, std::int64_t moment);
/// An amount with those percent on top.
int WithPremium(const Player& player, const char* key, int amount);

/// Adds "lastPremium" to the answer, once after a premium has run out.
void TellEndedPremium(Call& call);

}  // namespace practice
