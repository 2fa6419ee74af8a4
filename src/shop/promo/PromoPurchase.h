#pragma once

#include <functional>
#include <string>
#include <utility>

#include "engine/widgets/Controls.h"
#include "shop/promo/PromoModels.h"

/// Buys an offer through the store; in admin mode from the test server, without paying.
void PurchaseItem(const std::string& productId, int type, bool isSpecial, std::function<void()> afterBuy = {});
inline void PurchaseItem(const Promo_Base& promo, std::function<void()> afterBuy = {}) {
  PurchaseItem(promo.ProductId(), promo.TypeId(), promo.IsSpecial(), std::move(afterBuy));
}
/// A tap buys the offer. For as long as the store hasn't told the price, and from the tap on, the button is off and
/// `wait` shows.
void BuyOnTap(Button& button, Object& wait, const Promo_Base& promo);
