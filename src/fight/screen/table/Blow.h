#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "fight/engine/FightLog.h"
#include "fight/screen/table/FightFacts.h"

/// What a move did in truth to one of the cards on the side that it was aimed at. Its sums have room for any numbers.
struct Blow {
  int position = 0;
  std::int64_t points = 0;                                     // of health, taken or given
  std::int64_t ofCard = 0, withAbility = 0, withCritical = 0;  // the strength of all its hits
  bool metShield = false;

  /// Why `points` isn't the number that stands on the card, as "2×2 +2 crit"; empty when it is.
  std::string HowItAddsUp() const;
};

/// One for each card that the mover itself hit or healed; `happened` is what the rules told of its move.
std::vector<Blow> BlowsOn(std::int64_t side, const FightFacts::MoveData& move, std::span<const StatePvpLog> happened);
