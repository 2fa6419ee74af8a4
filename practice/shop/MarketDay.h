#pragma once

#include "practice/Area.h"

namespace practice {

/// The terms of "marketDay" in data/shop.json; on any other day none, whose numbers all read 0.
JSONObject MarketTerms(const Player& player);
/// A price with the day's discount.
int MarketPrice(const Player& player, int price);

}  // namespace practice
