#pragma once

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "practice/Area.h"
#include "practice/reward/Grant.h"

// The clan war: two days, each with a sign-up and some rounds of fights. Between the rounds clan mates give each other
// cards. A war is only held once a real player has signed up; the computer's players then fill it.

namespace practice {

class Referee;

namespace war {

inline constexpr const char* kMode = "clanWar";  // of its fights, its choices and its line in the calendar

/// The greatest key first; equal ones keep their order.
template <class T>
void SortFalling(std::vector<T>& list, auto key) {
  for (auto next = list.begin(); next != list.end(); ++next)
    std::rotate(std::ranges::upper_bound(list.begin(), next, std::invoke(key, *next), std::greater(), key), next,
                next + 1);
}

/// The numbers of data/war.json.
struct Rules {
  /// What a fight brings.
  struct Pay {
    int prestige = 0;
    Reward reward;
    KEPT(prestige, reward)
  };
  /// What a place brings a clan.
  struct Place {
    int buildLevel = 0, resource = 0;
    KEPT(buildLevel, resource)
  };

  int leastCards = 0, rounds = 0, computersOfAClan = 0;
  int firstPreparation = 0, preparation = 0, longestFight = 0, timeForMoves = 0;  // seconds
  int absentAfter = 0, computerWaits = 0;  // seconds since a player was seen, against another one and the computer
  int gifts = 0, mostBonusGifts = 0, mostReceived = 0, summonsInAFight = 0;
  Pay win, draw, defeat;
  std::vector<GemStack> gemsOfLastFight;
  Reward forPrestige, clanForPrestige;  // for every ten points
  int bestPlayersGold = 0, winnersCardsBack = 0;
  std::vector<Place> places;
  KEPT(leastCards, rounds, computersOfAClan, firstPreparation, preparation, longestFight, timeForMoves, absentAfter,
       computerWaits, gifts, mostBonusGifts, mostReceived, summonsInAFight, win, draw, defeat, gemsOfLastFight,
       forPrestige, clanForPrestige, bestPlayersGold, winnersCardsBack, places)
};
Rules RulesOf(Game& game);

/// A copy of a mate's card, good for one summon on this day.
struct Gift {
  Card card;
  std::string giver;
  KEPT(card, giver)
};

/// One who takes part.
struct Soldier {
  Id id = 0, clanId = 0;
  bool isComputer = false;
  int day = 0;  // that they are signed up for
  std::vector<int> deck;
  int prestige = 0, fights = 0, wins = 0;
  int roundsDone = 0;  // on that day
  std::vector<Gift> gifts;
  std::vector<int> given;
  std::int64_t seenAt = 0;
  JSONObject reward = JSONObject::None();  // of the latest fight
  bool wonUnopposed = false;               // and hasn't been told yet
  KEPT(id, clanId, isComputer, day, deck, prestige, fights, wins, roundsDone, gifts, given, seenAt, reward,
       wonUnopposed)
};

/// Two who meet in a round. Dice decide between the computer's players, unless somebody comes to watch.
struct Bout {
  std::array<Id, 2> sides{};
  Id fight = 0;
  std::int64_t diceAt = 0;
  bool isOver = false;

  // Each side has so many seconds for all its moves. They run while it is on turn and has seen the moves before.
  std::array<double, 2> secondsLeft{};
  int onTurn = 0, step = 0;
  double runsFrom = 0;
  KEPT(sides, fight, diceAt, isOver, secondsLeft, onTurn, step, runsFrom)

  int SideOf(Id soldier) const { return sides[0] == soldier ? 0 : 1; }
};

/// A line of a clan's history of the war.
struct Event {
  enum Kind { Gave = 1, Won, Lost, Drew };

  Kind kind = Gave;
  Id userId = 0, targetId = 0, clanId = 0;
  int day = 0, round = 0;
  int prestige = 0, cardId = 0, level = 0;
  KEPT(kind, userId, targetId, clanId, day, round, prestige, cardId, level)
};

struct Day {
  int type = 1;
  std::int64_t entry = 0, start = 0;  // the sign-up is between them
  int preparation = 0;                // seconds from the start to the first round
  KEPT(type, entry, start, preparation)

