#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// Reads a clan's results of the war, and takes the player's reward.
class ClanWarRatingRequest : public Component {
public:
  enum RequestType { RATING, PRESTIGE_RATING, TAKEREWARD, OPEN_FOR_TAKING };

  void Send();
  void SendPrestige(int clanId);
  void SendTakeReward();
  /// For a clan that took no part the reward is taken at once.
  void SendOpenResultForTakingReward(int clanId);

private:
  Routine ProcessRequest(ApiCall call, RequestType type);
};
