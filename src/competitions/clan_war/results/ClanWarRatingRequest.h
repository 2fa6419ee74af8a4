#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// Reads a clan's results of the war, and takes the player's reward.
class ClanWarRatingRequest : public Component {
public:
  Routine SendPrestige(int clanId);
  Routine SendTakeReward();
  /// For a clan that took no part the reward is taken at once.
  Routine SendOpenResultForTakingReward(int clanId);

private:
  Routine Look(int clanId, std::function<void()> tookNoPart);
  Routine Show(JSONObject war);
};
