// The fights of a clan war: who meets whom, the players' clocks, and what a fight brings.

#include <algorithm>

#include "practice/Catalog.h"
#include "practice/clan/Clan.h"
#include "practice/competitions/Festival.h"
#include "practice/fight/Fights.h"
#include "practice/war/War.h"

namespace practice::war {
namespace {

// Plays the rounds of a war from pairing to payment. BeginRound pairs the enlisted soldiers and
// opens their fights, while two computers get a time for a throw of dice, and whoever stays
// without a fight is passed over. RunBouts then moves the bouts on as time passes. Fights report
// back through EndFight, dice through RunBouts, and both lead to Decide and Pay. A bout keeps the
// id of its fight and both clocks, so ClearBouts has to remove the fights before the next round
// replaces the list.
constexpr int kBeforeNextRound = 5;                     // seconds by which all fights have ended
constexpr int kShortestDice = 60, kLongestDice = 240;   // seconds that the computer's players seem to fight
constexpr double kToSeeEntrance = 30, kToSeeMoves = 8;  // at the latest, a clock starts after so many seconds
constexpr double kBetweenAutomaticMoves = 2;
constexpr int kDraw = -1;  // in place of the side that has won

/// The same throws for the same war, and none taken from the world's dice.
std::mt19937_64 DiceOf(const War& war, Id salt) { return std::mt19937_64(war.Today().start + war.round * 1009 + salt); }

// Books one side's outcome on the soldier, and gives a real player the goods at once. The rules
// are read into a copy, so changing the pay below touches nobody else's.
void Pay(Game& game, War& war, Soldier& soldier, Id opponent, Event::Kind outcome) {
  Rules rules = RulesOf(game);
  Rules::Pay pay = outcome == Event::Won ? rules.win : outcome == Event::Drew ? rules.draw : rules.defeat;
  soldier.prestige += pay.prestige;
  soldier.wins += outcome == Event::Won;
  ++soldier.fights;
  soldier.reward = JSONObject();
  // Opponent 0 is a win for want of a rival. It leaves no event, so HaveMet knows nothing of it.
  if (opponent != 0)
    war.events.push_back({outcome, soldier.id, opponent, soldier.clanId, soldier.day, war.round, pay.prestige});
  if (!soldier.isComputer) {
    Player& player = *game.PlayerById(soldier.id);
    while (ChooseGemAt(player, kMode, 1)) {}  // a choice that was left open falls to the first gem
    // In the day's last round the choice is replaced by one among gemsOfLastFight, whatever the
    // outcome was.
    if (war.round == rules.rounds) pay.reward.choices = {{.source = kMode, .gems = rules.gemsOfLastFight}};
    soldier.reward = Grant(player, pay.reward);
    Announce(player, {Deed::Fought, Terms::ClanWar});
    int festivalPoints = FestivalPointsOf(player);
    if (outcome == Event::Won) Announce(player, {Deed::WonFight, Terms::ClanWar});
    TellFestivalGain(player, festivalPoints, soldier.reward);
  }
  // Added last, because Grant's result replaces the whole object. For a computer it is the sole
  // entry.
  soldier.reward.Add("prestige", pay.prestige);
}

/// Once no real player fights any more, nobody waits for the round's whole time.
void HurryWhenPlayersAreDone(Game& game, War& war, std::int64_t now) {
  // A bout that isn't over holds the round up unless both of its sides are computers.
  auto holdsUp = [&](const Bout& bout) {
    return !bout.isOver && !(war.soldiers.at(bout.sides[0]).isComputer && war.soldiers.at(bout.sides[1]).isComputer);
  };
  // The round is only ever shortened: if nextAt is already within one preparation from now, it
  // stays.
  if (std::ranges::any_of(war.bouts, holdsUp) || war.nextAt <= now + RulesOf(game).preparation) return;
  war.nextAt = now + RulesOf(game).preparation;
  // Starts the wait after which LetMatesGive hands out gifts for the coming round.
  war.giftAt = now;
}

// The winner is an index into bout.sides, or kDraw. Both sides are paid on each call, so a bout
// must be decided once; RunBouts skips those that are over.
void Decide(Game& game, War& war, Bout& bout, int winner) {
  bout.isOver = true;
  for (int side = 0; side < 2; ++side) {
    Soldier& soldier = war.soldiers.at(bout.sides[side]);
    soldier.roundsDone = war.round;
    Pay(game, war, soldier, bout.sides[!side],
        winner == kDraw  ? Event::Drew
        : winner == side ? Event::Won
                         : Event::Lost);
  }
}

/// Gifts make the computer's players stronger, one a fight.
int WinnerByDice(Game& game, War& war, const Bout& bout) {
  // The throw is a remainder of both strengths together. With levels 20 and 30 and one gift on the
  // first side it is 30 against 30: of 0 to 59, a throw below 30 lets side 0 win. A level counts
  // as at least 1, so the sum is never zero. The gift is used up by asking, so ask once a bout.
  constexpr int kWorthOfAGift = 10;  // in levels
  std::array<int, 2> strength{};
  for (int side = 0; side < 2; ++side) {
    Soldier& soldier = war.soldiers.at(bout.sides[side]);
    strength[side] = std::max(1, game.Players().at(soldier.id).level);
    if (soldier.gifts.empty()) continue;
    soldier.gifts.pop_back();
    strength[side] += kWorthOfAGift;
  }
  return static_cast<int>(DiceOf(war, bout.sides[0])() % (strength[0] + strength[1])) < strength[0] ? 0 : 1;
}

// Works on a copy of the player, so putting the war deck into the squad leaves the player's own
// squad as it is.
Fighter FighterOf(Game& game, const Soldier& soldier) {
  Player player = game.Players().at(soldier.id);
  player.SquadById(player.squad).cards = soldier.deck;
  Fighter fighter = AsFighter(player);
  std::vector<Card> gifts;
  for (const Gift& gift : soldier.gifts) gifts.push_back(gift.card);
  // With five gifts and a limit of three, a computer takes the first three as its reserve, while a
  // real player is lent all five but may summon three times.
  int summons = std::min(static_cast<int>(gifts.size()), RulesOf(game).summonsInAFight);
  if (soldier.isComputer) {
    fighter.reserve.assign(gifts.begin(), gifts.begin() + summons);
  } else {
    fighter.lent = gifts;
    fighter.resurrections = summons;
  }
  return fighter;
}

// Side 0 of a bout is the fight's first side, because Begin hands over sides[0] first. The clocks,
// gifts and results rely on this order.
Referee::Side& SideIn(Referee& fight, int side) { return side == 0 ? fight.First() : fight.Other(fight.First()); }

void Begin(Game& game, War& war, Bout& bout) {
  // Looking at the first side is enough: Pair puts real players in front, so a computer there
  // means two computers.
  bool isOfPlayers = !war.soldiers.at(bout.sides[0]).isComputer;
  Referee& fight =
      BeginFight(game, FighterOf(game, war.soldiers.at(bout.sides[0])), FighterOf(game, war.soldiers.at(bout.sides[1])),
                 {.mode = kMode, .type = Terms::ClanWar, .mayGiveUp = false, .isRecorded = true});
  for (int side = 0; side < 2; ++side) {  // the computer's gifts go with its fight, used or not
    std::vector<Gift>& gifts = war.soldiers.at(bout.sides[side]).gifts;
    // FighterOf filled the reserve from the front of the list, so the same number goes from the
    // front here.
    gifts.erase(gifts.begin(), gifts.begin() + std::ssize(SideIn(fight, side).fighter.reserve));
  }
  bout.fight = fight.id;
  bout.secondsLeft.fill(RulesOf(game).timeForMoves);
  bout.onTurn = fight.Engine(fight.First()).isMyTurn() ? 0 : 1;
  // A start in the future is grace: KeepClock charges nothing until it has passed.
  bout.runsFrom = game.RealTime() + (isOfPlayers ? kToSeeEntrance : 0);
}

// The list of summoned cards is emptied while it is read, so this may be called again and again
// without taking a gift twice. A summon takes one gift, even if two have the same card.
void SpendGifts(War& war, const Bout& bout, Referee& fight) {
  for (int side = 0; side < 2; ++side) {
    std::vector<Gift>& gifts = war.soldiers.at(bout.sides[side]).gifts;
    for (int cardId : std::exchange(SideIn(fight, side).summoned, {}))
      if (auto gift = std::ranges::find(gifts, cardId, [](const Gift& any) { return any.card.cardId; });
          gift != gifts.end())
        gifts.erase(gift);
  }
}

int MillisecondsLeft(const Bout& bout, int side) { return static_cast<int>(bout.secondsLeft[side] * 1000); }

/// Charges the side that was on turn, and stops the clock when a move was made.
void KeepClock(Game& game, Bout& bout, Referee& fight) {
  // With runsFrom at 100, now at 103.5 and 60 seconds left, 56.5 remain and runsFrom becomes
  // 103.5, so the next call charges just the time since this one. Once nothing is left, runsFrom
  // stands still, and RunFight measures the pause before an automatic move from it.
  double now = game.RealTime();
  if (now > bout.runsFrom && bout.secondsLeft[bout.onTurn] > 0) {
    bout.secondsLeft[bout.onTurn] = std::max(0.0, bout.secondsLeft[bout.onTurn] - (now - bout.runsFrom));
    bout.runsFrom = now;
  }
  for (int side = 0; side < 2; ++side)  // when both are out of time, the rules count the points
    fight.Engine(SideIn(fight, side)).setMoveTimeLeft(MillisecondsLeft(bout, side));
  GameManager& first = fight.Engine(fight.First());
  int step = first.getGameRound()->getCountStep();
  // An unchanged step means that nobody has moved, so the turn and the clock's start stay.
  if (std::exchange(bout.step, step) == step) return;
  bout.onTurn = first.isMyTurn() ? 0 : 1;
  bout.runsFrom = now + kToSeeMoves;
}

// Order matters: GoOn first, so that KeepClock sees moves just made, then the side is looked up,
// as the turn may have passed to the other one. A player without time is moved for two seconds
// after runsFrom, which is ten seconds after the last move if the client doesn't start the clock
// sooner.
void RunFight(Game& game, War& war, Bout& bout, bool isTimeUp) {
  Referee& fight = *game.Find<Referee>(bout.fight);
  if (isTimeUp && !fight.First().fighter.isPlayer) return fight.Win(SideIn(fight, WinnerByDice(game, war, bout)));
  if (isTimeUp) return fight.PlayOut();
  fight.GoOn();
  KeepClock(game, bout, fight);
  Referee::Side& side = SideIn(fight, bout.onTurn);
  if (side.fighter.isPlayer && bout.secondsLeft[bout.onTurn] <= 0 &&
      game.RealTime() >= bout.runsFrom + kBetweenAutomaticMoves)
    fight.MoveFor(side, bout.step, true);
}

// Null when no war runs or the fight belongs to no bout of it. The pointer reaches into the list
// of bouts, so it is good only until that list changes.
Bout* BoutOfFight(Game& game, const Referee& fight) {
  if (!WarsOf(game).running) return nullptr;
  std::vector<Bout>& bouts = game.State<Wars>().running->bouts;
  auto bout = std::ranges::find(bouts, fight.id, &Bout::fight);
  return bout == bouts.end() ? nullptr : &*bout;
}

void EndFight(Referee& fight) {
  Game& game = *fight.game;
  Bout* bout = BoutOfFight(game, fight);
  if (!bout) return;
  War& war = *game.State<Wars>().running;
  // The last chance to take off summoned gifts as time passes, since RunBouts leaves the bout
  // alone once it is decided. Decide must come before the hurrying, which looks at isOver.
  SpendGifts(war, *bout, fight);
  Result result = fight.ResultOf(fight.First());
  Decide(game, war, *bout, result.isDraw ? kDraw : result.won ? 0 : 1);
  HurryWhenPlayersAreDone(game, war, game.Time());
}

/// Adds the clock, the gifts on offer and the reward to an answer about a fight.
void TellOfWar(Call& call, Referee& fight) {
  Bout* bout = BoutOfFight(call.game, fight);
  if (!bout) return;
  War& war = *call.game.State<Wars>().running;
  // Whoever names a fightId is told as a watcher, from side 0, even in a fight of their own.
  bool isOwn = std::ranges::count(bout->sides, call.player.id) > 0 && !call.question.Has("fightId");
  int side = isOwn ? bout->SideOf(call.player.id) : 0;
  double now = call.game.RealTime();
  SpendGifts(war, *bout, fight);
  KeepClock(call.game, *bout, fight);
  // The client reports that it has shown the current step, so its clock starts now instead of at
  // the latest moment. A clock that already runs isn't put back, and a report about an older step
  // counts for nothing.
  if (isOwn && side == bout->onTurn && call.question.Flag("checkTimer") &&
      call.question.Number("countStep") == bout->step)
    bout->runsFrom = std::min(bout->runsFrom, now);

  JSONObject pvp = call.answer.GetObject("pvp"), state = StateAnswer(call.player);
  pvp.Add("timer", side == bout->onTurn && now >= bout->runsFrom && !fight.IsOver());
  pvp.Add("moveTimeLeftTimer", MillisecondsLeft(*bout, side));
  pvp.Add("moveTimeLeft", MillisecondsLeft(*bout, side)).Add("moveTimeLeftEnemy", MillisecondsLeft(*bout, !side));
  pvp.Remove("reward");
  if (isOwn) {
    // Read before the same list is emptied in "pvp" below.
    state.Add("setCards", pvp.GetArray("appealCards")).Add("setPosition", SideIn(fight, side).placeOfDead);
    state.Add("countSetCard", fight.Engine(SideIn(fight, side)).getResurrectCards());
    pvp.Add("appealCards", JSONArray());
  }
  if (bout->isOver && isOwn) state.Add("reward", war.soldiers.at(call.player.id).reward);
  // A watcher learns the prestige alone, not the goods that came with it.
  if (bout->isOver && !isOwn) {
    const Soldier& winner = war.soldiers.at(bout->sides[fight.ResultOf(fight.First()).won ? 0 : 1]);
    state.Add("reward", JSONObject().Add("prestige", winner.reward.GetInt("prestige")));
  }
  call.answer.Add("pvp", pvp).Add("clanWar", state);
}

const Mode warFights{kMode, {.onEnd = EndFight, .toAnswer = TellOfWar}};

// Gifts between mates are events too and don't count. Pay writes an event for each side of a
// decided bout, so asking from one side is enough.
bool HaveMet(const War& war, Id one, Id other) {
  return std::ranges::any_of(war.events, [&](const Event& event) {
    return event.kind != Event::Gave && event.userId == one && event.targetId == other;
  });
}

/// A real player meets another one if there is any, else a new opponent who is nearest in level.
std::vector<Bout> Pair(Game& game, const War& war, std::vector<const Soldier*> free, auto isThere,
                       std::vector<Id>& unpaired) {
  // One fight of a day may be won because the other one stays away. Later, who is away meets the computer.
  auto areToMeet = [&](const Soldier& first, const Soldier& other) {
    // If one of two players is away, the sum is 1: enough in round 1, too little from round 2 on.
    return !other.isComputer && isThere(first) + isThere(other) >= (war.round == 1 ? 1 : 2);
  };
  std::ranges::shuffle(free, DiceOf(war, 0));
  // Real players choose before any computer does. Begin, BeginRound and RunFight count on never
  // finding a computer first and a player second.
  SortFalling(free, [](const Soldier* soldier) { return !soldier->isComputer; });
  std::vector<Bout> bouts;
  while (!free.empty()) {
    // Refers to the soldier itself and not to the place in the list, so it outlives the erasing.
    const Soldier& first = *free.front();
    free.erase(free.begin());
    auto distance = [&](const Soldier* other) {
      int levels = game.Players().at(first.id).level - game.Players().at(other->id).level;
      // Compared from left to right, false before true: another clan, a player to meet, a
      // computer, somebody new, and last the level. A new computer eleven levels away thus goes
      // before one four levels away that was met already.
      return std::tuple(other->clanId == first.clanId, !areToMeet(first, *other), !other->isComputer,
                        HaveMet(war, first.id, other->id), first.isComputer ? 0 : std::abs(levels));
    };
    auto rival = std::ranges::min_element(free, {}, distance);
    // Own clan is the first thing compared, so if the best rival is a mate, nobody else is left.
    if (rival == free.end() || (*rival)->clanId == first.clanId) {
      unpaired.push_back(first.id);
      continue;
    }
    bouts.push_back({.sides = {first.id, (*rival)->id}});
    free.erase(rival);
  }
  return bouts;
}

}  // namespace

// Counts from the planned start and not from the present time, so a late call doesn't shift the
// timetable. The bouts of the round before must have been cleared.
void BeginRound(Game& game, War& war) {
  const Rules rules = RulesOf(game);
  const std::int64_t start = war.nextAt;
  ++war.round;
  war.nextAt = start + rules.longestFight + rules.preparation;
  war.starts[war.Today().type].push_back(start);

  std::vector<const Soldier*> called;
  for (const auto& [id, soldier] : war.soldiers)
    if (war.Enlisted(game.Players().at(id))) called.push_back(&soldier);
  // Being there isn't enough: without exactly four cards in the deck a soldier doesn't come,
  // computers included.
  auto comesWithin = [&](const Soldier& soldier, int absence) {
    return (soldier.isComputer || soldier.seenAt + absence >= start) && FighterOf(game, soldier).cards.Length() == 4;
  };
  auto comes = [&](const Soldier& soldier) { return comesWithin(soldier, rules.absentAfter); };
  std::vector<Id> unpaired;
  war.bouts = Pair(game, war, called, comes, unpaired);

  // The round counts as done even for those who are away, but the win goes only to one who came.
  // If both stayed away, nobody is paid, and a computer without any rival gets nothing.
  auto passOver = [&](Soldier& soldier, Id absentee) {
    soldier.roundsDone = war.round;
    if (!comes(soldier) || (soldier.isComputer && absentee == 0)) return;
    Pay(game, war, soldier, absentee, Event::Won);
    soldier.wonUnopposed = true;
  };
  for (Id id : unpaired) passOver(war.soldiers.at(id), 0);
  for (Bout& bout : war.bouts) {
    Soldier &first = war.soldiers.at(bout.sides[0]), &second = war.soldiers.at(bout.sides[1]);
    if (first.isComputer) {
      // From 60 to 239 seconds after the start, as the remainder runs from 0 to 179.
      bout.diceAt = start + kShortestDice + DiceOf(war, second.id)() % (kLongestDice - kShortestDice);
    } else if (second.isComputer ? comesWithin(first, rules.computerWaits) : comes(first) && comes(second)) {
      // Two players must both have been seen within absentAfter; against a computer, computerWaits
      // applies to the player instead.
      Begin(game, war, bout);
    } else {
      bout.isOver = true;
      passOver(first, second.id);
      passOver(second, first.id);
    }
  }
  // Who is late for this round finds the next one still ahead.
  std::erase_if(called, [](const Soldier* one) { return one->isComputer; });
  if (called.empty() || std::ranges::any_of(called, [&](const Soldier* one) { return comes(*one); }))
    HurryWhenPlayersAreDone(game, war, start);
}

void RunBouts(Game& game, War& war) {
  Catalog::InFights cards(game.Cards());
  for (Bout& bout : war.bouts) {
    // Asked anew for each bout, because a fight that ends can bring nextAt nearer through
    // EndFight.
    bool isTimeUp = game.Time() >= war.nextAt - kBeforeNextRound;
    if (bout.isOver) continue;
    if (bout.fight != 0) RunFight(game, war, bout, isTimeUp);
    else if (isTimeUp || game.Time() >= bout.diceAt) Decide(game, war, bout, WinnerByDice(game, war, bout));
  }
}

void ClearBouts(Game& game, War& war) {
  // The list is emptied before the fights are removed, so BoutOfFight finds none of them
  // meanwhile.
  for (const Bout& bout : std::exchange(war.bouts, {}))
    if (bout.fight != 0) game.Remove<Referee>(bout.fight);
}

Referee* FightToWatch(Game& game, Bout& bout) {
  // Only two computers can still be without a fight here. Once watched, the bout has a real fight,
  // and RunBouts follows that instead of diceAt. A war must be running.
  if (bout.fight == 0 && !bout.isOver) Begin(game, *game.State<Wars>().running, bout);
  return game.Find<Referee>(bout.fight);
}

}  // namespace practice::war
