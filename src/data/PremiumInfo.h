#pragma once

#include <vector>

#include "base/Json.h"

/// A time with better rewards, as the shop sells it: what it gives, and for how much.
struct PremiumInfo {
  struct Prices {
    int hours = 0;
    int price = 0;           // gold
    bool hide = false;       // not for sale in the shop
    int price_discount = 0;  // the other price that its texts name
    bool premium_discount = false;
    int bonusHours = 0;  // on top, as a gift

    Prices() = default;
    explicit Prices(const JSONObject& json);
  };

  int premiumId = 0;  // 1 Bravery, any other Heroism
  int exp_bonus = 0, silver_bonus = 0, items_bonus = 0, energy_cap_bonus = 0, energy_speed_bonus = 0;
  std::vector<Prices> price_list;

  PremiumInfo() = default;
  explicit PremiumInfo(const JSONObject& json);
  bool IsHeroism() const { return premiumId != 1; }
};
