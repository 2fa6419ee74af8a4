// What a championship leaves: a reward for each day that a player has fought, and the standings.

#include <algorithm>
#include <deque>

#include "practice/arena/Arena.h"
#include "practice/company/Company.h"
#include "practice/competitions/Championship.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

constexpr const char* kChampionshipChoices = "championship";

/// How far a player has come on a day. Stages count back: 0 has won the final, 1 the semi-final.
struct Placing {
  int type = 0, stage = 0;
  KEPT(type, stage)
};

struct Honours {
  std::int64_t number = 0;  // of the last championship that the player has fought in
  std::vector<Placing> places;
  std::deque<Placing> due;  // whose rewards wait
  KEPT(number, places, due)
};

struct LastChampionship {
  std::int64_t number = 0;  // the last in which a player has ended a day
  KEPT(number)
};

// Rewards ------------------------------------------------------------------------------------------------------------

JSONObject PrizeOfStage(Game& game, Placing placing) {
  JSONArray prizes = RulesOfDay(game, placing.type).GetArray("prizes");
  return JSONObject(prizes.begin()[std::clamp(placing.stage, 0, prizes.Length() - 1)]);
}

/// Each day from the winner down; clients show it the other way round.
JSONArray PrizeTable(Game& game) {
  JSONArray table;
  for (int type : {Contender::Qualifying, Contender::Champions, Contender::Juniors})
    for (int stage = 0; stage <= WinsOfDay(game, type); ++stage)
      table.Add(PrizeOfStage(game, {type, stage})
                    .Add("type", type)
                    .Add("count", stage)
                    .Add("part", stage == WinsOfDay(game, type)));
  return table;
}

JSONObject GrantPrize(Player& player, const JSONObject& prize) {
  constexpr int kHeroism = 2;
  Reward reward{.gold = prize.GetInt("gold"),
                .silver = prize.GetInt("silver"),
                .experience = prize.GetInt("exp"),
                .premiumId = kHeroism,
                .premiumHours = prize.GetInt("premiumDays") * 24};
  if (prize.ContainsKey("gems"))
    reward.choices.push_back({.source = kChampionshipChoices, .gems = Read<std::vector<GemStack>>(prize.Get("gems"))});
  if (prize.GetInt("cardLevel") > 0) AddFreeLevel(player, reward, kChampionshipChoices, prize.GetInt("cardCount"));
  return Grant(player, reward);
}

void ShowPrizes(Call& call) { call.answer.Add("champ", JSONObject().Add("rewards", PrizeTable(call.game))); }

/// A pick that was left open comes before the next reward.
void TakePrize(Call& call) {
  Player& player = call.player;
  if (call.question.Has("gemId")) {
    ChooseGemAt(player, kChampionshipChoices, call.question.Number("gemId"));
    return;
  }
  ShowPrizes(call);
  std::deque<Placing>& due = player.State<Honours>().due;
  if (JSONObject open = OpenChoices(player, kChampionshipChoices); open.Length() > 0) {
    call.answer.Add("reward", open);
  } else if (!due.empty()) {
    call.answer.Add("reward", GrantPrize(player, PrizeOfStage(call.game, due.front())));
    due.pop_front();
  }
}

void GivePrizeByStaff(Call& call) {
  int type = call.question.Number("type", Contender::Qualifying, Contender::Juniors), wins = WinsOfDay(call.game, type);
  call.player.State<Honours>().due.push_back({type, wins - call.question.Number("countWin", 0, wins)});
}

// Standings ----------------------------------------------------------------------------------------------------------

JSONObject StandingsRow(const Player& player, int type) {
  const Standing& standing = player.State<Standing>();
  JSONObject row;
  row.Add("userId", player.id).Add("name", player.name).Add("avatarId", player.avatarId).Add("level", player.level);
  return row.Add("league", standing.league).Add("legendRating", standing.rating).Add("type", type);
}

/// Of the latest day that has a winner: a battle of it is over, or the player has won it. The places that players
/// haven't taken go to the company.
void ShowStandings(Call& call) {
  constexpr const char* kGroups[] = {"winners", "finalist", "halfFinalist"};
  Game& game = call.game;
  Timetable timetable = TimetableOf(game, "championship");
  int day = 0;
  for (const Battle& battle : timetable.battles)
    if (game.Time() >= battle.end) day = battle.day;
  if (const Honours& own = std::as_const(call.player).State<Honours>(); own.number == timetable.number)
    for (const Placing& place : own.places)
      if (place.stage == 0) day = std::max(day, place.type == Contender::Qualifying ? 1 : 2);
  std::int64_t last = game.State<LastChampionship>().number;
  std::int64_t number = day != 0 ? timetable.number : last;
  std::vector<int> types = day == 1 ? std::vector{1} : std::vector{2, 3};

  std::vector<Id> company = CompanyOf(game);
  std::ranges::shuffle(company, std::mt19937_64(number * 2 + (day == 1)));
  JSONObject champ;
  int stage = 0, took = 0;
  for (int type : types) took += RulesOfDay(game, type).GetInt("field");
  for (const char* group : kGroups) {
    JSONArray rows;
    for (int type : types) {
      int places = (RulesOfDay(game, type).GetInt("field") >> WinsOfDay(game, type)) << std::max(stage - 1, 0);
      auto standsHere = [&](const Placing& place) { return place.type == type && place.stage == stage; };
      for (const auto& [id, honours] : game.All<Honours>()) {
        if (honours.number != number || std::ranges::none_of(honours.places, standsHere)) continue;
        rows.Add(StandingsRow(game.Players().at(id), type));
        --places;
      }
      for (; places > 0 && !company.empty(); --places, company.pop_back())
        rows.Add(StandingsRow(game.Players().at(company.back()), type));
    }
    champ.Add(group, rows);
    ++stage;
  }
  call.answer.Add("champ", champ.Add("lastType", types.front()).Add("bestsCount", took));
}

const Area championshipPrizes{{
    {"/api/champ/rewards", ShowPrizes},
    {"/api/champ/reward", TakePrize},
    {"/api/champ/rating", ShowStandings},
    {"/api/moder/rewardChamp", GivePrizeByStaff, Who::Moderator, Right::GiveResources},
}};

}  // namespace

void RecordDay(Player& player, const Contender& contender) {
  if (contender.lastSeen == 0) return;  // has signed up, and never come
  Honours& honours = player.State<Honours>();
  if (std::exchange(honours.number, contender.number) != contender.number) honours.places.clear();
  Placing placing{contender.type, WinsOfDay(*player.game, contender.type) - contender.wins};
  std::erase_if(honours.places, [&](const Placing& earlier) { return earlier.type == placing.type; });
  honours.places.push_back(placing);
  honours.due.push_back(placing);
  player.game->State<LastChampionship>().number = contender.number;
}

bool HasChampionshipReward(const Player& player) {
  return !player.State<Honours>().due.empty() || OpenChoices(player, kChampionshipChoices).Length() > 0;
}

}  // namespace practice
