#pragma once

#include <optional>

#include "fight/engine/Fight.h"

namespace practice {

/// The best move for the side that is on turn, as far as one move ahead shows. None when no card can move.
std::optional<StatePvpMove> ChooseMove(const Fight& fight);

}  // namespace practice
