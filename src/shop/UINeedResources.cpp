/*
 * Tells the player what is missing and offers a way to get it. The INeed methods describe their
 * case as an Offer and pass it to Show, directly or through ShowLack, with a text and an action
 * for the button. One window serves them all: Show closes it, fills it anew and keeps the action
 * for OnAccept. ResourceCostCheck buys at once if the player has enough; for missing silver or
 * keys it first stores the purchase in OnYes, which INeedSilver and INeedKeys copy, so OnYes must
 * be set before they are called.
 */
#include "shop/UINeedResources.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "base/SafeMath.h"
#include "base/Utf8.h"
#include "clan/economy/UIClanBank.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/PricesOfToday.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/ShopTools.h"
#include "shop/store/BuyEnergyRequest.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"

// The INeed methods fill it by position, so fields can't be reordered without changing those
// calls. The title and text are bare pointers, given string literals there.
struct UINeedResources::Offer {
  const char *title, *text;  // terms
  std::string picture;
  bool showsHeader = false;  // above the shadow, with what the player has
  int buttonHeight = 76;
  bool hasPacks = false;  // the shop sells what is missing in packs
};

namespace {

using ShopTools::Centered;

constexpr int kHeaderDepth = 201;

/// "Add (coin) 12", on two lines when there is too little room for one.
std::string GoldPrice(int price, bool isOneLine = true) {
  std::string pay = Loc::Get("Доплатить_"), gold = ShopTools::Coin("GOLD", 30) + ShopTools::Grouped(price);
  return isOneLine ? Centered(pay + " " + gold) : Centered(pay) + "[br]" + Centered(gold);
}

bool IsShown(const char* panel) {
  Ref<PanelPool> panels = StateMachine::PanelPool();
  return panels && panels->IsShown(panel);
}

void OpenGoldInShop() {
  UINeedResources::CloseAll();
  PlayClose();
  for (const char* panel : {"UIShopPremiumInfo", "UIShopChestInfo", "UIShopCardInfo"})
    if (IsShown(panel)) StateMachine::PanelPool()->GetByName(panel)->SetActive(false);
  UIShop_v02::ScrollToGold();
}

void OpenTreasury() {
  UINeedResources::CloseAll();
  UIClanBank::Open();
}

void PayRest(int price, const std::function<void()>& buy) {
  // Closes first, because what follows may open another offer in the same window.
  UINeedResources::CloseAll();
  // A price of 0 belongs to the silver offer that can't be paid in gold; its button does nothing
  // but close.
  if (price == 0) return;
  // Compares with the gold the player has at the click, which may differ from when the offer
  // opened.
  if (PanelData::current.gold < price) UINeedResources::INeedGold();
  else if (buy) buy();
}

void BuyEnergy(int shownPrice) {
  if (PricesOfToday::AreChanging()) return;
  // A rise from 10 to 15 buys nothing and opens the offer again with 15. A fall from 15 to 10 goes
  // through.
  if (PanelData::current.energy_price > shownPrice) {  // its sale is over
    BlockScreenTimed::LetNewPricesBeSeen();
    return UINeedResources::INeedEnergy();
  }
  if (PanelData::current.gold < PanelData::current.energy_price) return UINeedResources::INeedGold();
  Queue("energy_from_boss", &BuyEnergyRequest::Send, BuyEnergyRequest::kBeforeBoss);
}

void OpenShopForEnergy() {
  AudioManager::Play(AudioList::ActionClick);
  // The offer stays open until the answer is there, since the action closes it. The action also
  // sets the state, because Send doesn't open the shop when it is given one.
  Queue("shop_main", [] {
    RequestOf<ShopMainRequest>()->Send([] {
      StateMachine::SetState(GameState::Shop);
      UIShop_v02::ScrollToGold();
      UINeedResources::CloseAll();
    });
  });
}

}  // namespace

// What each offer says, and what its button does.

void UINeedResources::INeedGold() {
  Show({"Не хватает золота", "Пополните запас золота в Магазине", "ResourcesArt/gold"}, Centered(Loc::Get("Купить")),
       OpenGoldInShop);
  EventList::NotEnoughGold.Raise();
}