  std::int64_t FirstRound() const { return start + preparation; }
};

struct War {
  std::int64_t number = 0;  // in the calendar; 0: the staff have started it
  std::vector<Day> days;
  int dayIndex = 0, round = 0;  // rounds that have begun on that day
  std::int64_t nextAt = 0;      // the next round, or after the last one the end of the day
  std::int64_t giftAt = 0;      // the computer's players give their cards; 0: they have
  bool paysPlayers = true, paysClans = true;
  std::map<Id, Soldier> soldiers;
  std::vector<Bout> bouts;
  std::vector<Event> events;
  std::map<int, std::vector<std::int64_t>> starts;  // of the rounds so far, by the day's type
  std::map<Id, int> extraPrestige;                  // by clan: from the staff, and from former members
  KEPT(number, days, dayIndex, round, nextAt, giftAt, paysPlayers, paysClans, soldiers, bouts, events, starts,
       extraPrestige)

  const Day& Today() const { return days.at(dayIndex); }
  void TurnTo(int index);
  /// The player, if signed up for today with the clan that they are in.
  Soldier* Enlisted(const Player& player);
  const Soldier* Enlisted(const Player& player) const { return const_cast<War*>(this)->Enlisted(player); }
  Bout* BoutOf(Id soldier);
  const Bout* BoutOf(Id soldier) const { return const_cast<War*>(this)->BoutOf(soldier); }
  bool IsFighting(Id soldier) const { return BoutOf(soldier) && !BoutOf(soldier)->isOver; }
};

struct Wars {
  std::optional<War> running, last;
  std::optional<std::int64_t> closed;  // the calendar's latest war that has ended before its time
  KEPT(running, last, closed)
};
/// Without touching them.
const Wars& WarsOf(Game& game);

/// What a player keeps from war to war.
struct Veteran {
  Reward prize;
  bool prizeWaits = false;
  int extraGifts = 0;  // from the staff, for this war
  KEPT(prize, prizeWaits, extraGifts)
};

// The course of a war (Course.cpp).

/// The calendar's first war in which one may still sign up, at that day.
War Planned(Game& game);
/// The computer's players of all clans go, whoever of the real ones does.
void CallUpComputers(Game& game, War& war);
/// Signs a player up for today, and the computer's players with them.
Soldier& Enlist(War& war, const Player& player);
void Give(War& war, Soldier& giver, Soldier& mate, const Card& card, const std::string& giverName);
/// Ends the running war without results.
void CallOff(Game& game);
/// For a world that has seen none: the computer's clans have fought one by dice, for no reward.
void InventLastWar(Game& game);

// Its fights (Bouts.cpp).

/// Pairs all who are signed up, and begins their fights.
void BeginRound(Game& game, War& war);
/// Lets the fights go on, and ends those whose time is over.
void RunBouts(Game& game, War& war);
/// Forgets the round's fights; those that still run bring nothing.
void ClearBouts(Game& game, War& war);
/// The bout's fight, which begins now if the dice were to decide it.
Referee* FightToWatch(Game& game, Bout& bout);

// Its results (Results.cpp).

struct ClanStanding {
  Id clanId = 0;
  int prestige = 0;
};
/// The clans that still exist, the best first.
std::vector<ClanStanding> StandingsOf(Game& game, const War& war);
int PrestigeOf(const War& war, Id clanId);
/// The running war once its first round has begun, else the last one.
const War& ShownWar(Game& game);
/// Pays treasuries, hands out the signs of power and puts the players' prizes aside.
void Settle(Game& game, const War& war);
/// Pays one who isn't in the clan any more for what they have won for it.
void PayLeaver(Game& game, const War& war, const Soldier& soldier);
JSONObject PrizeAnswer(const Reward& prize, bool waits, bool isTaken);

// What the client is told (Telling.cpp).

/// From shortly before the start of the day on which they fight until their last round.
bool IsCalledToWar(const Player& player);
/// The "clanWar" of an answer.
JSONObject StateAnswer(const Player& player);

}  // namespace war
}  // namespace practice
