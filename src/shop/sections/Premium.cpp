/*
 * Shows the two kinds of premium as items in the shop and as a window with a button for each
 * duration, and sells them. UIShopPremium::Set deals the list out to the items and redraws the
 * window if it is shown; an item's OnInfo hands its own data to the window. Both ways of buying
 * end in UIShopPremiumInfo::Buy, which queues the request. The player's running premium, read from
 * PanelData::current, decides the timers, the wording and the hints.
 */
#include "shop/sections/Premium.h"

#include <algorithm>

#include "base/Format.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Counts.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/hints/Bubble.h"

using namespace ShopTools;

namespace {

constexpr int kBravery = 1, kHeroism = 2, kHoursOfADay = 24;

using CountForms = std::array<const char*, 3>;
// Each set holds the forms for one, a few and many, in the order in which InForm passes them on.
// The phrases are keys for Loc::Get, digits included, so rewording one here would miss its
// translation.
constexpr CountForms kForHours{"на 1 час", "на 2 часа", "на 5 часов"}, kForDays{"на 1 день", "на 2 дня", "на 5 дней"},
    kMoreHours{"плюс 1 час", "плюс 2 часа", "плюс 5 часов"}, kMoreDays{"плюс 1 день", "плюс 2 дня", "плюс 5 дней"},
    kBonusDays{"1 день бонус", "2 дня бонус", "5 дней бонус"};

std::string InForm(int count, const CountForms& forms) {
  return Format(StringTools::GetProperNumeralString(count, Loc::Get(forms[0]), Loc::Get(forms[1]), Loc::Get(forms[2])),
                count);
}

// With false the obstacle is a running Heroism. With true the player's own premium has reached its
// longest time, and its name goes into the text.
std::string WhyNoMorePremium(bool isAtMost) {
  if (!isAtMost) return Loc::Get("У вас активен Героизм");
  return Format(Loc::Get("Вы купили на максимальную длительность"),
                Loc::Get(PanelData::current.premium_id == kBravery ? "Храбрость" : "Героизм"));
}

}  // namespace

void UIShopPremium::Set(const std::vector<PremiumInfo>& data_list) {
  // An empty list leaves both items as they were.
  if (data_list.empty()) return;
  normal_premium->Set(data_list[0]);
  // Without a second entry the item gets a PremiumInfo without prices, and its Set hides it.
  extended_premium->Set(data_list.size() > 1 ? data_list[1] : PremiumInfo());
  // The window reads from UIShop_v02::panel_data and not from data_list, so the new answer must be
  // in place there before this call.
  if (auto info = ShownPanelOf<UIShopPremiumInfo>()) info->ResetScreen(*UIShop_v02::panel_data);
}

void UIShopPremium_Item::Set(const PremiumInfo& data) {
  my_data = data;
  SetActive(!data.price_list.empty());
  // Leaves before front(), which needs at least one price.
  if (data.price_list.empty()) return;
  const PremiumInfo::Prices& day = data.price_list.front();
  price->GenerateLabelObjects(day.price != 0 ? PriceText("GOLD", 32, day.price) : Centered(Loc::Get("Бесплатно")));
  bonus_label->SetText(Format(Loc::Get("shop.premium.bonus"), data.exp_bonus));
  const PanelData& player = PanelData::current;
  // A kind that the player does not have gets a negative time, which ShowPremiumActivity takes as
  // not running.
  cooldown.SetCooldown(data.premiumId == player.premium_id ? player.premium_end : -100);
  // Clears what the watcher saw under the former data before it is asked again in the next line.
  end.Forget();
  ShowPremiumActivity();
  DisableItem(day.hide);
}

void UIShopPremium_Item::ShowPremiumActivity() {
  int left = cooldown.cooldown();
  // Runs in each frame through OnFrame. The watcher's answer, not the time itself, decides which
  // labels are shown.
  bool isRunning = end.Watch(left >= 0);
  bool isForTournament = UIShop_v02::ScreenFromOptionsValue == UIShop_v02::ScreenFromOptions::Tournament;
  timer->SetActive(isRunning);
  timer->position = {0, isForTournament ? 50.f : 80.f};
  // The bonus gives way to the timer while the premium runs, and to the health label when the shop
  // was opened for a tournament.
  bonus_label->SetActive(!isRunning && !isForTournament);
  health_label->SetActive(isForTournament);
  if (isRunning) activity_label->SetText(StringTools::SecondsToCooldownTwoShortWord(left));
}

// The flag is kept along with the grey look, because OnBuy still answers a tap on a grey button,
// with the reason.
void UIShopPremium_Item::DisableItem(bool on) { SetGrey(*button_sprite, is_disabled = on); }

void UIShopPremium_Item::OnBuy() {
  if (my_data.price_list.empty()) return;
  if (is_disabled) {
    bool isOwn = my_data.premiumId == PanelData::current.premium_id;
    return Bubble::Set(*button_sprite, WhyNoMorePremium(isOwn), 5, Bubble::Up_HorizontalAuto,
                       {0, isOwn ? 10.f : -10.f});
  }
  // The item sells the first price entry, and as a day, whatever hours that entry holds.
  int gold = my_data.price_list.front().price;
  if (PanelData::current.gold < gold) return UINeedResources::INeedGold();
  // Buy does not look at the gold, hence the check above. It animates the window only if that is
  // open, so the item plays its own animation.
  PanelOf<UIShopPremiumInfo>()->Buy(my_data.premiumId, kHoursOfADay, gold);
  BuyAnimationProcess();
}

