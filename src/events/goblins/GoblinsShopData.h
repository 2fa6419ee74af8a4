#pragma once

#include "events/common/RewardShopData.h"

/// The goblin heads of the player, their track, and the silver that they buy.
class GoblinsShopData : public IRewardShopData {
public:
  GoblinsShopData();
  /// From the invasion's own object. Throws for other than three packs.
  explicit GoblinsShopData(const JSONObject& json);

  void ShowInfo() override;
  Chest GetChestToDisplayReward(int rewardId) const override;
};
