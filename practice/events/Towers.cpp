// The towers. Finished tasks open one; its floors are fought from the bottom, in its time, and each pays once.

#include <algorithm>

#include "base/Format.h"
#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/events/Seasons.h"
#include "practice/fight/Fights.h"
#include "practice/pve/Raid.h"
#include "practice/reward/Grant.h"
#include "practice/shop/LatePrizes.h"

namespace practice {
namespace {

// Floor 7 of tower 3 is subject 307; dividing gives 3 and the remainder 7. A tower can have at
// most 99 floors, because floor 100 of tower 3 would read as floor 0 of tower 4.
constexpr int kFloorsInASubject = 100;  // a fight's subject is its tower times this, plus its floor
constexpr int kLastLeagueWithSummons = 20;
constexpr const char* kTowerChoice = "tower";

struct TowerFloor {
  std::vector<int> squad;
  int boss = 0, level = 1;
  // userExp goes to the player, exp to each card of the squad that fought.
  int silver = 0, gold = 0, userExp = 0, exp = 0;
  KEPT(squad, boss, level, silver, gold, userExp, exp)
};

struct TowerRules {
  int towerId = 0;
  int minutes = 0;      // to pass it
  int restMinutes = 0;  // until a passed one opens again; 0: not in this occasion
  int summons = 0, skill = 0;
  bool raisesACard = false;           // on its top floor
  std::map<std::string, int> prices;  // by the kind of task
  std::vector<TowerFloor> floors;
  KEPT(towerId, minutes, restMinutes, summons, skill, raisesACard, prices, floors)
};

// A tower is closed when neither flag is set, and winning the top floor turns opened into
// finished. The field until is the deadline of an open climb, but the time of reopening for a
// finished one.
struct Climb {
  bool opened = false, finished = false;
  std::int64_t until = 0;
  int floor = 0;  // the last one passed since it was opened
  int paid = 0;   // the highest one that has paid: it outlasts a climb that ran out of time
  int tries = 0, appeals = 0, moves = 0, kills = 0, rounds = 0;
  KEPT(opened, finished, until, floor, paid, tries, appeals, moves, kills, rounds)
};

/// In a situation: "towers".
struct TowerBook {
  std::optional<std::int64_t> occasion;
  std::map<std::string, int> deeds;  // finished tasks that have not opened a tower yet
  std::map<int, Climb> climbs;
  KEPT(occasion, deeds, climbs)
};

std::vector<TowerRules> AllTowers(Game& game) {
  return Read<std::vector<TowerRules>>(game.Data("towers").Get("towers"));
}

TowerRules TowerById(Game& game, int id) {
  // The list is a copy read for this call, so the match can be moved out of it.
  for (TowerRules& tower : AllTowers(game))
    if (tower.towerId == id) return std::move(tower);
  throw BadRequest("no such tower");
}

bool IsOnAFloor(const Player& player) {
  const Referee* fight = FightOf(player);
  return fight && fight->What().type == Terms::Tower && !fight->IsOver();
}

/// With all that has run out since the player last looked. A floor that is begun in time counts, so nothing runs out
/// while it is fought for.
TowerBook& TowerBookOf(Player& player) {
  TowerBook& book = player.State<TowerBook>();
  if (IsOnAFloor(player)) return book;
  const std::int64_t occasion = OccasionOf(*player.game, "towers").number;
  // A new occasion clears the climbs but keeps the deeds, so tasks finished earlier still help to
  // open a tower. A book that has no occasion yet takes the current one and keeps its climbs.
  if (book.occasion.value_or(occasion) != occasion) book.climbs.clear();
  book.occasion = occasion;
  // Both kinds of end close the tower and set floor and counters to 0; they differ in what still
  // pays. After a finished climb every floor pays again. If time ran out with floor 4 paid, the
  // player starts from the bottom once the tower is reopened, and only floor 5 brings a reward
  // again.
  for (auto& [id, climb] : book.climbs)
    if ((climb.opened || climb.finished) && climb.until <= player.game->Time())
      climb = {.paid = climb.finished ? 0 : climb.paid};
  return book;
}

/// Of a tower that is opened now.
std::int64_t DeadlineOf(Game& game, const TowerRules& tower) {
  // A tower never outlasts the occasion: one with 60 minutes that is opened 20 minutes before the
  // end has only 20.
  return std::min(game.Time() + tower.minutes * 60, OccasionOf(game, "towers").end);
}

// The allowance is for the whole climb, not for each fight, since appeals add up over all tries
// until the climb is reset.
int SummonsLeft(const TowerRules& tower, const Climb& climb) { return std::max(tower.summons - climb.appeals, 0); }

// What clients are told ----------------------------------------------------------------------------------------------

JSONObject DescribeTower(Game& game, const TowerRules& tower, TowerBook& book) {
  // Looking a tower up creates a blank climb for a player who has never opened it, which is why
  // the book can't be const here.
  const Climb& climb = book.climbs[tower.towerId];
  const bool isClosed = !climb.opened && !climb.finished;
  JSONArray prices, stages;
  // Prices are listed only while the tower is closed. Progress stops at the price: 7 finished
  // tasks towards a price of 5 are told as 5.
  for (const auto& [kind, price] : tower.prices)
    if (isClosed)
      prices.Add(
          JSONObject().Add("type", kind).Add("price", price).Add("paymentUnit", std::min(book.deeds[kind], price)));
  for (const TowerFloor& floor : tower.floors) {
    const int number = stages.Length() + 1;
    JSONObject reward;
    reward.Add("silver", floor.silver).Add("gold", floor.gold).Add("userExp", floor.userExp).Add("exp", floor.exp);
    JSONObject stage = JSONObject().Add("stage", number).Add("bossId", floor.boss);
    stages.Add(stage.Add("rewarded", number <= climb.paid).Add("reward", reward));
  }
  // For a closed tower the time is the deadline it would have if it were opened now.
  JSONObject told =
      JSONObject().Add("towerId", tower.towerId).Add("time", isClosed ? DeadlineOf(game, tower) : climb.until);
  told.Add("opened", climb.opened).Add("finished", climb.finished).Add("countTries", climb.tries);
  told.Add("currentStage", climb.floor).Add("passedStage", climb.paid);
  return told.Add("currentCountAppeal", SummonsLeft(tower, climb)).Add("prices", prices).Add("stages", stages);
}

void TellTowers(Call& call) {
  if (!KnowsEvents(call.player)) return;
  const Occasion now = OccasionOf(call.game, "towers");
  JSONArray towers;
  for (const TowerRules& tower : AllTowers(call.game))
    towers.Add(DescribeTower(call.game, tower, TowerBookOf(call.player)));
  const auto lands = Read<std::vector<int>>(call.game.Data("towers").Get("chapters"));
  // Successive occasions go through the lands in turn: with 3 of them, occasion 7 takes index 1.
  // The list must not be empty, since its size is the divisor.
  JSONObject told = JSONObject().Add("backgroundId", lands[std::abs(now.number) % lands.size()]);
  told.Add("available", now.isOn).Add("startDate", now.start).Add("endDate", now.end);
  call.answer.Add("tower", told.Add("nextDate", OccasionOf(call.game, "towers", 1).start).Add("towers", towers));
}

// Opening ------------------------------------------------------------------------------------------------------------

void CountFinishedTask(Player& player, const Deed& deed) {
  // These names are the keys of the prices in the data and must match them. Other deeds give no
  // name and aren't counted.
  const char* kind = deed.kind == Deed::FinishedDailyTask  ? "DAILY_TASK"
                     : deed.kind == Deed::FinishedMission  ? "MISSION"
                     : deed.kind == Deed::FinishedClanTask ? "CLAN_TASK"
                                                           : nullptr;
  // Uses the stored book directly: counting a task needs no look at deadlines, and it goes on
  // while no occasion is on.
  if (kind) player.State<TowerBook>().deeds[kind] += deed.count;
}

void OpenTower(Call& call) {
  const TowerRules tower = TowerById(call.game, call.question.Number("towerId"));
  // This comes before the checks below, because it closes a climb whose time or rest has run out,
  // so that the tower can be opened again.
  TowerBook& book = TowerBookOf(call.player);
  Climb& climb = book.climbs[tower.towerId];
  // One kind of task is enough. If several would do, the first in the map's alphabetical order
  // pays, so CLAN_TASK goes before DAILY_TASK.
  auto way = std::ranges::find_if(tower.prices, [&](const auto& one) { return book.deeds[one.first] >= one.second; });
  if (!OccasionOf(call.game, "towers").isOn) return call.Refuse(Error::EventOver);
  if (!KnowsEvents(call.player) || climb.opened || climb.finished || way == tower.prices.end())
    return call.Refuse(Error::BadRequest);
  // Only the price is taken: of 7 tasks at a price of 5, 2 stay for the next tower.
  book.deeds[way->first] -= way->second;
  climb.opened = true;
  climb.until = DeadlineOf(call.game, tower);
  TellTowers(call);
}

// Fights -------------------------------------------------------------------------------------------------------------

Fighter GuardsOf(Call& call, const TowerRules& tower, int number) {
  // Floors are numbered from 1 and stored from 0. The number must be within the tower, which
  // OpenStage checks before calling.
  const TowerFloor& floor = tower.floors[number - 1];
  std::vector<Card> squad;
  for (int id : floor.squad) squad.push_back({.cardId = id, .level = floor.level});
  // A fight's entrance has room for twelve letters, too few for the name of many a card. Below it says "Tower Guard".
  std::string name = Format(call.Language() == "RU" ? "Этаж {0}" : "Floor {0}", number);
  Fighter guards = AsFighter(call.game, floor.boss, name, squad);
  guards.skill = tower.skill;
  return guards;
}

void OpenStage(Call& call) {
  Player& player = call.player;
  // A fight that is still going, of whatever mode, is told again instead of starting another, and
  // costs no try.
  if (Referee* fight = FightOf(player); fight && !fight->IsOver()) {
    fight->SideOf(player).told = 0;
    return TellFight(call);
  }
  const TowerRules tower = TowerById(call.game, call.question.Number("towerId"));
  const int number = call.question.Number("stage", 1, static_cast<int>(tower.floors.size()));
  Climb& climb = TowerBookOf(player).climbs[tower.towerId];
  if (!climb.opened) return call.Refuse(Error::EventOver);  // its time is up
  // Lets the player fight the next floor or repeat a lower one: with floor 2 passed, stages 1 to 3
  // are allowed.
  if (number > climb.floor + 1) return call.Refuse(Error::BadRequest);
  Fighter climber = AsFighter(player);
  if (climber.cards.Length() < 4) return call.Refuse(Error::SquadIncomplete);
  if (IsOnRaid(player, player.SquadById(player.squad))) return call.Refuse(Error::CardsOnRaid);

  // Up to this league the fight starts with what is left of the climb's summons. Above it, the
  // number that AsFighter set stays.
  if (player.State<Standing>().maxLeague <= kLastLeagueWithSummons) climber.resurrections = SummonsLeft(tower, climb);
  // Counted only after the last refusal, so a call that starts no fight costs no try.
  ++climb.tries;
  // Only a fight that is over can be left at this point, since a running one returned above.
  LeaveFight(player);
  BeginFight(call.game, climber, GuardsOf(call, tower, number),
             {.mode = "tower",
              .type = Terms::Tower,
              .subject = tower.towerId * kFloorsInASubject + number,
              .moveSeconds = Terms::kNoTimeLimit,
              .told = JSONObject().Add("bossInfo", JSONObject().Add("cardId", tower.floors[number - 1].boss))});
  TellFight(call);
}

// Runs for lost fights too, so summons used in a defeat are gone for the rest of the climb. Usage
// is the number at the start minus what the engine has left: 3 given and 1 left add 2 appeals. The
// fight must still be the player's current one, because the engine is read through it.
void AddToStatistics(Player& player, const Result& result, Climb& climb) {
  Referee& fight = *FightOf(player);
  const GameManager& engine = fight.Engine(fight.SideOf(player));
  climb.appeals += result.own.resurrections - engine.getResurrectCards();
  climb.kills += result.other.cards.Length() - GameRound::getAlive(engine.getEnemyDeck());
  climb.rounds += engine.getGameRound()->getRound();
  climb.moves += engine.getGameRound()->getCountStep();
}

JSONObject PayFloor(Player& player, const Result& result, const TowerFloor& floor, bool raisesACard) {
  Reward reward{.gold = floor.gold, .silver = floor.silver, .experience = floor.userExp};
  for (const JSONObject& card : ReadList<JSONObject>(result.own.cards))
    if (floor.exp > 0) reward.cardExperience[card.GetInt("cardId")] = floor.exp;
  if (raisesACard) AddFreeLevel(player, reward, kTowerChoice);
  JSONObject told = Grant(player, reward);
  // Asked for on every floor that pays, not only the top one, so a choice left open from an
  // earlier tower is offered again.
  if (JSONObject owed = OpenChoices(player, kTowerChoice).GetObject("cardsUp")) {
    told.Add("cardsUp", owed);
    ShowLater(player, kTowerChoice);  // whoever is cut off before the choice finds it in the shop
  }
  return told;
}

JSONObject RewardTowerFight(Player& player, const Result& result) {
  Game& game = *player.game;
  const TowerRules tower = TowerById(game, static_cast<int>(result.terms.subject / kFloorsInASubject));
  const int number = static_cast<int>(result.terms.subject % kFloorsInASubject);
  // The fight no longer holds the clock once it is over, so TowerBookOf could reset the climb just
  // before this result is entered.
  Climb& climb = player.State<TowerBook>().climbs[tower.towerId];  // its time may be up by now
  AddToStatistics(player, result, climb);
  if (!result.won) return JSONObject::None();
  // Winning a lower floor again doesn't set the climb back.
  climb.floor = std::max(climb.floor, number);
  // Such a win still moves the climb upwards, but its reward was given in an earlier attempt.
  if (number <= climb.paid) return JSONObject::None();

  climb.paid = number;
  const bool isTop = number == std::ssize(tower.floors);
  JSONObject told = PayFloor(player, result, tower.floors[number - 1], isTop && tower.raisesACard);
  if (!isTop) return told;
  climb.opened = false;
  climb.finished = true;
  // From here until is the time of reopening: 30 minutes of rest give 1800 seconds from now.
  // Without a rest the tower stays finished until the occasion ends.
  climb.until = tower.restMinutes > 0 ? game.Time() + tower.restMinutes * 60 : OccasionOf(game, "towers").end;
  // The totals cover all tries since the tower was opened, lost ones included.
  JSONObject stats = JSONObject().Add("appeals", climb.appeals).Add("moves", climb.moves);
  return told.Add("towerStats", stats.Add("kills", climb.kills).Add("rounds", climb.rounds));
}

void SetUpTowers(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("towers")) FromJson(keys.Get("towers"), player.State<TowerBook>());
}

// The same name stands as the mode in OpenStage; change both together, or tower fights lose their
// reward.
const Mode towerFights{"tower", {.reward = RewardTowerFight}};

const Area towers{
    {{"/api/tower", TellTowers}, {"/api/tower/openTower", OpenTower}, {"/api/tower/openStage", OpenStage}},
    {.setUpPlayer = SetUpTowers, .onDeed = CountFinishedTask, .toMainState = TellTowers}};

}  // namespace
}  // namespace practice