void UINeedResources::INeedGoldClan() {
  Show({"В казне не хватает золота", "Пополните казну клана, чтобы продолжить", "ResourcesArt/gold"},
       Centered(Loc::Get("Пополнить казну")), OpenTreasury);
}

void UINeedResources::INeedSilver(int price_gold) {
  // 0 means that no price in gold is known: the text then names another source of silver and the
  // button closes.
  bool canPay = price_gold != 0;
  // The button takes its own copy of OnYes, so setting OnYes for a later offer doesn't change this
  // one.
  Show({"Не хватает серебра", canPay ? "Остаток можно доплатить золотом" : "Серебро добывается на Арене",
        "ResourcesArt/silver", true},
       canPay ? GoldPrice(price_gold) : Centered(Loc::Get("Закрыть")),
       [price_gold, buy = OnYes] { PayRest(price_gold, buy); });
}

void UINeedResources::INeedSilverClan() {
  Show({"В казне не хватает серебра", "Пополните казну клана, чтобы продолжить", "ResourcesArt/silver", true},
       Centered(Loc::Get("Пополнить казну")), OpenTreasury);
}

void UINeedResources::INeedKeys(int priceGold) {
  constexpr int kRoom = 14;
  // One line holds at most 13 characters. A word of nine letters with a price of 125 makes 12 and
  // a button 58 high; with 12500000 it makes 17, so the price moves to a second line and the
  // button grows to 80.
  bool isOneLine = utf8text::Length(Loc::Get("Доплатить_") + std::to_string(priceGold)) < kRoom;
  Show({"Не хватает ключей", "Остаток можно доплатить золотом", "ResourcesArt/keys", true, isOneLine ? 58 : 80,
        !TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::ShopResources)},
       GoldPrice(priceGold, isOneLine), [priceGold, buy = OnYes] { PayRest(priceGold, buy); });
}

void UINeedResources::INeedEnergy() {
  const PanelData& player = PanelData::current;
  // {0} isn't used: the empty first argument fills it, so {1} is the word for buying, {2} the full
  // stock of energy and {3} its price.
  std::string price = "[center]{1} [img=24]#ENERGY#[/img][img=4]#SPACE#[/img]{2} " + Loc::Get("за 0") +
                      "[img=24]#GOLD#[/img][img=4]#SPACE#[/img]{3}[/center]";
  Show({"Не хватает энергии", "Восстановите силы и возвращайтесь в бой", "icons/energy", true},
       Format(price, "", Loc::Get("Купить"), player.energy_max, player.energy_price),
       [price = player.energy_price] { BuyEnergy(price); });
}

void UINeedResources::INeedEnergyMax() {
  Show({"Мал запас энергии", "На этот бой не хватит и полного запаса. Увеличьте его в Магазине", "icons/energy", true},
       Centered(Loc::Get("Купить")), OpenShopForEnergy);
}

void UINeedResources::INeedCardExpirience(std::function<void()> action) {
  ShowLack({"Не хватает опыта", "Опыт картам дают сундуки и Тренировка в Магазине", "ResourcesArt/exp"}, action);
}

void UINeedResources::INeedCardParticles(int cardId, std::function<void()> action) {
  ShowLack({"Не хватает частиц", "Соберите больше частиц этой карты", ArtCollection::GetCardAvatar(cardId)}, action);
}

void UINeedResources::INeedItems(std::function<void()> action) {
  ShowLack({"Не хватает предметов", "Предметы добываются в сундуках и набегах", "ItemArt/item1"}, action);
}

void UINeedResources::INeedGems(int gemType, int gemSize, std::function<void()> action) {
  ShowLack({"Не хватает самоцветов", "Самоцветы бывают в шкатулках и продаются в Магазине",
            ArtCollection::GetGemArt(gemType, gemSize)},
           action);
}

