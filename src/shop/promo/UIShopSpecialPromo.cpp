/*
 * Fills the special offer's block in the shop and the window that explains it. Both clear the
 * goods they share, look up a presenter by the offer's typeId and let it place what this offer
 * has. The block passes its stored offer to the window when the player asks for details. Since the
 * offer stays in panel_data, a cancelled purchase or newly arrived prices can draw either view
 * again through the virtual Set.
 */
#include "shop/promo/UIShopSpecialPromo.h"

#include <cmath>

#include "base/Format.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/promo/PromoPurchase.h"
#include "shop/promo/PromoSpecialSettings.h"
#include "shop/promo/PromoWords.h"
#include "shop/store/IAPModule_v02.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

// Null means that no presenter is known for this type; the error is logged here, so callers only
// have to stop or fall back.
const PromoSpecialSettings* PresenterOf(const SaleSpecialInfo& sale) {
  const PromoSpecialSettings* presenter = PromoSpecialSettings::Of(sale.typeId);
  if (!presenter) Log::WriteError(Format("SpecialPromo settings type = {0} not exist", sale.typeId));
  return presenter;
}

}  // namespace

void SpecialPromoView::OnCreated() {
  Hear(IAPModule_v02::OnPurchaseCanceled, [this] { DrawAnew(); });
  Hear(PurchaseDataCollector::PricesCame, [this] { DrawAnew(); });
}

void SpecialPromoView::DrawAnew() {
  if (IsActive() && panel_data) Set(panel_data);
}

void SpecialPromoView::ClearGoods() {
  background->SetArt("PromoArt/Backgrounds/big_gold_pile");
  for (const auto& sprite : {sprite_gold, sprite_silver, sprite_keys, sprite_chest, sprite_profit_tag})
    sprite->SetActive(false);
  label_chest->object().position = {0, 100};
  label_chest_desc->SetActive(false);
  label_cards->SetText("");
  for (const auto& card : object_card_frame) card->SetActive(false);
  // Each count sits on a picture, so hiding its parent takes the picture away together with the
  // number.
  for (const auto& count : items) count->object().Parent()->SetActive(false);

  label_price->SetText("");
  label_price_old->SetActive(false);
  object_price_wait->SetActive(false);
  button_buy->SetActive(false);
  button_buy->onTap.Clear();
}

void SpecialPromoView::SetPriceButton(const SaleSpecialInfo& data, bool showOldPrice) {
  SpecialPromo promo(data);
  button_buy->SetActive(true);
  BuyOnTap(*button_buy, *object_price_wait, promo);
  // Without product data there is no price to write, and the label keeps the empty text from
  // ClearGoods. When PricesCame fires, DrawAnew leads back here through the presenter if it asks
  // for the button.
  if (!promo.ProductData) return;

  bool hasOldPrice = showOldPrice && promo.Profit() > 1;
  // The old price is worked out from the current one and rounded to hundredths: 4.99 with a profit
  // of 1.3 gives 6.487, shown as 6.49.
  float oldPrice = std::round(promo.Price() * promo.Profit() * 100) / 100;
  label_price_old->SetActive(hasOldPrice);
  label_price_old->SetText(PurchaseDataCollector::GetPriceString(promo.ProductData->currency_code, oldPrice));
  // With an old price beside it, the current one moves 60 aside and narrows from 260 to 140.
  label_price->object().position = {hasOldPrice ? 60.f : 0, 0};
  label_price->SetWidth(hasOldPrice ? 140 : 260);
  label_price->SetText(promo.ProductData->price_string());
}

void SpecialPromoView::SetProfitTag(float profit) {
  // Written as a negation so that a profit that is not a number also leaves the tag hidden.
  if (!(profit > 1)) return;
  label_profit_tag->SetText(PromoWords::Discount(profit));
  sprite_profit_tag->SetActive(true);
}

void UIShopSpecialPromo::Set(const std::optional<SaleSpecialInfo>& data) {
  panel_data = data;
  Clear();
  if (!data) return Log::Write("data is null, no special promo");
  const PromoSpecialSettings* presenter = PresenterOf(*data);
  // An unknown type leaves the block in its cleared state, with the timer's label not updated.
  if (!presenter) return;
  label_timer->Show(static_cast<double>(data->end));
  presenter->Set(*this, *data);
}

void UIShopSpecialPromo::Clear() {
  ClearGoods();
  background->object().position = {0, -180};
  background->SetWidth(586);
  headerLabel->SetText(Loc::Get("Не упусти свой шанс!"));
  subheaderLabel->SetActive(false);
  timer->position.y = -71.7f;
  bonusLabel->object().Parent()->SetActive(false);
  infoButton->SetActive(true);
  for (const auto& card : new_cards) card->SetActive(false);
}

