/*
 * Keeps the buy button in one of two conditions, ready or waiting. Set stores the offer and makes
 * the button ready, a press makes it wait and starts the purchase, and a cancelled purchase makes
 * it ready again.
 */
#include "screens/menu/banners/UIBuyButton.h"

#include "shop/promo/PromoPurchase.h"
#include "shop/promo/PromoWords.h"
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
  // Hides the tag of the previous offer, so SetProfitTag must be called after Set.
  SetProfitTag(0);
}

void UIBuyButton::SetProfitTag(float profit) {
  profitTagSprite->SetActive(profit > 1);
  if (profit > 1) profitTagLabel->SetText(PromoWords::Discount(profit));
}

void UIBuyButton::OnPressed() {
  // The animation doubles as the waiting state: further presses do nothing while it shows.
  if (WaitAnimation->IsActive()) return;
  // Subscribes before the purchase starts, so a cancellation during that call is heard too.
  ShowWaitAnimation();
  if (_customBuyAction) _customBuyAction();
  else PurchaseItem(_buttonData.PurchaseId, _buttonData.PurchaseType, _buttonData.IsSpecial, _afterBuyAction);
}

void UIBuyButton::ShowReady() {
  // Dropping the subscription leaves a ready button deaf to cancellations.
  cancelled = {};
  MaterialsCollection::ResetMaterial(Button);
  WaitAnimation->SetActive(false);
}

void UIBuyButton::ShowWaitAnimation() {
  MaterialsCollection::SetGrayScale(Button);
  WaitAnimation->SetActive(true);
  cancelled = IAPModule_v02::OnPurchaseCanceled.Subscribe([this] { ShowReady(); });
}
