#pragma once

#include <set>
#include <vector>

#include "practice/competitions/Timetable.h"

namespace practice {

/// A player's part in one championship, on the day that they fight next or have just fought. In a situation:
/// "championship".
struct Contender {
  enum Type { Qualifying = 1, Champions, Juniors };
  enum Status { Outside, SignedUp, Choosing, Waiting, Fighting, Finished };  // as clients know them

  std::int64_t number = 0;  // of the timetable
  Type type = Qualifying;
  Status status = Outside;
  bool hasQualified = false;
  Battle battle;  // the one signed up for
  int wins = 0, fights = 0;
  std::set<int> used;  // cards that have fought today
  std::vector<int> deck, offered;
  std::int64_t until = 0;        // the end of the choice, at which the wait begins; then that of the day
  std::int64_t awaitedFrom = 0;  // its end also for who has chosen sooner: from then on one can be absent
  std::int64_t lastSeen = 0;
  JSONObject walkover = JSONObject::None();  // a win without a fight, until the player has been told
  KEPT(number, type, status, hasQualified, battle, wins, fights, used, deck, offered, until, awaitedFrom, lastSeen,
       walkover)

  int Day() const { return type == Qualifying ? 1 : 2; }
  bool IsInBattle() const { return status >= Choosing && status <= Fighting; }
};

/// The "qualifying", "champions" or "juniors" of data/championship.json.
JSONObject RulesOfDay(Game& game, int type);
int WinsOfDay(Game& game, int type);

// Championship.cpp: the timetable and the battles.
/// Puts "champ" into the answer.
void TellChampionship(Call& call);
/// From shortly before a battle that they have signed up for until its end.
bool IsCalledToChampionship(const Player& player);

// ChampionshipPrizes.cpp: rewards and standings.
/// The player's day has ended with so many wins: a place in the standings, and a reward to take.
void RecordDay(Player& player, const Contender& contender);
bool HasChampionshipReward(const Player& player);

}  // namespace practice
