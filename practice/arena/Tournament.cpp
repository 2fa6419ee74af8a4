// Fights of the tournament. They move no stars of the league.

#include "practice/arena/Arena.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Search.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

bool MeansTournament(const Question& question) { return question.Number("type") == Terms::Tournament; }

void JoinTournament(Call& call) { LookForOpponent(call, {.mode = "tournament", .type = Terms::Tournament}, AsFighter); }

JSONObject RewardTournamentFight(Player& player, const Result& result) {
  AnnounceFight(player, result);
  Reward reward = UsualReward(*player.game, result);
  reward.gold = reward.silver = 0;
  return Grant(player, reward);
}

const Mode tournament{"tournament",
                      {.isAskedFor = MeansTournament, .join = JoinTournament, .reward = RewardTournamentFight}};

}  // namespace
}  // namespace practice
