#pragma once

#include <optional>

#include "fight/engine/Fight.h"

namespace practice {

/// How well a side stands against the other, the higher the better.
double Outlook(const GameManager& side);

/// A move for the side that is on turn, judged by what it does at once. At `skill` 100 it is the best one; the lower
/// that is, the more of the worse ones `luck`, any number, picks from. None when no card can move.
std::optional<StatePvpMove> ChooseMove(const Fight& fight, int skill = 100, std::uint64_t luck = 0);

}  // namespace practice
