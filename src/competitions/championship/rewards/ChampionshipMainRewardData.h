#pragma once

#include <optional>

#include "reward/screen/RewardData.h"

/// What the screen of the championship's main reward plays.
struct ChampionshipMainRewardData {
  int gold = 0;
  int heroism = 0;  // days of premium
  int silver = 0, exp = 0;
  RewardCards drop_cards;  // one of them rises a level
  bool reward_claimed = false;
  std::optional<CardBack> rewardCardBack;
};
