#pragma once

#include "practice/Area.h"

namespace practice {

/// Adds all of the player's items, shards and gems to the answer.
void TellInventory(Call& call);
/// The id of the accelerator that is spent first; 0 when the player has none.
int WeakestAccelerator(const Player& player);
/// As the inventory lists them.
JSONObject TellGems(Game& game, const GemStack& gems);

}  // namespace practice
