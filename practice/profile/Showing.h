#pragma once

#include "practice/Area.h"

namespace practice {

/// Adds that player's "profile" to the answer.
void TellProfile(Call& call, const Player& player);

}  // namespace practice
