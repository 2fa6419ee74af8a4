#pragma once

#include "base/Json.h"

/// The one card or gem upgrade that the player has running.
struct UpgradeTimerData {
  int cardId = 0;
  int gemSize = 0;
  int gemType = 0;
  int goldPrice = 0;         // to finish at once
  float timeToComplete = 0;  // seconds left
  bool isComplete = false;
  bool haveBoost = false;
  int upgradeType = 0;
  bool IsActive = false;

  UpgradeTimerData() = default;
  explicit UpgradeTimerData(const JSONObject& timer);

  bool IsLevelUp() const { return upgradeType == 1; }
  bool IsEvolution() const { return upgradeType == 2; }
  bool IsQuality() const { return upgradeType == 3; }
  bool IsGem() const { return upgradeType == 4; }
};
