// The arena's season: each league that is reached gives a reward once, and adds keys to what the season's end brings.

#include <algorithm>
#include <set>

#include "base/Format.h"
#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/pve/Bosses.h"
#include "practice/reward/Grant.h"
#include "practice/shop/LatePrizes.h"
#include "practice/shop/Shop.h"

namespace practice {
namespace {

/// In a situation, "takenLeagueRewards" says how many rows are taken.
struct SeasonRewards {
  std::optional<std::int64_t> season;
  std::set<int> taken;  // rows of the table
  int keysWaiting = 0;  // of seasons that are over
  Reward prizeWaiting;  // for the places in their ratings
  KEPT(season, taken, keysWaiting, prizeWaiting)
};

/// As it stood at the end of the last season: each player begins the next one with a visit of their own.
struct LastRating {
  std::int64_t season = 0;  // which has begun since
  std::vector<Id> best;
  KEPT(season, best)
};

JSONArray Rows(Game& game) { return game.Data("season").GetArray("leagueRewards"); }
JSONObject RowAt(Game& game, int row) { return JSONObject(*(Rows(game).begin() + row)); }

bool IsReached(const Player& player, const JSONObject& row) {
  const Standing& standing = player.State<Standing>();
  int league = row.GetInt("leagueId");
  return league < Standing::kLowestLeague && standing.seasonLeague <= league &&
         standing.seasonRating >= row.GetInt("legendRating");
}

std::string ChoiceOf(int row) { return "league row " + std::to_string(row); }

/// With its card picked: here, or in the shop, where late prizes wait.
bool IsTaken(const Player& player, int row) {
  return player.State<SeasonRewards>().taken.contains(row) && !OpenChoices(player, ChoiceOf(row));
}

bool CanTake(const Player& player, int row) {
  return IsReached(player, RowAt(*player.game, row)) && !IsTaken(player, row);
}

int KeysSoFar(const Player& player) {
  JSONArray rows = Rows(*player.game);
  int keys = 0;
  for (int row : player.State<SeasonRewards>().taken)
    if (row < rows.Length()) keys += RowAt(*player.game, row).GetInt("seasonRewardKeys");
  return keys;
}

Reward RewardOf(const Player& player, int index) {
  Game& game = *player.game;
  JSONObject row = RowAt(game, index);
  std::string type = row.GetString("rewardType");
  int value = row.GetInt("rewardValue"), second = row.GetInt("rewardValue2");
  if (type == "gold") return {.gold = value};
  if (type == "silver") return {.silver = value};
  if (type == "keys") return {.keys = value};
  if (type == "gems") return {.gems = {{second, row.GetInt("rewardValue3"), value}}};
  if (type == "items") {
    Reward items;
    AddItemsOfChapters(game, items, value, second, second);
    return items;
  }
  if (type == "expCard") return {.choices = {{.source = ChoiceOf(index), .cards = SomeOwnCards(player, 3)}}};
  if (type == "particles") return {.shards = {{second != 0 ? second : NewCardForShards(player), value}}};
  Reward chest;
  std::ranges::sample(game.Cards().Collectible(), std::back_inserter(chest.cards), (value + 1) * second, game.chance);
  return chest;
}

void TellLeagues(Call& call) {
  const Player& player = call.player;
  const SeasonRewards& own = player.State<SeasonRewards>();
  JSONArray rows;
  for (const JSONValue& row : Rows(call.game)) {
    JSONObject told;
    for (const JSONMember& member : JSONObject(row)) told.Add(member);
    rows.Add(told.Add("reward", CanTake(player, rows.Length())).Add("rewarded", IsTaken(player, rows.Length())));
  }
  Occasion season = OccasionOf(call.game, "season");
  int seconds = call.game.SecondsUntil(season.end), days = seconds / 86400;
  std::string daysWord = call.Data("season").GetString(days < 5 ? "fewDays" : "manyDays");
  JSONObject reward;
  reward.Add("keys", own.keysWaiting > 0 ? own.keysWaiting : KeysSoFar(player)).Add("reward", own.keysWaiting > 0);
  reward.Add("leagueRewardDate", days >= 2 ? Format("{0}[br]{1}", days, daysWord) : "")
      .Add("leagueRewardTime", seconds);
  reward.Add("leagueRewardDateSeason", SeasonName(call.game, own.keysWaiting > 0 ? -1 : 0));
  call.answer.Add("league", LeagueAnswer(player)).Add("leagueRewards", rows).Add("seasonReward", reward);
}

/// Asked again for what is taken, it only says so, or offers the cards that nobody has picked from.
void TakeLeagueReward(Call& call) {
  int league = call.question.Number("leagueId"), rating = call.question.Number("rating");
  auto rows = ReadList<JSONObject>(Rows(call.game));
  auto found = std::ranges::find_if(rows, [&](const JSONObject& row) {
    return row.GetInt("leagueId") == league && row.GetInt("legendRating") == rating;
  });
  if (found == rows.end()) return call.Refuse(Error::BadRequest);
  int row = static_cast<int>(found - rows.begin());
  JSONObject reward;
  if (int cardId = call.question.Number("cardId")) {
    reward = Choose(call.player, ChoiceOf(row), cardId);
    if (!reward) return call.Refuse(Error::BadRequest);
  } else if (!IsReached(call.player, *found)) {
    return call.Refuse(Error::EventOver);  // it was of the last season, which paid all that was left
  } else if (call.player.State<SeasonRewards>().taken.insert(row).second) {
    reward = Grant(call.player, RewardOf(call.player, row));
  } else {
    reward = OpenChoices(call.player, ChoiceOf(row));
  }
  if (reward) call.answer.Add("reward", reward);
  TellLeagues(call);
}

void TakeSeasonReward(Call& call) {
  SeasonRewards& own = call.player.State<SeasonRewards>();
  if (own.keysWaiting > 0) {
    Reward reward = std::exchange(own.prizeWaiting, {});
    reward.keys = std::exchange(own.keysWaiting, 0);
    call.answer.Add("reward", Grant(call.player, reward));
  }
  TellLeagues(call);
}

/// Rewards of leagues that the player has reached and not taken.
void PayLeaguesLeft(Player& player, SeasonRewards& own) {
  ShowLater(player, "league");  // older worlds may have a choice that is open under this name, whatever its league
  for (int row = 0; row < Rows(*player.game).Length(); ++row)
    if (CanTake(player, row))
      ShowLater(player, ChoiceOf(row),
                own.taken.insert(row).second ? Grant(player, RewardOf(player, row)) : JSONObject());
}

void KeepRating(Game& game) {
  std::int64_t now = OccasionOf(game, "season").number;
  auto kept = game.All<LastRating>().find(0);
  if (kept == game.All<LastRating>().end() || kept->second.season != now)
    game.State<LastRating>() = {.season = now, .best = BestOfArena(game)};
}

Reward PrizeIn(const std::vector<Id>& best, const Player& player) {
  auto own = std::ranges::find(best, player.id);
  if (own == best.end()) return {};
  return PrizeOf(player.game->Data("season"), static_cast<int>(own - best.begin()) + 1);
}

/// Its keys and the prize for the place wait to be taken, and the player begins some leagues lower.
void EndSeason(Player& player) {
  Game& game = *player.game;
  std::int64_t now = OccasionOf(game, "season").number;
  if (std::as_const(player).State<SeasonRewards>().season == now) return;
  SeasonRewards& own = player.State<SeasonRewards>();
  if (!std::exchange(own.season, now)) return;
  Standing& standing = player.State<Standing>();
  if (standing.seasonLeague == Standing::kLowestLeague) return;
  PayLeaguesLeft(player, own);
  Reward prize = PrizeIn(game.State<LastRating>().best, player);
  own.prizeWaiting.gold += prize.gold;
  own.prizeWaiting.silver += prize.silver;
  own.keysWaiting += std::max(1, KeysSoFar(player));
  own.taken.clear();
  standing.seasonLeague = standing.league =
      std::min(Standing::kLowestLeague, standing.league + game.Data("season").GetInt("leaguesLost"));
  standing.stars = standing.rating = standing.seasonRating = 0;
}

void TellWaiting(Player& player, JSONObject& badges) {
  int waiting = IsSeasonRewardWaiting(player) ? 1 : 0;
  for (int row = 0; row < Rows(*player.game).Length(); ++row) waiting += CanTake(player, row);
  badges.Add("leagueReward", waiting);
}

void TellNotice(Call& call) {
  Reward prize = PrizeIn(BestOfArena(call.game), call.player);
  JSONObject notice = JSONObject().Add("timeEnd", OccasionOf(call.game, "season").end);
  call.answer.Add("arenaRewardNotify", notice.Add("gold", prize.gold).Add("silver", prize.silver));
}

void SetUpRewards(Player& player, const JSONObject& keys) {
  for (int row = 1; row <= keys.GetInt("takenLeagueRewards"); ++row) player.State<SeasonRewards>().taken.insert(row);
}

const Area season{{{"/api/pvp/leagues", TellLeagues},
                   {"/api/pvp/rewardLeague", TakeLeagueReward},
                   {"/api/pvp/rewardSeason", TakeSeasonReward}},
                  {.setUpPlayer = SetUpRewards,
                   .asTimePasses = KeepRating,
                   .asTimePassesFor = EndSeason,
                   .toBadges = TellWaiting,
                   .toMainState = TellNotice}};

}  // namespace

bool IsSeasonRewardWaiting(const Player& player) { return player.State<SeasonRewards>().keysWaiting > 0; }

std::string SeasonName(Game& game, int later) { return std::to_string(OccasionOf(game, "season").number + 1 + later); }

}  // namespace practice
