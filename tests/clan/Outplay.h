#pragma once

#include "practice/fight/Fights.h"
#include "practice/fight/Referee.h"

/// Ends the player's fight at once: they play well, and their opponent badly.
inline void Outplay(practice::Player& player) {
  practice::Referee& fight = *practice::FightOf(player);
  practice::Referee::Side& own = fight.SideOf(player);
  own.fighter.skill = 100;
  fight.Other(own).fighter.skill = 0;
  fight.PlayOut();
  player.game->KeepChanges();
}
