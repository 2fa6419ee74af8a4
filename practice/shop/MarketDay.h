#pragma once

#include "practice/Area.h"

namespace practice {

/// The terms of "marketDay" in data/shop.json; on any other day none, whose numbers all read 0.
JSONObject MarketTerms(Game& game);
/// A price with today's discount.
int MarketPrice(Game& game, int price);

}  // namespace practice