void UINeedResources::ShowLack(const Offer& offer, std::function<void()> get) {
  // Without an action the button just closes. CloseAll runs before `get`, or it would close an
  // offer that `get` has opened.
  Show(offer, Centered(Loc::Label(get ? "Получить" : "Закрыть")), [get] {
    if (!get) PlayClick();
    CloseAll();
    if (get) get();
  });
}

void UINeedResources::Show(const Offer& offer, const std::string& button, std::function<void()> onAccept) {
  AudioManager::Play(AudioList::LoginError);
  CloseAll();
  Ref<UINeedResources> window = PanelOf<UINeedResources>();
  if (!window) return;
  // The window is reused, so everything that differs between offers is set again, down to leaving
  // the header; what is skipped would remain from the offer before.
  window->title->SetTerm(offer.title);
  window->text->SetTerm(offer.text);
  window->picture->SetArt(offer.picture);
  window->SetButtonHeight(offer.buttonHeight);
  window->packs->SetActive(offer.hasPacks);
  window->onAccept = std::move(onAccept);
  window->Open();
  if (offer.showsHeader) CommonPanelHeader::ServeOver(*window->mainPanel, kHeaderDepth);
  else CommonPanelHeader::LeaveWindow(*window->mainPanel);
  window->acceptText->GenerateLabelObjects(button);
}

/// However low it looks, a finger can hit it.
void UINeedResources::SetButtonHeight(int height) {
  constexpr int kLowestForFingers = 64;
  accept->SetHeight(height);
  Collider& touched = accept->object().GetOrAdd<Collider>();
  touched.followsWidget = false;
  // A button 58 high is touched as if it were 64, while 76 and 80 stay as they are.
  touched.size = {static_cast<float>(accept->Width()), static_cast<float>(std::max(height, kLowestForFingers))};
}

void UINeedResources::CloseAll() {
  if (auto window = BuiltPanelOf<UINeedResources>()) window->Deactivate();
}

void UINeedResources::OnClose() {
  PlayClose();
  Deactivate();
}

void UINeedResources::OnAccept() {
  // Runs a copy: the action may open another offer, and Show would then replace onAccept while it
  // is still running.
  if (auto accepted = onAccept) accepted();
}

void UINeedResources::OnKeyPacks() {
  PlayClick();
  CloseAll();
  UIShop_v02::ScrollToKeys();
}

void ResourceCostCheck::Perform(std::function<void(bool)> OnBuy, int gold_price, int silver_price,
                                std::optional<int> goldInstead) {
  const PanelData& player = PanelData::current;
  // OnBuy learns whether the rest is paid in gold: false here, where silver and gold both suffice,
  // and true from the offer's button.
  if (player.silver >= silver_price && player.gold >= gold_price) return OnBuy(false);
  // Just gold is missing, so there is nothing to pay instead and OnBuy is dropped.
  if (player.silver >= silver_price) return UINeedResources::INeedGold();

  int rate = CardDataCollection::change_silver_rate;  // 0 until the cards are loaded
  int missing = SafeSub(silver_price, player.silver);
  // Rounded up: at a rate of 100, a lack of 250 silver costs 3 gold. The division needs the
  // double, as whole numbers would cut 2.5 to 2 before the rounding. Without a rate it is 0, which
  // INeedSilver shows as an offer that can't be paid.
  int surcharge = rate > 0 ? static_cast<int>(std::ceil(missing / static_cast<double>(rate))) : 0;
  UINeedResources::OnYes = [OnBuy] { OnBuy(true); };
  // A price given by the caller replaces the one worked out from the rate.
  UINeedResources::INeedSilver(goldInstead.value_or(surcharge));
}

void ResourceCostCheck::PerformForKeys(std::function<void(bool)> OnBuy, int keys) {
  int missing = SafeSub(keys, PanelData::current.keys);
  // Exactly enough keys count as enough, and the purchase goes on without an offer.
  if (missing <= 0) return OnBuy(false);
  UINeedResources::OnYes = [OnBuy] { OnBuy(true); };
  // With 12 keys needed and 9 in hand, the price is three times goldForKey.
  UINeedResources::INeedKeys(SafeMul(missing, UINeedResources::goldForKey));
}
