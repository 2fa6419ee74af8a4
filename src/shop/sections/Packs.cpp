/*
 * Fills the shop's silver and keys sections and turns a tap on a pack into a queued purchase. A
 * section hands its list to FillPacks, which gives each view its picture and its pack; the view
 * keeps the data and draws it through Show. OnBuy, shared by both kinds, compares the price kept
 * by Show with the player's gold, and then calls the kind's own Purchase.
 */
#include "shop/sections/Packs.h"

#include "base/Format.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/sections/ShopTools.h"

using namespace ShopTools;

namespace {

// The number of views is the limit: further packs are not shown, and spare views are hidden.
// Pictures count from 2, so the first silver pack gets "silver_2".
void FillPacks(const auto& views, const auto& packs, const char* art) {
  for (std::size_t i = 0; i < views.size(); ++i) {
    views[i]->SetActive(i < packs.size());
    views[i]->art->SetArt(Format(art, i + 2));
    if (i < packs.size()) views[i]->Set(packs[i]);
  }
}

}  // namespace

void UIShopPack::Show(int amount, int bonus, int gold) {
  price = gold;
  amount_label->SetText(Grouped(amount));
  price_label->SetText(Grouped(gold));
  ShowGift(*bonus_label, bonus);
}

void UIShopPack::OnBuy() {
  if (PanelData::current.gold >= price) return Purchase();
  PlayClick();
  UINeedResources::INeedGold();
}

void UIShopSilver_Item::Set(const SilverInfo& data) {
  panel_data = data;
  Show(data.silver, data.bonus, data.gold);
}

void UIShopSilver_Item::Purchase() {
  // The id is copied at the tap, so a later Set cannot change what is bought.
  QueuePurchase("shop_request_buy_silver", [id = panel_data.id] { RequestOf<ShopMainRequest>()->SendBuySilver(id); });
}

void UIShopKeys_Item::Set(const KeysInfo& data) {
  panel_data = data;
  Show(data.keys, data.bonus, data.gold);
}

void UIShopKeys_Item::Purchase() {
  QueuePurchase("shop_request_buy_keys", [id = panel_data.id] { RequestOf<ShopMainRequest>()->SendBuyKeys(id); });
}

void UIShopSilver::Set(const std::vector<SilverInfo>& data) {
  FillPacks(silver_objects, data, "PromoArt/Silver/silver_{0}");
}

void UIShopKeys::Set(const std::vector<KeysInfo>& data) { FillPacks(keys_objects, data, "PromoArt/Keys/keys_{0}"); }
