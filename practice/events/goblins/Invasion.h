#pragma once

#include <array>
#include <vector>

#include "practice/events/TokenEvent.h"

namespace practice {

/// The goblins' camp through the five waves of one invasion. The company fights there all the time, so that every wave
/// ends, and players make it end sooner.
struct Invasion {
  static constexpr int kWaves = 5;

  struct Wave {
    std::int64_t start = 0;
    int goblins = 0, byCompany = 0, byOthers = 0;
    KEPT(start, goblins, byCompany, byOthers)

    int Health() const { return goblins - byCompany - byOthers; }
  };

  std::int64_t occasion = 0, nextWaveAt = 0;
  std::vector<Wave> waves;  // those that have begun
  KEPT(occasion, nextWaveAt, waves)

  int Stage() const { return static_cast<int>(waves.size()); }
  bool IsFighting() const { return !waves.empty() && waves.back().Health() > 0; }
  bool IsWon() const { return Stage() == kWaves && !IsFighting(); }

  void BeginWave(Game& game, std::int64_t moment);
  /// Of the wave that runs, as far as there are any; fewer than none bring more goblins.
  void Kill(int goblins);
};

/// A player's part in one invasion.
struct Defender {
  std::int64_t occasion = 0;
  std::map<int, int> heads;  // by the wave
  int stage = 0;             // that the two below are of
  int fights = 0, refreshes = 0;
  bool hasTrophy = false;
  KEPT(occasion, heads, stage, fights, refreshes, hasTrophy)
};

extern const TokenEvent kGoblins;

/// Brought up to the present invasion and wave.
Defender& DefenderOf(Player& player);
/// Adds "goblinInvasion" while there is one.
void TellInvasion(Call& call);
/// Whether a wave is being fought. Else the call is refused, or hears that others have ended the wave meanwhile.
[[nodiscard]] bool IsWaveOpenFor(Call& call);

}  // namespace practice
