/*
 * Reads a premium offer and its price list from JSON, where the bonuses have shorter keys:
 * "energy" raises the cap, "energySpeed" the refill.
 */
#include "data/PremiumInfo.h"

PremiumInfo::Prices::Prices(const JSONObject& json)
    : hours(json.GetInt("hours")),
      price(json.GetInt("price")),
      hide(json.GetBoolean("hide")),
      price_discount(json.GetInt("priceDiscount")),
      premium_discount(json.GetBoolean("premiumDiscount")),
      bonusHours(json.GetInt("bonusHours")) {}

// Prices marked `hide` stay in the list, so whoever shows it has to check the flag.
PremiumInfo::PremiumInfo(const JSONObject& json)
    : premiumId(json.GetInt("id")),
      exp_bonus(json.GetInt("exp")),
      silver_bonus(json.GetInt("silver")),
      items_bonus(json.GetInt("items")),
      energy_cap_bonus(json.GetInt("energy")),
      energy_speed_bonus(json.GetInt("energySpeed")),
      price_list(ReadList<Prices>(json.GetArray("prices"))) {}
