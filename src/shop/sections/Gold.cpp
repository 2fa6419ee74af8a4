/*
 * Sells packs of gold for money and shows how long the doubled amount lasts. UIShopGold::Set lays
 * out the packs and asks the store for their products. Prices don't come back through that call's
 * callback: each item looks its own up in PurchaseDataCollector, and tries again from OnFrame
 * until it has one. Until then the item is grey and, in a release build, Buy only asks the player
 * to wait.
 */
#include "shop/sections/Gold.h"

#include <algorithm>

#include "base/Format.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "shell/Log.h"
#include "shop/admin/ShopAdminRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/ShopTools.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"
#include "shop/store/UIStoreConnecting.h"
#include "text/Loc.h"
#include "text/Times.h"

using namespace ShopTools;

namespace {

constexpr const char* kTutorialGold = "tutorialGold";

}  // namespace

void UIShopGold_Item::Set(const GoldInfo& data) {
  panel_data = data;
  need_update_price = true;
  bool isDouble = data.id != kTutorialGold && UIShop_v02::IsDoubleGold();
  // Widened before doubling, so that a large amount can't overflow an int.
  gold_label->SetText(Grouped(std::int64_t{data.gold} * (isDouble ? 2 : 1)));
  ShowGift(*bonus_label, data.bonusGold);
  UpdatePriceLabel();
  if (data.id == kTutorialGold) SetMark("");
  // Replaces the ribbon that UIShopGold::Set has just given the item; without doubling, that
  // ribbon stays.
  if (isDouble) SetMark(Format(Loc::Get("X0 выгода"), 2));
  buttonGlow->SetActive(false);
}

// A pack with another id is stored but its look doesn't change. For the tutorial's pack the text
// in place of a price also ends the polling in OnFrame, which would otherwise write the store's
// price over it.
void UIShopGold_Item::SetTutorialFreeGold(const GoldInfo& data) {
  panel_data = data;
  if (data.id != kTutorialGold) return;
  gold_label->SetText(Grouped(data.gold));
  bonus_label->SetActive(false);
  SetMark("");
  ShowPrice(Loc::Get("Бесплатно"));
  buttonGlow->SetActive(true);
}

void UIShopGold_Item::SetMark(const std::string& text) {
  mark->SetActive(!text.empty());
  markLabel->SetText(text);
}

void UIShopGold_Item::UpdatePriceLabel() {
  if (!panel_data) return;
  const auto* product = PurchaseDataCollector::GetData(panel_data->id);
  // A product without a currency code or with a negative price counts as unknown, so the item goes
  // on waiting.
  bool isKnown = product && product->price >= 0 && !product->currency_code.empty();
  ShowPrice(isKnown ? product->price_string() : "");
}

// An empty price means it isn't known yet: this turns on the animation, the grey and the polling
// together.
void UIShopGold_Item::ShowPrice(const std::string& price) {
  need_update_price = price.empty();
  price_label->SetText(price);
  wait_price_anim->SetActive(need_update_price);
  SetGrey(*button_sprite, need_update_price);
}

void UIShopGold_Item::OnFrame() {
  // The timer runs only while a price is missing. It starts at 0, so the first frame already
  // tries.
  if (!need_update_price || (try_timer -= static_cast<float>(Clock::Delta())) > 0) return;
  // Adding keeps the overshoot: 0.02 left and a frame of 0.05 give -0.03, then 0.97 until the next
  // try.
  try_timer += 1;
  UpdatePriceLabel();
}

void UIShopGold_Item::Buy() {
  if (!panel_data) return;
  // This test comes first, so builds that aren't releases use the admin request even before a
  // price is known.
  if (!Conf::isReleaseVersion()) TestPurchase(panel_data->id);
  else if (need_update_price) UIStoreConnecting::TellToWait();
  else IAPModule_v02::PurchaseProduct(panel_data->id, "");
}

void UIShopGold_Item::TestPurchase(const std::string& productId) {
  Queue("shop_admin_buy_gold", &ShopAdminRequest::SendBuyGold, productId);
}

bool UIShopGold::cheap() { return PanelData::current.cheap; }

void UIShopGold::Set(const std::vector<GoldInfo>& data) {
  constexpr int kPopular = 3, kBestValue = 5, kPictures = 5, kHeight = 740, kSaleHeight = 80;
  // Hidden first, so slots without a pack this time don't keep an old one.
  for (const auto& item : items) item->SetActive(false);
  std::vector<std::string> ids;
  int slot = 0;
  for (const GoldInfo& pack : data) {
    // Collected before the filter, so the store is also asked about packs that get no slot here.
    ids.push_back(pack.id);
    if (pack.tag != PurchaseDataCollector::ProductTag::gold || slot >= GetItemsCount()) continue;
    // GetItem shifts by one for players without the cheap offers: of seven items, slots 0 to 5 are
    // then items 1 to 6.
    Ref<UIShopGold_Item> item = GetItem(slot);
    // Three columns, counted from 0: slot 4 is in column 1 of row 1, at x = 0 and y = -226 - 326 =
    // -552.
    item->object().position = {slot % 3 * 200.f - 200, -226 - slot / 3 * 326.f};
    // Slots 0 and 1 share picture 1; slot 0 is told apart by its smaller scale.
    item->art->SetArt(Format("PromoArt/Gold/gold_{0}", std::clamp(slot, 1, kPictures)));
    item->art->object().scale = slot == 0 ? Vec2{0.75f, 0.75f} : Vec2{1, 1};
    // Has to precede Set, which may put the doubling ribbon in its place.
    item->SetMark(slot == kPopular ? Loc::Get("Популярно") : slot == kBestValue ? Loc::Get("Выгодно") : "");
    item->Set(pack);
    item->SetActive(true);
    ++slot;
  }
  IAPModule_v02::RequestProductData(ids, DrawPurchaseList);

  const std::string& sale = UIShop_v02::salesInfo.goldPricesText;
  // With a sale text the content moves down by 80 and the section grows from 740 to 820, which
  // makes room for the button.
  int room = sale.empty() ? 0 : kSaleHeight;
  saleButton->SetActive(!sale.empty());
  saleButtonLabel->SetText(sale);
  contentPosition->position = {0, static_cast<float>(-room)};
  sizeWidget->SetHeight(kHeight + room);
}

void UIShopGold::DrawPurchaseList(const std::vector<IAPProduct>& list) {
  for (const IAPProduct& product : list) Log::Write(product.productId);
}

void UIShopGold::OnSale() { OpenSale(); }

void UIShopGold_Bonus::Set(const ShopData& data) {
  constexpr float kTolerance = 3;
  // The handler is in place before the countdown gets its time.
  timerObject->OnTick = [this](float time) { UpdateTimer(time); };
  timerObject->Set(data.tutorialDoubleGoldTime, kTolerance);
}

void UIShopGold_Bonus::UpdateTimer(float time) {
  // The cast drops the fraction, so 59.9 seconds are shown as 59.
  auto left = StringTools::SecondsToCooldownOneFullWord(static_cast<std::int64_t>(time));
  label->SetText(Format(Loc::Get("shop_gold_double"), left));
}
