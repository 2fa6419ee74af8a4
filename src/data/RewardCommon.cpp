/*
 * Reads rewards and card backs from the server's JSON.
 */
#include "data/RewardCommon.h"

CardBack::CardBack(const JSONObject& json)
    : backId(json.GetInt("backId")),
      backName(json.GetString("backName")),
      description(json.GetString("description")),
      found(json.GetBoolean("found")) {}

// `Exists` records whether the JSON object was there at all, which zero amounts alone couldn't
// tell. The event points come under "festPoint", whichever event is on.
RewardCommon::RewardCommon(const JSONObject& json)
    : gold(json.GetInt("gold")),
      silver(json.GetInt("silver")),
      exp(json.GetInt("exp")),
      userExp(json.GetInt("userExp")),
      clanExp(json.GetInt("clanExp")),
      diamond(json.GetInt("diamond")),
      energy(json.GetInt("energy")),
      pumpkin(json.GetInt("festPoint")),
      place(json.GetInt("place")),
      prestige(json.GetInt("prestige")),
      reward(json.GetBoolean("reward")),
      rewarded(json.GetBoolean("rewarded")),
      Exists(static_cast<bool>(json)) {
  // Without the key the optional stays empty; reading it regardless would make a reward without a
  // card back look like one that has it.
  if (json.ContainsKey("cardsBack")) rewardCardBack.emplace(json.GetObject("cardsBack"));
}
