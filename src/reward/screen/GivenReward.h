#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "base/Json.h"
#include "data/Chest.h"
#include "reward/screen/RewardSource.h"

struct RewardData;

/// A reward with all that belongs to it and to no other. `UIReward_v03::Show` takes it.
struct GivenReward {
  JSONObject json;  // the server's; without one there is nothing to show
  RewardSource source;
  std::optional<Chest> chest = {};               // none: the source's own
  std::string title = {};                        // empty: the source's own
  std::function<void(RewardData&)> adjust = {};  // what the json doesn't say
  std::function<void()> then = {};               // in place of the way back
  bool isSequel = false;                         // the answer to a pick, which waits for it: it doesn't wait in turn
};
