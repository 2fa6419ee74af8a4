#pragma once

#include "practice/Player.h"

// What the other areas need of clans.

namespace practice {

enum class Building { Unity = 1, Wisdom, Altar, Mine };

/// An amount with what that building of the player's clan adds to it.
int WithClanBonus(const Player& player, Building building, int amount);
/// Into the treasury, as the player's gift. False, and nothing happens, when they have no clan.
bool GiveClanGold(Player& player, int gold);
/// The other members of the player's clan.
std::vector<Id> ClanmatesOf(const Player& player);
/// The "clanInfo" of a player's block, profile or fighter; none without a clan.
JSONObject ClanInfoOf(const Player& player);

}  // namespace practice