Routine UIShopPremium_Item::BuyAnimationProcess() { co_await Pop(icon_tween_scale, firework, 50, 3); }

void UIShopPremium_Item::OnInfo() {
  if (StateMachine::HasMovedOn()) return;  // the shop's answer opens it, too
  PlayClick();
  PanelOf<UIShopPremiumInfo>()->Set(my_data);
  ShowPanel<UIShopPremiumInfo>();
}

void UIShopPremiumInfo::Set(const PremiumInfo& data) {
  my_data = data;
  normal_icon->SetActive(data.premiumId == kBravery);
  extended_icon->SetActive(data.premiumId == kHeroism);
  benefit->SetActive(false);
  freeBuyButtonGlow->SetActive(false);
  ShowTimer(data.premiumId == PanelData::current.premium_id);
  // The discount button is grey at all times; a tap on it gives the hint of OnDiscount.
  DisableBtn(-1, true);
  ResetTweenAnimations();

  auto describe = [](Label& label, const char* term, int percent) {
    label.SetText(Format(Loc::Get(term), Emphasis::Gain(Format("+{0}%", percent))));
  };
  describe(*exp_description, "0 опыта герою в Приключениях", data.exp_bonus);
  describe(*silver_description, "0 серебра на Арене", data.silver_bonus);
  describe(*item_description, "0 к выпадению вещей в набеге", data.items_bonus);

  // Heroism keeps as many offers as there are buttons, another kind just the first: five prices
  // and three buttons leave three. The stored list itself is cut, so OnBuyInternal and
  // CanAffordAny deal with the visible offers alone.
  my_data.price_list.resize(std::min(data.price_list.size(), data.premiumId == kHeroism ? buttons.size() : 1));
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->SetActive(i < my_data.price_list.size());
    // Hidden on every button first; DrawPriceWithBonus brings back those it needs.
    button_bonus_labels[i]->SetActive(false);
    if (i < my_data.price_list.size()) DisableBtn(static_cast<int>(i), my_data.price_list[i].hide);
  }
  // Both drawings below read the first price.
  if (my_data.price_list.empty()) return;
  if (data.premiumId == kBravery) ShowBravery();
  if (data.premiumId == kHeroism) ShowHeroism();
}

void UIShopPremiumInfo::ShowBravery() {
  const PremiumInfo::Prices& day = my_data.price_list.front();
  premium_name->SetTerm("Храбрость");
  bottom_label->SetTerm("Максимальная длительность 24 часа");
  // A single wide button in the middle. Heroism passes a narrower width and a place further left,
  // as more buttons may follow.
  ShowFirstPrice(Centered(Format(Loc::Get("Купить за 0"), Coin("GOLD", 24) + Grouped(day.price))), 220, 0);
  button_desc_labels[0]->SetText(InForm(day.hours, kForHours));
  const char* about = day.price != 0 ? "premiuminfo.brave.description" : "premiuminfo.brave.description_done";
  discount_info_obj->SetActive(true);
  discount_info_label->GenerateLabelObjects("[left]" + Loc::Get(about) + "[/left]");
  promo_info_label->SetActive(false);
}

void UIShopPremiumInfo::ShowHeroism() {
  const auto& prices = my_data.price_list;
  // Buying more of the running premium reads "plus 2 days" instead of "for 2 days".
  bool isExtending = PanelData::current.premium_id == kHeroism;
  premium_name->SetTerm("Героизм");
  bottom_label->SetTerm("Максимальная длительность 60 дней");
  ShowFirstPrice(PriceText("GOLD", 24, prices[0].price), 160, -160);
  // The first offer is labelled in hours, the later ones in whole days: 120 hours become 120 / 24
  // = 5 days, and a remainder would be dropped.
  button_desc_labels[0]->SetText(InForm(prices[0].hours, isExtending ? kMoreHours : kForHours));
  for (std::size_t i = 1; i < prices.size(); ++i) {
    button_price_labels[i]->GenerateLabelObjects(PriceText("GOLD", 24, prices[i].price));
    button_desc_labels[i]->SetText(InForm(prices[i].hours / kHoursOfADay, isExtending ? kMoreDays : kForDays));
  }
  discount_info_obj->SetActive(false);
  promo_info_label->SetActive(true);
  // The second offer decides for the whole window whether bonuses are drawn.
  if (prices.size() > 1 && prices[1].bonusHours > 0) DrawPriceWithBonus();
  else DrawPricesNormal();
}

