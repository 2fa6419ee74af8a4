#pragma once

#include <cstdint>
#include <vector>

#include "base/Json.h"
#include "data/Bosses.h"
#include "data/DataPool.h"
#include "shell/PricesOfToday.h"

/// The player's one raid, and what a new one costs. Each answer replaces it as a whole.
struct RaidData {
  /// A multiplier of the reward.
  struct BoostPrice {
    int boost = 0;
    int gold = 0, oldGold = 0;
    int bossIdUnlock = 0;

    BoostPrice() = default;
    explicit BoostPrice(const JSONObject& json);
    bool isDiscount() const { return oldGold != 0; }
  };
  /// A duration.
  struct RaidCase {
    int countRaid = 0;  // it opens after so many raids
    int hours = 0;
    std::vector<BoostPrice> boosts;

    explicit RaidCase(const JSONObject& json);
  };

  int bossId = 0;         // 0: there is no raid
  std::int64_t time = 0;  // its end
  std::vector<DataPool::Card> cards;
  bool finish = false;  // the reward waits
  int raidBonusAll = 0;
  float itemsDropBonus = 0;
  int countRaid = 0;   // completed so far
  int boostCount = 0;  // left today
  int boostPrice = 0, oldBoostPrice = 0;
  std::vector<RaidCase> raidCases;
  PricesOfToday prices;  // once they are over, nothing is bought until the new ones are seen

  RaidData() = default;
  explicit RaidData(const JSONObject& json);

  bool IsRun() const { return bossId != 0; }
  bool InRaid() const { return !cards.empty(); }
  bool IsAvailable() const { return Bosses::beaten >= 2 && !InRaid(); }
  bool IsEarlyToShow() const { return Bosses::beaten < 7; }
  bool isDiscount() const;
  /// None when that duration isn't on offer.
  const RaidCase* CaseOf(int hours) const;
};
