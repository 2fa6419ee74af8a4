/*
 * Starts a purchase through the store or, in admin mode, through the admin queue, and ties it to a
 * button whose handler keeps its own copy of the offer's values.
 */
#include "shop/promo/PromoPurchase.h"

#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shop/admin/ShopAdminRequest.h"
#include "shop/store/IAPModule_v02.h"

void PurchaseItem(const std::string& productId, int type, bool isSpecial, std::function<void()> afterBuy) {
  std::string payload = IAPModule_v02::PayloadOf(type);
  if (!IsAdminMode()) return IAPModule_v02::PurchaseProduct(productId, payload, afterBuy);
  Queue("shop_admin", isSpecial ? &ShopAdminRequest::SendBuySpecialSale : &ShopAdminRequest::SendBuySale, productId,
        payload, afterBuy);
}

void BuyOnTap(Button& button, Object& wait, const Promo_Base& promo) {
  // Holds both controls by reference inside the stored handler, so `wait` must live as long as the
  // button can be tapped.
  auto setWaiting = [&button, &wait](bool isWaiting) {
    button.SetUsable(!isWaiting);
    wait.SetActive(isWaiting);
  };
  setWaiting(!promo.ProductData);
  button.onTap.Add([setWaiting, id = promo.ProductId(), type = promo.TypeId(), isSpecial = promo.IsSpecial()] {
    setWaiting(true);  // first: a store that refuses at once draws the offer anew
    PurchaseItem(id, type, isSpecial);
  });
}
