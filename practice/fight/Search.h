#pragma once

#include "practice/Area.h"
#include "practice/fight/Terms.h"

namespace practice {

/// Begins a fight with somebody who searches under the same mode and type, or, after some seconds of asking again and
/// again, with one of the company; with "bot" in the request, at once. `fighterOf` makes each side.
void LookForOpponent(Call& call, const Terms& terms, Fighter (*fighterOf)(const Player&));
void EndSearch(const Player& player);

}  // namespace practice
