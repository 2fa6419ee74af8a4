#pragma once

#include "practice/Player.h"

namespace practice {

/// What the trophies of finished chapters give for good.
struct TrophyBonuses {
  int limitSilver = 0, keysChance = 0, missionGold = 0, missionSilver = 0;
};
TrophyBonuses TrophyBonusesOf(const Player& player);
/// The trophies that a player has won, as clients read them; in the language of the reader, if that is somebody else.
JSONArray TrophiesOf(const Player& player, const Player* reader = nullptr);

/// Whether the player has taken the rewards of six daily tasks on that day, today or yesterday.
bool HasDoneSixTasks(const Player& player, std::int64_t day);

/// Experience for three of the player's cards and shards of another: {"exp": 40, "particlesCount": 5}.
JSONObject OpenPlainChest(Player& player, const JSONObject& chest);

}  // namespace practice
