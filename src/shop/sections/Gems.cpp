/*
 * Fills the shelf of gem bundles, starts their purchase and shows what a bundle may hold.
 * UIShopGems hands a bundle to each item it fills; the item keeps a copy, from which both the
 * purchase and the details window are fed. A purchase passes through ResourceCostCheck, which
 * calls back into OnBuyWithAddition, and that queues the request.
 */
#include "shop/sections/Gems.h"

#include <algorithm>

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Gems.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

using namespace ShopTools;

void UIShopGems_Item::Set(const GemBundleInfo& data) {
  panel_data = data;
  art->SetArt(Format("PromoArt/gemShop/gemShop{0}", data.id));
  // Silver goes first: a bundle with both prices shows the silver one, and a bundle with neither
  // shows no price.
  if (data.silver > 0) price_label->GenerateLabelObjects(PriceText("SILVER", 28, data.silver));
  else price_label->GenerateLabelObjects(data.gold > 0 ? PriceText("GOLD", 28, data.gold) : "");
  auto form = StringTools::GetNumericSentense(data.count, Loc::Get("1_gem"), Loc::Get("2_gem"), Loc::Get("5_gem"));
  gem_count->SetText(Format(form, data.count));
}

void UIShopGems_Item::OnBuy() {
  // The Ref is tested when the callback runs, so an item that is gone by then buys nothing.
  auto buy = [self = Ref<UIShopGems_Item>(this)](bool addition) {
    if (self) self->OnBuyWithAddition(addition);
  };
  ResourceCostCheck::Perform(buy, panel_data.gold, panel_data.silver);
}

void UIShopGems_Item::OnBuyWithAddition(bool addition) {
  // The id is copied, so the queued request doesn't depend on the item or on a later Set.
  QueuePurchase("shop_request_buy_gems",
                [id = panel_data.id, addition] { RequestOf<ShopMainRequest>()->SendBuyGems(id, addition); });
}

void UIShopGems_Item::OnDetails() {
  PlayClick();
  PanelOf<UIShopGemsInfo>()->Set(panel_data);
  StateMachine::SetState(GameState::ShopGemsDetailed);
}

void UIShopGems::Set(const std::vector<GemBundleInfo>& data) {
  // Stops at the shorter list: bundles beyond the last item aren't shown, and items beyond the
  // data stay as they were.
  for (std::size_t i = 0; i < std::min(items.size(), data.size()); ++i) {
    items[i]->Set(data[i]);
    items[i]->SetActive(true);
  }
}

void UIShopGems::Suggest(const GemData& data) {
  if (data.type < 1 || data.type > 5) return;
  // The type is copied because the callback runs after the wait, when the caller's data may no
  // longer exist.
  wait->Set(1, [this, type = data.type] {
    // Types 1 and 2 point to the bundle with id 2, types 3 to 5 to the one with id 3. The search
    // goes by id, not by place on the shelf; if the bundle isn't there, no bubble appears.
    int bundle = type <= 2 ? 2 : 3;
    auto best = std::ranges::find(items, bundle, [](const auto& item) { return item->panel_data.id; });
    if (best == items.end()) return;
    std::string text = Format(Loc::Get("Оптимальный способ получить 0"), Gems::GetGemName(type));
    Bubble::Set((*best)->object(), text, 6, Bubble::UpLeft, {0, 105});
  });
}

void UIShopGems_Bonus::Set(const GemChance& data, int count) {
  sprite->SetArt(ArtCollection::GetGemArt(data.type, 1));
  std::string gem = Gems::GetGemName(data.type), chance = Loc::Get("шанс выпадения");
  // A bundle of several gems gets two lines, with the number of pieces in the first; a single gem
  // gets one line without it.
  label->SetText(count > 1 ? Format("{0}, {2} -\n{3} {1}%", gem, data.chance, Format(Loc::Get("0 шт."), count), chance)
                           : Format("{0} - {2} {1}%", gem, data.chance, chance));
}

void UIShopGemsInfo::Set(const GemBundleInfo& data) {
  panel_data = data;
  card->Set(data);
  // The card is the same class as on the shelf, so its details button is hidden here, where the
  // details are already open.
  card->details->SetActive(false);
  UpdateBonuses();
  UpdateTitle();
}

void UIShopGemsInfo::UpdateBonuses() {
  // Rows without a chance are hidden, which also clears those left from a larger bundle.
  for (std::size_t i = 0; i < bonuses.size(); ++i) {
    bonuses[i]->SetActive(i < panel_data.chances.size());
    if (i < panel_data.chances.size()) bonuses[i]->Set(panel_data.chances[i], panel_data.count);
  }
}

void UIShopGemsInfo::UpdateTitle() {
  constexpr const char* title_keys[] = {"Обычный камень", "Горсть камней", "Редкий камень", "Груда камней"};
  // Ids count from 1, so id 4 takes the last title at index 3; id 0 or 5 leaves the title empty.
  bool hasTitle = panel_data.id >= 1 && panel_data.id <= std::ssize(title_keys);
  title->SetText(hasTitle ? Loc::Get(title_keys[panel_data.id - 1]) : "");
}

void UIShopGemsInfo::OnClose() { StateMachine::SetState(GameState::Shop); }
