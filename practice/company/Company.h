#pragma once

#include <vector>

#include "practice/Game.h"

namespace practice {

/// The computer's players, who fill ratings, clans and the arena. They are players like any other, the same in every
/// world, made from `data/company.json` when they are first asked for. The strongest come first.
const std::vector<Id>& CompanyOf(Game& game);
bool IsInCompany(const Player& player);

/// One of them from about that player's league, with a squad raised as far as the player's, and as many summons. It is
/// a copy, made for one fight.
Player MatchFor(const Player& player);
/// How well the computer plays in a league, 0 to 100.
int SkillIn(Game& game, int league);

}  // namespace practice
