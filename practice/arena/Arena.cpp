// Leagues, their rating, and what a fight brings.

#include "practice/arena/Arena.h"

#include <algorithm>

#include "practice/fight/Fights.h"
#include "practice/fight/Search.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

constexpr int kRatingStep = 25;
constexpr std::size_t kPlacesShown = 100;

int StarsOf(Game& game, int league) {
  for (const JSONValue& value : game.Data("arena").GetArray("leagues"))
    if (JSONObject entry(value); entry.GetInt("id") == league) return entry.GetInt("stars");
  return 0;
}

/// A win earns a star; the star after the last of a league is the first of the next. A loss takes one.
void MoveStars(Player& player, bool won) {
  Standing& standing = player.State<Standing>();
  if (standing.league == Standing::kLegend) {
    standing.rating = std::max(0, standing.rating + (won ? kRatingStep : -kRatingStep));
  } else if (won && standing.stars < StarsOf(*player.game, standing.league)) {
    ++standing.stars;
  } else if (won) {
    --standing.league;
    standing.stars = standing.league == Standing::kLegend ? 0 : 1;
    standing.maxLeague = std::min(standing.maxLeague, standing.league);
    Announce(player, {Deed::ReachedLeague, standing.league});
  } else if (standing.stars > 0) {
    --standing.stars;
  } else if (standing.league < Standing::kLowestLeague) {
    standing.stars = StarsOf(*player.game, ++standing.league) - 1;
  }
}

bool MeansArena(const Question& question) {
  int type = question.Number("type");
  return !question.Has("bossId") && (type == Terms::Arena || type == Terms::IceArena);
}

Fighter ArenaFighter(const Player& player) {
  Fighter fighter = AsFighter(player);
  fighter.resurrections = player.game->Data("arena").GetInt("resurrections");
  return fighter;
}

void JoinArena(Call& call) {
  LookForOpponent(call, {.mode = "arena", .type = static_cast<Terms::Type>(call.question.Number("type"))},
                  ArenaFighter);
}

JSONObject RewardArenaFight(Player& player, const Result& result) {
  Reward reward = UsualReward(*player.game, result);
  Standing& standing = player.State<Standing>();
  standing.goldLimit -= reward.gold = std::min(reward.gold, standing.goldLimit);
  standing.silverLimit -= reward.silver = std::min(reward.silver, standing.silverLimit);
  int rating = standing.rating;
  if (!result.isDraw) MoveStars(player, result.won);
  AnnounceFight(player, result);
  return Grant(player, reward)
      .Add("limitGold", standing.goldLimit == 0)
      .Add("limit", standing.silverLimit == 0)
      .Add("league", LeagueAnswer(player))
      .Add("legendRating", standing.rating - rating);
}

JSONArray Rating(Game& game) {
  std::vector<std::tuple<int, int, int, Id>> best;
  for (const auto& [id, standing] : game.All<Standing>())
    best.emplace_back(standing.league, -standing.rating, -standing.stars, id);
  std::ranges::sort(best);
  best.resize(std::min(best.size(), kPlacesShown));
  JSONArray rating;
  for (auto [league, negativeRating, negativeStars, id] : best) {
    const Player& player = game.Players().at(id);
    rating.Add(JSONObject()
                   .Add("place", rating.Length() + 1)
                   .Add("userId", id)
                   .Add("name", player.name)
                   .Add("rating", -negativeRating)
                   .Add("league", league)
                   .Add("avatarId", player.avatarId)
                   .Add("gold", 0)
                   .Add("silver", 0));
  }
  return rating;
}

void Enter(Call& call) {
  if (Referee* fight = FightOf(call.player); fight && fight->IsOver()) LeaveFight(call.player);
  JSONArray rating = Rating(call.game);
  call.answer.Add("league", LeagueAnswer(call.player)).Add("date", "").Add("pvpRating", rating);
  call.answer.Add("bestsCount", rating.Length()).Add("iceArena", false).Add("iceArenaRewardType", 1);
}

void SetUp(Player& player, const JSONObject& keys) {
  JSONObject rules = player.game->Data("arena");
  Standing& standing = player.State<Standing>();
  standing.goldLimit = rules.GetInt("goldLimit");
  standing.silverLimit = rules.GetInt("silverLimit");
  if (keys.ContainsKey("arena")) FromJson(keys.Get("arena"), standing);
  standing.maxLeague = std::min(standing.maxLeague, standing.league);
}

void TellLimits(Player& player, JSONObject& user) {
  JSONObject rules = player.game->Data("arena");
  const Standing& standing = std::as_const(player).State<Standing>();
  user.Add("goldLimit", standing.goldLimit).Add("goldLimitMax", rules.Get("goldLimit"));
  user.Add("silverLimit", standing.silverLimit).Add("silverLimitMax", rules.Get("silverLimit"));
  user.Add("percentPvpLimit", 100 * standing.silverLimit / rules.GetInt("silverLimit")).Add("pvpLimitTime", 0);
  user.Add("maxLeague", standing.maxLeague).Add("maxLegendLeague", 0);
}

void TellRules(Player& player, JSONObject& envelope) {
  if (player.game->Data("arena").GetInt("resurrections") > 0) envelope.Add("crazyArena", true);
}

const Mode arenaFights{"arena", {.isAskedFor = MeansArena, .join = JoinArena, .reward = RewardArenaFight}};
const Area arena{{{"/api/pvp/enter", Enter}},
                 {.setUpPlayer = SetUp, .toEnvelope = TellRules, .toPlayerBlock = TellLimits}};

}  // namespace

JSONObject LeagueAnswer(const Player& player) {
  const Standing& standing = player.State<Standing>();
  return JSONObject()
      .Add("leagueId", standing.league)
      .Add("currentStars", standing.stars)
      .Add("stars", StarsOf(*player.game, standing.league))
      .Add("legendRating", standing.rating)
      .Add("regenGold", 20)
      .Add("regenSilver", 1000)
      .Add("maxSeasonLeague", standing.maxLeague)
      .Add("maxSeasonRating", standing.rating);
}

Reward UsualReward(Game& game, const Result& result) {
  JSONObject usual = game.Data("arena").GetObject(result.won ? "win" : "loss");
  Reward reward{
      .gold = usual.GetInt("gold"), .silver = usual.GetInt("silver"), .experience = usual.GetInt("experience")};
  for (const JSONValue& card : result.own.cards)
    reward.cardExperience[JSONObject(card).GetInt("cardId")] = usual.GetInt("cardExperience");
  return reward;
}

void AnnounceFight(Player& player, const Result& result) {
  Announce(player, {Deed::Fought, result.terms.type});
  if (result.won) Announce(player, {Deed::WonFight, result.terms.type});
}

}  // namespace practice
