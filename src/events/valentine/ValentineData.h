#pragma once

#include <cstdint>

#include "events/common/RewardShopData.h"

/// What the main state says of the Heart of Winter.
struct ValentineMainMenuData {
  std::int64_t start = 0, end = 0;  // a start of 0: there is no event
  int hearts = 0, heartsAll = 0;
  bool haveReward = false;

  explicit ValentineMainMenuData(const JSONObject& json);
  bool IsRun() const;
};

class ValentineRewardForTokens : public RewardForTokensData {
public:
  void CollectReward() override;

private:
  ITokens ParseTokens(const JSONObject& json) const override { return HeartTokens(json.GetInt("hearts")); }
};

/// Keys for hearts.
class ValentineShopLot : public IRewardShopLot {
public:
  ValentineShopLot(const JSONObject& json, int heartsHeld);
  bool OnBuy(std::string& error) override;

private:
  int heartsHeld;
};

struct ValentineShopData : IRewardShopData {
  /// Throws unless it has exactly three packs.
  explicit ValentineShopData(const JSONObject& json);
  void ShowInfo() override;
  Chest GetChestToDisplayReward(int) const override { return {Chest::COMMON, 1}; }
  static void AdminGetTokens();
};
