#pragma once

#include <functional>
#include <vector>

#include "data/LeagueData.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Routine.h"

class LeagueChanging;
class StarsIllumination;
class Widget;

/// What a fight did to the player's stars, shown star by star, on any screen that shows a league. A routine keeps the
/// walk as a local and awaits one of its two ways.
struct StarWalk {
  using League = LeagueData::League;

  std::vector<Ref<StarsIllumination>> stars;
  Ref<LeagueChanging> changing;
  Ref<Widget> hintPlace;                        // the hint about lost stars stands below it
  std::function<void(const League&)> setStars;  // draws another league with its stars
  std::function<void()> onNewLegend;            // may be none

  /// Walks over all stars that the player holds, through the next league if it comes to that, and lights the new one.
  Task<> AfterVictory(League before, League now) const;
  /// Takes a star away; without any, the last one of the league below.
  Task<> AfterDefeat(League before, League now) const;
};
