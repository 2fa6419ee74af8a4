/*
 * Builds the rich text of prices, sets the look of shared buttons, and brings the sections'
 * purchases into the request queue. OnBuyCheck settles how a silver price is paid and then goes
 * through QueuePurchase, as direct purchases for gold do.
 */
#include "shop/sections/ShopTools.h"

#include "base/Format.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

std::string ShopTools::Grouped(std::int64_t number) { return FormatStringTool::ToStringWithSpaces(number); }

std::string ShopTools::Centered(const std::string& richText) { return "[center]" + richText + "[/center]"; }

std::string ShopTools::Reduced(std::int64_t before, std::int64_t now) {
  if (before == 0) return Grouped(now);
  return Format("[d3e6c8][s]{0}[/s][-][img=8]#SPACE#[/img][ffe39a]{1}[-]", Grouped(before), Grouped(now));
}

std::string ShopTools::Coin(const char* tag, int size, int gap) {
  return Format("[img={0}]#{1}#[/img][img={2}]#SPACE#[/img]", size, tag, gap);
}

std::string ShopTools::PriceText(const char* tag, int size, std::int64_t price) {
  return Centered(Coin(tag, size) + Grouped(price));
}

void ShopTools::ShowGift(Label& label, int gift) {
  label.SetActive(gift > 0);
  if (gift > 0) label.SetText(Format(Loc::Get("плюс 0 в подарок"), "+" + Grouped(gift)));
}

void ShopTools::ShowAsReduced(Sprite& button, bool isReduced) {
  button.SetArt(isReduced ? "frames/button-sale" : "frames/button-green");
}

void ShopTools::SetGrey(Widget& widget, bool isGrey) { MaterialsCollection::SetGrayScale({widget}, isGrey); }

void ShopTools::QueuePurchase(const std::string& filter, std::function<void()> send) {
  AudioManager::Play(AudioList::ShopBuy);
  // Without shop data the day counts as 0.
  auto day = [] { return UIShop_v02::panel_data ? UIShop_v02::panel_data->dayEnd : 0; };
  // The day is noted at the tap and read again in the queue's turn. If the two differ, the
  // purchase is dropped without a message.
  Queue(filter, [send = std::move(send), day, seen = day()] {
    if (day() == seen) send();
  });
}

void ShopTools::OnBuyCheck(int silver, int goldInstead, const std::string& filter, std::function<void(bool)> send,
                           std::function<void()> onBought) {
  auto buy = [=](bool agreesToGold) {
    // The silver is compared again in the queue's turn. With a price of 500, a player who had 300
    // and agreed to gold, but has 600 by then, pays in silver alone.
    QueuePurchase(filter, [=] { send(agreesToGold && PanelData::current.silver < silver); });
    // Runs once the purchase is queued, and learns nothing of its outcome.
    if (onBought) onBought();
  };
  ResourceCostCheck::Perform(buy, 0, silver, goldInstead);
}

void ShopTools::OpenSale() {
  PlayClick();
  PanelOf<UISale>()->Set();
  StateMachine::SetState(GameState::Sale);
}

void ShopTools::SetIconDepth(TweenScale& icon, int depth) {
  for (const Ref<Widget>& widget : icon.object().GetAllBelow<Widget>()) widget->depth = depth;
}

// Both Refs are taken by value, so the coroutine holds its own copies across the waits.
Task<> ShopTools::Pop(Ref<TweenScale> icon, Ref<ParticleEffect> sparks, int over, int depth) {
  SetIconDepth(*icon, over);
  icon->PlayForward();
  sparks->Play();
  co_await Seconds(0.3);
  icon->PlayReverse();
  co_await Seconds(0.2);
  // The depth returns only after the icon had time to shrink, or it would slip under its
  // neighbours while still large.
  SetIconDepth(*icon, depth);
}

void ShopWindow::ShowShopsClose(bool isShown) {
  // Does nothing when the shop's panel is not built.
  if (auto shop = BuiltPanelOf<UIShop_v02>()) shop->close_button_panel->SetActive(isShown);
}
