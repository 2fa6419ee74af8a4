#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Json.h"
#include "data/Chest.h"
#include "reward/screen/RewardSource.h"

struct RewardData;

/// A reward with all that belongs to it and to no other. `UIReward_v03::Show` takes it.
struct GivenReward {
  using PickCard = std::function<void(int cardId, std::function<void(bool isTaken)>)>;

  JSONObject json;  // the server's; without one there is nothing to show
  RewardSource source;
  std::optional<Chest> chest = {};               // none: the source's own
  std::string title = {};                        // empty: the source's own
  PickCard pickCard = {};                        // for an operation that must know out of which reward the card is
  std::function<void(RewardData&)> adjust = {};  // what else the json doesn't say
  std::function<void()> then = {};               // in place of the way back
  bool isSequel = false;                         // answers a pick: takes the place of the reward that offered it
};
