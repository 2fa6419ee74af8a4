#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"
#include "data/DataPool.h"

/// A boss or a squad of minions on the map, with the player's stars on it.
struct BossData {
  static constexpr int kMostItems = 4;

  int boss_id = 0;
  std::string name, hint;                        // the hint says which cards do well against it, if any
  std::vector<DataPool::CardDataShort> helpers;  // these, as the player has them
  bool minion = false;
  int chapter = 0;  // from 1
  int order = 0;    // along the road
  int stars = 0;    // 0: not beaten yet
  int boss_card_id = 0;
  bool finished = false;  // for good
  std::vector<DataPool::CardDataShort> cards;
  std::vector<int> items;  // that it drops
  int raidCardId = 0;      // brings `raidBonus` to a raid on this boss
  int raidBonus = 0, raidBonusAll = 0;
  float itemsDropBonus = 0;  // a fraction

  BossData() = default;
  explicit BossData(const JSONObject& json);
};

/// Map, preview and raid screens share the records. None: there is no such boss.
using BossPtr = std::shared_ptr<const BossData>;
