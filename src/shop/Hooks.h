#pragma once

#include "base/Hook.h"

/// Stands in for calls into rooms that aren't built yet. Each becomes a plain call when its room is there.
struct ShopHooks {
  static inline Hook<void()> openTreasury = FILLED_BY("clan");
};
