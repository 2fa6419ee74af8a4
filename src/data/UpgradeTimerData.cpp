/*
 * Reads the running upgrade from JSON. `IsActive` comes from the object's presence, not from
 * `isComplete`, so a completed upgrade still counts for `Player::HaveTimer`.
 */
#include "data/UpgradeTimerData.h"

UpgradeTimerData::UpgradeTimerData(const JSONObject& timer)
    : cardId(timer.GetInt("cardId")),
      gemSize(timer.GetInt("gemSize")),
      gemType(timer.GetInt("gemType")),
      goldPrice(timer.GetInt("goldPrice")),
      timeToComplete(static_cast<float>(timer.GetInt("timeToComplete"))),
      isComplete(timer.GetBoolean("complete")),
      haveBoost(timer.GetBoolean("haveBoost")),
      upgradeType(timer.GetInt("upgradeType")),
      IsActive(static_cast<bool>(timer)) {}
