#pragma once

#include <cstdint>

#include "base/Json.h"

/// The New Year: its dates, the tree that everybody decorates, and what the player holds.
struct NewYearData {
  struct Tree {
    int toys = 0, maxToys = 0;

    float Fill() const { return maxToys == 0 ? 0 : static_cast<float>(toys) / static_cast<float>(maxToys); }
    bool IsFull() const { return toys >= maxToys; }
  };

  int priceChest = 0;
  std::int64_t start = 0, end = 0;  // a start of 0: there is no event; the end is that of the decorating
  int snowflake = 0, snowflakeAll = 0, toys = 0, toysAll = 0;
  bool takenPrize = false, canTakePrize = false, haveReward = false;
  Tree newYearTree;

  /// None only takes the dates away.
  void SetJson(const JSONObject& json);
  /// From the player block of any answer.
  void SetBalances(const JSONObject& user);
  bool IsRun() const;
  bool IsNull() const { return start == 0; }
};
