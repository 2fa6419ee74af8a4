#pragma once

#include "practice/fight/Mode.h"
#include "practice/fight/Referee.h"

namespace practice {

/// A player with the squad that fights; it has fewer than four cards when that isn't full. For a member of the company
/// the computer moves, as well as is usual in their league.
Fighter AsFighter(const Player& player);
/// The computer with these four cards, the first on position 1. `number` tells it from others of its kind.
Fighter AsFighter(Game& game, int number, std::string name, const std::vector<Card>& squad);

Referee& BeginFight(Game& game, Fighter first, Fighter second, Terms terms);
/// Players lose a fight that they are still in, and end their search.
void EnterFight(Player& player, Referee& fight);
/// The fight that a player is in, also one that is over, until they leave it; else none.
Referee* FightOf(Player& player);
const Referee* FightOf(const Player& player);
/// A fight is forgotten when its last player has left, unless it is recorded.
void LeaveFight(Player& player);

/// Each puts "pvp" into the answer: the asking player's own fight, if there is one; a running fight for a watcher; a
/// finished one from its beginning, with every move.
void TellFight(Call& call);
void TellWatcher(Call& call, Referee& fight);
void TellRecording(Call& call, Referee& fight);

/// All that clients ask while they fight, below another path than "/api/pvp", for an area's table:
/// `const Area championship{FightOperations("/api/champ", {{"/api/champ/join", Join}})}`. Its own operations go first.
std::vector<Operation> FightOperations(std::string_view base, std::vector<Operation> own);

}  // namespace practice
