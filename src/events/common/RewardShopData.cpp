/*
 * Fills a track's steps from JSON and finds a step by its id. The derived class supplies
 * ParseTokens, since the token differs by event.
 */
#include "events/common/RewardShopData.h"

#include <algorithm>
#include <stdexcept>

#include "base/Format.h"

void RewardForTokensData::Parse(const JSONObject& json) {
  rewardId = json.GetInt("rewardId");
  tokens = ParseTokens(json);
  achieved = json.GetBoolean("achieved");
  received = json.GetBoolean("received");
  // Emptied first, so that parsing a step again replaces its prizes instead of adding to them.
  prizes.clear();
  for (const JSONObject& prize : ReadList<JSONObject>(json.GetArray("rewards")))
    prizes.push_back(PrizeParser::ParsePrize(prize.GetString("rewardType"), prize));
}

int IRewardShopData::IndexOf(int rewardId) const {
  auto isIt = [rewardId](const auto& step) { return step->rewardId == rewardId; };
  // Counting first rejects a duplicate id as well as a missing one, so the search below cannot end
  // at end().
  if (std::ranges::count_if(Rewards, isIt) != 1)
    throw std::runtime_error(Format("The track has no single step {0}", rewardId));
  return static_cast<int>(std::ranges::find_if(Rewards, isIt) - Rewards.begin());
}
