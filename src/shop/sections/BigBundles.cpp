/*
 * Shows a bundle of items that is traded for gold and sends the purchase. Both Set methods pass
 * the bundle to Show, which keeps it in _data and fills the cells. The pile puts its price through
 * ResourceCostCheck before Purchase, while the trader, who pays the gold, calls Purchase at once.
 */
#include "shop/sections/BigBundles.h"

#include <stdexcept>

#include "base/SafeMath.h"
#include "net/Queue.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/sections/ShopTools.h"

using namespace ShopTools;

void BigBundleView::Show(const BigBundleInfo& data, int fontSize) {
  constexpr float kCell = 92;
  _data = data;
  CounterLabel->SetText(std::to_string(SafeSub(data.maxPurchaseCount, data.purchaseCount)));
  auto next = data.items.begin();
  int shown = 0;
  for (const Ref<UIItem>& cell : Items) {
    cell->SetActive(next != data.items.end());
    if (next == data.items.end()) continue;
    ItemData::ShortData item;
    std::tie(item.id, item.count) = *next++;
    cell->Set(item);
    cell->count->object().position.y = -40;
    cell->count->SetFontSize(fontSize);
    cell->object().position.x = kCell * shown++;
  }
  // Cells start at 0 and stand 92 apart, so three of them end at 184 and a shift of -92 centres
  // the row.
  cells->position.x = -kCell * (shown - 1) / 2;
}

void BigBundleView::Purchase() {
  QueuePurchase("SHOP_BUY_BIG_BUNDLE", [] { RequestOf<ShopMainRequest>()->SendBuyBigBundle(); });
}

void UIShopItemTrader::Set(const BigBundleInfo& data) {
  Show(data, 42);
  RewardLabel->SetText(Grouped(data.gold));
}

void UIShopItemTrader::OnTrade() { Purchase(); }

void UIShopPileOfItems::Set(const BigBundleInfo& data) {
  Show(data, 38);
  PriceLabel->GenerateLabelObjects(PriceText("GOLD", 30, data.gold));
  // Sale ids count from 1: id 2 turns on backgrounds[1], and an id outside the list leaves them
  // all off.
  for (int i = 0; i < std::ssize(backgrounds); ++i) backgrounds[i]->SetActive(data.saleId == i + 1);
}

void UIShopPileOfItems::OnBuy() {
  ResourceCostCheck::Perform([](bool) { Purchase(); }, _data.gold, 0);
}

void UIShopAdminPanel::Set(int tokenNum) {
  if (tokenNum < 0) throw std::invalid_argument("the place of an offer can't be negative");
  _tokenNum = tokenNum;
}
