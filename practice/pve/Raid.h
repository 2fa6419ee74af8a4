#pragma once

#include "practice/Player.h"

namespace practice {

struct Boss;

/// A player's raid, and what they have done before. In a situation: "raid".
struct Raid {
  int bossId = 0;  // 0: none is running
  std::int64_t endsAt = 0;
  int hours = 0, multiplier = 1;
  std::vector<int> cards;
  int squad = 1;  // the one that the player keeps for raids
  int finished = 0;
  std::int64_t boostDay = 0;
  int boosts = 0;  // bought on that day
  KEPT(bossId, endsAt, hours, multiplier, cards, squad, finished, boostDay, boosts)
};

/// Until the loot is taken, such a card can't fight or enter a squad.
bool IsOnRaid(const Player& player, int cardId);
/// Any of its cards.
bool IsOnRaid(const Player& player, const Squad& squad);

/// What raises a raid's loot: the boss in percent, premium as a fraction.
int RaidBonusOf(Game& game, const Boss& boss);
double ItemsDropBonus(const Player& player);
JSONObject RaidAnswer(const Player& player);

}  // namespace practice
