/*
 * Announces to the panel pool the two windows that explain offers.
 */
#include "shop/promo/wiring.h"

#include "shop/promo/UIShopPromoInfo.h"
#include "shop/promo/UIShopSpecialPromo.h"

void WirePromotions() {
  PanelPool::Announce<UIShopPromoInfo>();
  PanelPool::Announce<UIShopSpecialPromoInfo>();
}
