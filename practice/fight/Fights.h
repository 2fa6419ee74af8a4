#pragma once

#include "practice/fight/Referee.h"

namespace practice {

/// The fight that a player is in, also one that is over, until they leave it; else none.
Referee* FightOf(Player& player);
/// The player with the squad that fights.
Fighter AsFighter(Player& player);
Referee& BeginFight(Game& game, Fighter first, Fighter second, Referee::Terms terms);
/// A fight is forgotten when its last player has left.
void LeaveFight(Player& player);

}  // namespace practice
