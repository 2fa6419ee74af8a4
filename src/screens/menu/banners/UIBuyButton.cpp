#include "screens/menu/banners/UIBuyButton.h"

#include "base/Format.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

StoreCounter StoreCounter::all;

void UIBuyButton::Set(ButtonData buttonData, bool enableGlow, Action customBuyAction, Action afterBuyAction) {
  _buttonData = std::move(buttonData);
  _customBuyAction = std::move(customBuyAction);
  _afterBuyAction = std::move(afterBuyAction);
  Label->SetText(_buttonData.Price == 0 ? Loc::Get("Бесплатно")
                                        : Format("{0} {1}", StoreCounter::all.currency(), _buttonData.Price));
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
  const StoreCounter& store = StoreCounter::all;
  std::string payload = "{\"type\":" + std::to_string(_buttonData.PurchaseType) + "}";
  if (!IsAdminMode()) return store.purchase(_buttonData.PurchaseId, payload, _afterBuyAction);
  Queue("shop_admin", [data = _buttonData, payload, bought = _afterBuyAction] {
    StoreCounter::all.testPurchase(data.PurchaseId, payload, data.IsSpecial, bought);
  });
}

void UIBuyButton::ShowReady() {
  cancelled = {};
  MaterialsCollection::ResetMaterial(Button);
  WaitAnimation->SetActive(false);
}

void UIBuyButton::ShowWaitAnimation() {
  MaterialsCollection::SetGrayScale(Button);
  WaitAnimation->SetActive(true);
  cancelled = StoreCounter::all.purchaseCancelled.Subscribe([this] { ShowReady(); });
}
