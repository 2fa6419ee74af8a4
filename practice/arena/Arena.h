#pragma once

#include "practice/Player.h"

namespace practice {

struct Result;
struct Reward;

/// A player's place in the arena. Leagues count down: 25 is where everyone starts, 0 is the legend, which has a rating
/// instead of stars. In a situation: "arena".
struct Standing {
  static constexpr int kLegend = 0, kLowestLeague = 25;

  int league = kLowestLeague, stars = 0, rating = 0;
  int maxLeague = kLowestLeague;
  int goldLimit = 0, silverLimit = 0;  // what fights can still bring
  KEPT(league, stars, rating, maxLeague, goldLimit, silverLimit)
};

/// The "league" of an answer.
JSONObject LeagueAnswer(const Player& player);
/// What a win or a loss usually brings: some money, and experience for the player and the squad.
Reward UsualReward(Game& game, const Result& result);
/// Tells those who count fights and victories.
void AnnounceFight(Player& player, const Result& result);

}  // namespace practice
