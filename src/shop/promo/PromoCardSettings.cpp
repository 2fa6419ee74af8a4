/*
 * Runs the drawing steps of one kind of offer on a card: picture first, then content, then the
 * ribbon and buttons. Set chooses between the open and the taken look, and SetAsInfo draws the
 * detailed card. The static functions are building blocks for the `sell` step, and SellInStore
 * combines them as the default.
 */
#include "shop/promo/PromoCardSettings.h"

#include "base/Format.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/promo/PromoModels.h"
#include "shop/promo/PromoPurchase.h"
#include "shop/promo/UIShopPromo.h"
#include "shop/promo/UIShopPromoInfo.h"
#include "shop/promo/UIShopPromo_Card.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void PromoCardSettings::Set(Card& screen, const SaleToken& token) const {
  if (token.is_complete) SetAsDisabled(screen, token);
  else SetAsEnabled(screen, token);
}

// Neither `content` nor `sell` runs here, so this path sets up no price or purchase.
void PromoCardSettings::SetAsDisabled(Card& screen, const SaleToken& token) const {
  (takenArt ? takenArt : art)(screen, token);
  screen.SetExpired(token.end);
}

void PromoCardSettings::SetAsEnabled(Card& screen, const SaleToken& token) const {
  art(screen, token);
  if (content) content(screen, token);
  sell(screen, token);
}

void PromoCardSettings::SetAsInfo(Card& screen, const SaleToken& token) const {
  // Leaves the card untouched for a kind without a list of bonuses.
  if (!bonuses) return;
  art(screen, token);
  if (content) content(screen, token);
  if (detailedRibbon == Ribbon::AsInTheList) SetRibbon(screen, token.redLabel);
  if (detailedRibbon == Ribbon::Profit) SetProfitHeader(screen, token.profit);
  sell(screen, token);
  if (hasDetailedInfo) SetInfoButton(screen);
}

void PromoCardSettings::SellInStore(Card& screen, const SaleToken& token) {
  SetPriceButton(screen, token);
  // On the detailed card the ribbon and the info button are up to SetAsInfo.
  if (screen.is_detailed) return;
  // Must come before SetInfoButton, which copies the ribbon's text.
  SetProfitHeader(screen, token.profit);
  SetInfoButton(screen);
}

void PromoCardSettings::SetRibbon(Card& screen, const std::string& text) {
  screen.sprite_red_title->SetActive(!text.empty());
  screen.label_red_title->SetText(text);
}

void PromoCardSettings::SetProfitHeader(Card& screen, float profit) {
  // The shared index grows with every header, also one that shows a number. With profits 2.5 and
  // then 1, the second card gets "Выгодно", because the first has already used index 0.
  bool isFirst = UIShopPromo::promoTitleIndex++ == 0;
  SetRibbon(screen, profit > 1 ? Format(Loc::Get("X0 выгода"), FormatStringTool::ToStringWithFraction(profit))
                               : Loc::Get(isFirst ? "Хит продаж" : "Выгодно"));
}

void PromoCardSettings::SetButtonText(Card& screen, const std::string& text, float y) {
  screen.label_button_line_down->object().position = {0, y};
  screen.label_button_line_down->SetText(text);
  screen.label_button_line_down->SetActive(true);
}

void PromoCardSettings::SetPriceButton(Card& screen, const SaleToken& token) {
  RegularPromo promo(token);
  // Without product data the button keeps its text, but the tap is wired all the same.
  if (promo.ProductData) SetButtonText(screen, promo.ProductData->price_string(), -5);
  BuyOnTap(*screen.button, *screen.anim_price_wait, promo);
}

void PromoCardSettings::SetInfoButton(Card& screen, Info custom_action) {
  screen.panel_data.redLabel = screen.label_red_title->Text();
  // The data is copied into the handler, so later changes to the card don't reach it.
  screen.info_button->onTap.Add([custom_action, data = screen.panel_data] { custom_action(data); });
}

void PromoCardSettings::SetInfoDefault(const SaleToken& data) {
  PlayClick();
  if (data.is_complete)
    return Bubble::Set(nullptr, Loc::Get("daily_sale_complete_error"), 5, Bubble::Up_HorizontalAuto, {0, -90});
  PanelOf<UIShopPromoInfo>()->Set(data);
  ShowPanel<UIShopPromoInfo>();
}