void UIShopSpecialPromo::OnInfo() {
  PlayClick();
  // The window is filled before it is shown, so it doesn't open with the previous offer's goods.
  PanelOf<UIShopSpecialPromoInfo>()->Set(panel_data);
  ShowPanel<UIShopSpecialPromoInfo>();
}

void UIShopSpecialPromoInfo::Set(const std::optional<SaleSpecialInfo>& data) {
  panel_data = data;
  ClearGoods();
  // The presenter only collects lines here through the Add methods; UpdateFrameSize turns them
  // into rows afterwards. Without this clearing, a second Set would append to the lines of the
  // first.
  bonusLines.clear();
  button_buy->object().position.y = -110;
  line->position.y = -113;
  const PromoSpecialSettings* presenter = data ? PresenterOf(*data) : nullptr;
  // Without an offer or a presenter the window still gets a general title, and its frame is sized
  // for no lines.
  title->SetText(Loc::Get(presenter ? Format("shop_specpromo_name_{0}", data->typeId) : "Специальное предложение"));
  if (presenter) presenter->SetAsInfo(*this, *data);
  UpdateFrameSize();
}

void UIShopSpecialPromoInfo::UpdateFrameSize() {
  PromoBonusLine::Show(rows, bonusLines);
  // Three rows give 3 * 65 + 472 = 667, and the frame is then placed at half of that, 333.5. The
  // rows have to be shown first, since their count sets the height.
  frame->SetHeight(rows.Count() * PromoBonusLine::kHeight + 472);
  frame->object().position.y = frame->Height() / 2.f;
}

void UIShopSpecialPromoInfo::OnClose() {
  PlayClose();
  SetActive(false);
}

void UIShopSpecialPromoInfo::AddSilverBonus(int silver) {
  bonusLines.push_back({"icons/silver", PromoWords::Silver(silver)});
}

void UIShopSpecialPromoInfo::AddKeysBonus(int keys) { bonusLines.push_back({"icons/key", PromoWords::Keys(keys)}); }
void UIShopSpecialPromoInfo::AddGoldBonus(int gold) { AddGoldBonus(PromoWords::Gold(gold)); }
void UIShopSpecialPromoInfo::AddGoldBonus(const std::string& text) { bonusLines.push_back({"icons/gold", text}); }

void UIShopSpecialPromoInfo::AddNCardExpBonus(int count, int exp) {
  // The arguments follow the order of the phrase: the experience first, then the number of cards.
  bonusLines.push_back({"icons/cards", Format(Loc::Get("По N опыта N картам"), PromoWords::Grouped(exp), count)});
}

void UIShopSpecialPromoInfo::Add3CardExpBonus(int exp, bool no_luck) {
  const char* term = no_luck ? "Три карты получат по опыта" : "Три случайные карты получат по опыта";
  bonusLines.push_back({"icons/cards", PromoWords::WithCount(term, exp)});
}

void UIShopSpecialPromoInfo::Add3CardsPairsBonus(int exp) {
  bonusLines.push_back({"icons/card", PromoWords::WithCount("shop_specpromo_info_bonus_cardspairs", exp)});
}

void UIShopSpecialPromoInfo::Add3CardsReplaceBonus(int exp) {
  bonusLines.push_back({"icons/card", PromoWords::WithCount("shop_specpromo_info_bonus_replace", exp)});
}

void UIShopSpecialPromoInfo::Add3Cards2From4Bonus(int exp) {
  bonusLines.push_back({"icons/card", PromoWords::WithCount("shop_specpromo_info_bonus_2from4", exp)});
}

void UIShopSpecialPromoInfo::AddItemsBonus(const std::map<int, int>& itemsPerChapter) {
  // Russian nouns take different endings after 1, 2 and 5, so the count picks one of three forms.
  const std::string forms[] = {Loc::Get("promo_bonus_items_1"), Loc::Get("promo_bonus_items_2"),
                               Loc::Get("promo_bonus_items_5")};
  std::string text;
  // All qualities share one line. The map runs in rising order of its key, so {1: 2, 3: 1} names
  // two items of quality 1, a comma, then one of quality 3.
  for (auto [quality, count] : itemsPerChapter) {
    if (!text.empty()) text += ", ";
    text += PromoWords::ItemsOfChapters(StringTools::GetNumericVerb(count, forms), count, quality);
  }
  bonusLines.push_back({"glyphs/bag", text});
}
