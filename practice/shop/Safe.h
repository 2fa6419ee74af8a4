#pragma once

namespace practice {

struct Player;
struct Reward;

/// Gold that the player has won lies in their safe a second time, multiplied, while that is on offer.
void Deposit(Player& player, const Reward& reward);

}  // namespace practice
