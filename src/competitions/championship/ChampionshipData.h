#pragma once

#include <memory>
#include <string>
#include <vector>

#include "competitions/common/CompetitionTimes.h"
#include "fight/lobby/TournamentRatingPlayer.h"

struct ChampionshipPrize;

/// "1/8 финала". English names these stages in another way, so each has a text of its own.
std::string PartOfFinal(int part);

/// How far the player and the field are in a day's battle.
struct ChampionshipProgress {
  int countWin = 0, countFight = 0;
  int countAll = 0;  // wins that the day takes
  int countAlive = 0, countDead = 0, countWinner = 0;
  int cardsLeft = 0;

  ChampionshipProgress() = default;
  explicit ChampionshipProgress(const JSONObject& champ);

  /// 8 before the quarter-final, 4 before the semi-final, 2 before the final, 1 after it.
  int round() const;
  /// For the analytics: 1 the final, 2 the semi-final, 4 the quarter-final ...; 0 after the last fight.
  int Stage() const { return round() / 2; }
  /// The three counters of the field, with these colours for the words and for those who go on.
  std::string CountersText(const char* words, const char* goingOn, const char* out) const;
};

/// What the championship's screen shows.
struct ChampionshipData : CompetitionTimes, ChampionshipProgress {
  static constexpr int kQualifying = 1, kChampions = 2, kJuniors = 3;  // of `type`
  static constexpr int kTooFewCards = 1, kCardsUsedUp = 3;             // of `cantRequest`

  std::vector<int> cardsLeftList;
  std::vector<TournamentRatingPlayer> rating_list;
  std::shared_ptr<ChampionshipPrize> championship_main_reward;
  bool hasReward = false;

  ChampionshipData() = default;
  explicit ChampionshipData(const JSONObject& champ);
};
