#pragma once

#include <map>

#include "practice/Kept.h"

namespace practice {

/// How far a player has come on the map. In a situation: "bosses": {"stars": {"3": 2}}.
struct BossProgress {
  std::map<int, int> stars;  // boss id → the most stars won
  KEPT(stars)

  int StarsOf(int bossId) const { return stars.contains(bossId) ? stars.at(bossId) : 0; }
};

}  // namespace practice
