#pragma once

#include "data/Player.h"
#include "reward/screen/RewardData.h"

/// The player's league once this reward counts. One that says nothing of the league leaves it as it is.
inline LeagueData::League LeagueAfter(const RewardData& reward) {
  LeagueData::League league = Player::league;
  if (reward.league_id < 0) return league;
  league.id = reward.league_id;
  league.stars = reward.pvp_stars;
  league.stars_max = reward.pvp_stars_max;
  league.legend_rating = reward.pvp_rating;
  return league;
}
