#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "fight/engine/FightLog.h"

/// What a move did in truth to one of the cards on the side that it was aimed at.
struct Blow {
  int position = 0;
  int points = 0;              // of health, taken or given
  int extra = 0, blocked = 0;  // what a critical added to them, and what armour kept off
  bool isDeadly = false, metShield = false;
};

/// One for each card that `actor` hit or healed; `happened` is what the rules told of its move.
std::vector<Blow> BlowsOn(std::int64_t side, const UserPvpCard& actor, std::span<const StatePvpLog> happened);

/// Why it isn't the number that stands on the card, as "2×2 +2 crit"; empty when it is. `actor` is as it was before.
std::string HowItAddsUp(const Blow& blow, const UserPvpCard& actor, bool isCast);
