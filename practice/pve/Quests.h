#pragma once

#include "practice/Player.h"

namespace practice {

/// What the trophies of finished chapters give for good.
struct TrophyBonuses {
  int limitSilver = 0, keysChance = 0, missionGold = 0, missionSilver = 0;
};
TrophyBonuses TrophyBonusesOf(const Player& player);
/// The trophies that a player has won, as clients read them.
JSONArray TrophiesOf(const Player& player);

/// The daily tasks whose rewards the player has taken today.
int TasksDoneToday(const Player& player);

/// Experience for three of the player's cards and shards of another: {"exp": 40, "particlesCount": 5}.
JSONObject OpenPlainChest(Player& player, const JSONObject& chest);

}  // namespace practice
