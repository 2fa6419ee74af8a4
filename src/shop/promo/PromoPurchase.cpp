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
