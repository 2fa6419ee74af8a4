/*
 * Reads the event's settings and the player's balances separately, so either can be refreshed
 * without touching the other.
 */
#include "events/newyear/NewYearData.h"

#include "text/TimeTools.h"

void NewYearData::SetJson(const JSONObject& json) {
  start = json.GetLong("start");
  end = json.GetLong("end");
  if (!json) return;
  priceChest = json.GetInt("priceChest");
  takenPrize = json.GetBoolean("takenPrize");
  canTakePrize = json.GetBoolean("canTakePrize");
  haveReward = json.GetBoolean("haveReward");
  // Without a tree block the last known tree stays.
  if (JSONObject tree = json.GetObject("newYearTree")) newYearTree = {tree.GetInt("toys"), tree.GetInt("maxToys")};
}

void NewYearData::SetBalances(const JSONObject& user) {
  snowflake = user.GetInt("snowflake");
  snowflakeAll = user.GetInt("snowflakeAll");
  toys = user.GetInt("toys");
  toysAll = user.GetInt("toysAll");
}

// The end plays no part here, as it closes only the decorating.
bool NewYearData::IsRun() const { return start != 0 && TimeTools::ServerTime >= start; }