// A price below 1 counts as free, and paidText is then ignored.
void UIShopPremiumInfo::ShowFirstPrice(const std::string& paidText, int width, float x) {
  bool isFree = my_data.price_list.front().price < 1;
  buttons[0]->SetWidth(width);
  buttons[0]->object().position = {x, 0};
  button_price_labels[0]->object().position.y = isFree ? 11 : 15;
  button_price_labels[0]->GenerateLabelObjects(isFree ? Centered(Loc::Get("Бесплатно")) : paidText);
}

void UIShopPremiumInfo::DrawPricesNormal() {
  // A price_discount below 1 on the first offer selects the text that the tasks are done and the
  // price is lowered.
  const char* discount = my_data.price_list.front().price_discount < 1
                             ? "Выполнено 6 ежедневных заданий, цена снижена"
                             : "Выполни 6 ежедневных заданий и цена будет снижена";
  discount_info_label->GenerateLabelObjects("[left]" + Loc::Get(discount) + "[img=20]#SPACE#[/img][/left]");
  promo_info_label->SetText(Loc::Get("premiuminfo.heroism.description"));
}

void UIShopPremiumInfo::DrawPriceWithBonus() {
  // The badge yields to the timer, so ShowTimer has to run earlier, as it does in Set.
  benefit->SetActive(!timer->IsActive());
  benefitLabel->SetText(Format(Loc::Get("X0 выгода"), 2));
  // Starts at 1, as the first offer gets no bonus label. A bonus of 48 hours reads as 2 days.
  for (std::size_t i = 1; i < my_data.price_list.size(); ++i) {
    button_bonus_labels[i]->SetText(
        Emphasis::Gain("+" + InForm(my_data.price_list[i].bonusHours / kHoursOfADay, kBonusDays)));
    button_bonus_labels[i]->SetActive(true);
  }
  promo_info_label->SetText(Emphasis::Gain(Loc::Get("tutorial_promo_bonus_info")));
}

// Changes only the look; the refusal comes from the offer's hide flag in OnBuyInternal. A number
// past the last button makes at() throw.
void UIShopPremiumInfo::DisableBtn(int btn_num, bool on) {
  SetGrey(btn_num < 0 ? *discount_button : *buttons.at(btn_num), on);
}

void UIShopPremiumInfo::ShowTimer(bool on) {
  timer->SetActive(on);
  timer_label->SetText(StringTools::SecondsToCooldownTwoShortWord(PanelData::current.premium_end));
}

void UIShopPremiumInfo::ResetTweenAnimations() {
  // The same depth to which BuyAnimationProcess lets the icon settle, so the window starts with
  // the icon at rest.
  SetIconDepth(*icon_tween_scale, 4);
  icon_tween_scale->ToStart();
}

void UIShopPremiumInfo::ResetScreen(const ShopData& data) {
  // Ids count from 1 and the list from 0, so id 2 reads element 1. Without premiums, or with an id
  // outside the list, the window stays as it is.
  if (data.premiums && my_data.premiumId >= 1 && my_data.premiumId <= std::ssize(*data.premiums))
    Set((*data.premiums)[my_data.premiumId - 1]);
}

bool UIShopPremiumInfo::CanAffordAny() const {
  return std::ranges::any_of(my_data.price_list, [](const PremiumInfo::Prices& offer) {
    // A free offer counts as affordable even without gold, a hidden one never does.
    return !offer.hide && offer.price <= PanelData::current.gold;
  });
}

void UIShopPremiumInfo::OnBuyInternal(int index) {
  // Guards the buttons that have no offer, and a window that was not filled yet.
  if (index >= std::ssize(my_data.price_list)) return;
  const PremiumInfo::Prices& offer = my_data.price_list[index];
  if (offer.hide) {
    // Only Heroism keeps more than one offer, so a hidden later one can only have met the limit.
    // For the first, it depends on whether this kind is the one running.
    bool isAtMost = index != 0 || my_data.premiumId == PanelData::current.premium_id;
    return Bubble::Set(*button_desc_labels[index], WhyNoMorePremium(isAtMost), 5, Bubble::Up_HorizontalAuto, {0, 40});
  }
  if (PanelData::current.gold < offer.price) return UINeedResources::INeedGold();
  Buy(my_data.premiumId, offer.hours, offer.price);
}

void UIShopPremiumInfo::Buy(int id, int hours, int gold) {
  QueuePurchase("SHOP_BUY_PREMIUM", [=] { RequestOf<ShopMainRequest>()->SendBuyPremium(id, hours, gold); });
  // The item in the shop buys through here too, while this window may be closed.
  if (IsActive()) BuyAnimationProcess();
}

Routine UIShopPremiumInfo::BuyAnimationProcess() { co_await Pop(icon_tween_scale, firework, 60, 4); }

void UIShopPremiumInfo::OnDiscount() {
  Bubble::Set(*discount_button, Loc::Get("Выполните 6 Ежедневных Заданий чтобы купить Храбрость за 1 золото"), 5,
              Bubble::UpRight, {0, -20});
}

void UIShopPremiumInfo::OnInfo() {
  Taps::Help("information_shopPremium", "СПРАВКА_МАГАЗИН_УСИЛЕНИЯ", HelpData::shopPremiumInfoServer);
}

void UIShopPremiumInfo::OnClose() {
  PlayClose();
  SetActive(false);
}
