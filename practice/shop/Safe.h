#pragma once

namespace practice {

struct Player;

/// Gold that the player has won lies in their safe a second time, multiplied, while that is on offer.
void Deposit(Player& player, int gold);

}  // namespace practice
