#pragma once

#include <optional>
#include <string>

#include "base/Json.h"
#include "data/Chest.h"
#include "reward/screen/RewardData.h"
#include "shell/GameState.h"

namespace EventReward {

struct Options {
  std::string title = {};                  // empty: the source's own
  std::optional<GameState> returnTo = {};  // none: the reward screen's own way back
  RewardData::PickCard pickCard = {};      // none: the source's own operation
};

/// Shows what an event has given on the reward screen.
void Play(const JSONObject& reward, RewardSource source, Chest chest, Options options = {});

}  // namespace EventReward
