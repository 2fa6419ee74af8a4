#pragma once

#include "practice/Player.h"

namespace practice {

struct Call;
struct Result;
struct Reward;

/// A player's place in the arena. Leagues count down: 25 is where everyone starts, 0 is the legend, which has a rating
/// instead of stars. In a situation: "arena".
struct Standing {
  static constexpr int kLegend = 0, kLowestLeague = 25;

  int league = kLowestLeague, stars = 0, rating = 0;
  int maxLeague = kLowestLeague;
  int seasonLeague = kLowestLeague, seasonRating = 0;  // the best of this season
  int streak = 0;                                      // wins in a row
  int goldLimit = 0, silverLimit = 0, tokenLimit = 0;  // what fights can still bring
  std::int64_t refillAt = 0;                           // 0 while all three are full
  KEPT(league, stars, rating, maxLeague, seasonLeague, seasonRating, streak, goldLimit, silverLimit, tokenLimit,
       refillAt)
};

/// The "league" of an answer.
JSONObject LeagueAnswer(const Player& player);
/// What a win or a loss usually brings: some money, and experience for the player and the squad.
Reward UsualReward(Game& game, const Result& result);
/// Tells those who count fights and victories.
void AnnounceFight(Player& player, const Result& result);

constexpr std::size_t kPlacesShown = 100;
/// What a place brings by the "prizes" of these rules, and the line of a rating that tells it.
Reward PrizeOf(const JSONObject& rules, int place);
JSONObject RatingLine(const Player& player, int place, const JSONObject& rules);
/// The first in the arena's rating, as they stand now.
std::vector<Id> BestOfArena(Game& game);
/// The ids of so many of the player's cards, by chance.
std::vector<int> SomeOwnCards(const Player& player, std::size_t count);

// Season.cpp
/// Of the season that runs, or of one so many `later`.
std::string SeasonName(Game& game, int later = 0);
bool IsSeasonRewardWaiting(const Player& player);

// Tournament.cpp
void EnterTournament(Call& call);
/// What cards are lowered to in the tournament that is on, or comes next.
int TournamentLevel(Game& game);

}  // namespace practice
