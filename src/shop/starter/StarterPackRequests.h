#pragma once

#include <string>

#include "base/Json.h"
#include "data/Chest.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Asks whether the starter pack is on offer now, and shows it if so.
class StarterPackRequest : public Component {
public:
  Routine Send();
};

/// Fetches the starter pack that has been paid for.
class NewbieRequest : public Component {
public:
  Routine Send();
  /// Plays the answer's "reward" as the starter pack, whose chests look like this one.
  static void SetReward(const JSONObject& response, Chest chest);
};

/// For testers: buys it without the store.
class StarterPackAdminRequest : public Component {
public:
  Routine SendBuy(std::string product_id);
};
