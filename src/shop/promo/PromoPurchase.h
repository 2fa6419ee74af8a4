#pragma once

#include <functional>
#include <string>
#include <utility>

#include "shop/promo/PromoModels.h"

/// Buys an offer through the store; in admin mode from the test server, without paying.
void PurchaseItem(const std::string& productId, int type, bool isSpecial, std::function<void()> afterBuy = {});
inline void PurchaseItem(const Promo_Base& promo, std::function<void()> afterBuy = {}) {
  PurchaseItem(promo.ProductId(), promo.TypeId(), promo.IsSpecial(), std::move(afterBuy));
}
