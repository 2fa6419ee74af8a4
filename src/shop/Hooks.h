#pragma once

#include <functional>

#include "base/Hook.h"

/// Stands in for calls into rooms that aren't built yet. Each becomes a plain call when its room is there.
struct ShopHooks {
  /// Loads the shop and opens it on its gold.
  static inline Hook<void()> scrollToGold = FILLED_BY("shop");
  /// Asks the server for the shop's content.
  static inline Hook<void(std::function<void()> then)> load = FILLED_BY("shop");
  /// Of a loaded shop: what that premium gives.
  static inline Hook<void(bool isHeroism)> showPremium = FILLED_BY("shop");
  /// Opens the shop and buys it.
  static inline Hook<void(bool isHeroism)> buyPremium = FILLED_BY("shop");
  static inline Hook<void()> openTreasury = FILLED_BY("clan");
};
