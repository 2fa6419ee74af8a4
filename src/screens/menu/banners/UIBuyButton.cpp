#include "screens/menu/banners/UIBuyButton.h"

#include "base/Format.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shop/admin/ShopAdminRequest.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

void UIBuyButton::Set(ButtonData buttonData, bool enableGlow, Action customBuyAction, Action afterBuyAction) {
  _buttonData = std::move(buttonData);
  _customBuyAction = std::move(customBuyAction);
  _afterBuyAction = std::move(afterBuyAction);
  Label->SetText(PurchaseDataCollector::ProductData{.price = _buttonData.Price}.price_string());
  ShowReady();
  Glow->SetActive(enableGlow);
  SetProfitTag(0);
}

void UIBuyButton::SetProfitTag(float profit) {
  profitTagSprite->SetActive(profit > 1);
  if (profit <= 1) return;
  float change = 1 / profit - 1;  // in steps of single precision: 1.25 gives -19
  profitTagLabel->SetText(Format("{0}%", static_cast<int>(change * 100)));
}

void UIBuyButton::OnPressed() {
  if (WaitAnimation->IsActive()) return;
  ShowWaitAnimation();
  if (_customBuyAction) _customBuyAction();
  else PurchaseItem();
}

void UIBuyButton::PurchaseItem() {
  std::string payload = IAPModule_v02::PayloadOf(_buttonData.PurchaseType);
  if (!IsAdminMode()) return IAPModule_v02::PurchaseProduct(_buttonData.PurchaseId, payload, _afterBuyAction);
  Queue("shop_admin", _buttonData.IsSpecial ? &ShopAdminRequest::SendBuySpecialSale : &ShopAdminRequest::SendBuySale,
        _buttonData.PurchaseId, payload, _afterBuyAction);
}

void UIBuyButton::ShowReady() {
  cancelled = {};
  MaterialsCollection::ResetMaterial(Button);
  WaitAnimation->SetActive(false);
}

void UIBuyButton::ShowWaitAnimation() {
  MaterialsCollection::SetGrayScale(Button);
  WaitAnimation->SetActive(true);
  cancelled = IAPModule_v02::OnPurchaseCanceled.Subscribe([this] { ShowReady(); });
}
