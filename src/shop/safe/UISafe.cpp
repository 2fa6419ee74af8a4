/*
 * Runs the safe's screen: how full it is, how long it stays on offer, and its purchase. Set copies
 * the menu's data and draws everything once; after that OnFrame counts the time down and retries
 * the price until the store has told it. Buying goes through the store in a release version and
 * through an admin request otherwise. A change on the server ends in BackToMenu, which has the
 * menu load the safe again.
 */
#include "shop/safe/UISafe.h"

#include "base/SafeMath.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/admin/ShopAdminRequest.h"
#include "shop/safe/SafeRequest.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"
#include "shop/store/UIStoreConnecting.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

void UISafe::Set(const UIMainMenuSafe::PanelData& data) {
  panel_data = data;
  admin->SetActive(IsAdminMode());
  GoldSafe->SetActive(data.id == kGoldSafe);
  if (data.id == kGoldSafe) ShowGold();
  // SetSeconds takes whole seconds, so an expiredAt of 90000 is passed as 90.
  if (SetSeconds(data.expiredAt / 1000)) ShowTime();
  buy->SetActive(true);
  UpdatePriceLabel();
}

void UISafe::ShowTime() {
  clock->SetActive(secondsLeft >= 1);
  timer->SetText(StringTools::SecondsToCooldownTwoShortWordLong(secondsLeft));
}

void UISafe::OnFrame() {
  if (CountDown()) {
    ShowTime();
    if (secondsLeft < 1) Close();
  }
  // Polled on each frame until the product and its currency are known; UpdatePriceLabel then
  // clears the flag itself.
  if (need_update_price) UpdatePriceLabel();
}

/// Its time has run out while the player looks at it.
void UISafe::Close() {
  // Stops the polling in OnFrame, which could otherwise switch the button's animation on again
  // after closing.
  need_update_price = false;
  buy->SetActive(false);
  ButtonAnimation->SetActive(false);
  SafeSmallInfo->SetText(Loc::Get("safe_is_closed"));
}

void UISafe::ProgressBarCustomization() {
  const auto& safe = panel_data;
  int room = SafeSub(safe.maximum, safe.minimum);
  bool isPastMinimum = safe.minimum < safe.value;
  ProgressBar1->SetValue(isPastMinimum ? 1 : FillOf(safe.value, safe.minimum));
  // The second bar starts where the first is full. With a minimum of 1000 and a maximum of 5000, a
  // value of 3000 fills the first bar and puts the second at 2000 of 4000; a value of 400 leaves
  // the second empty. When both limits are equal there is no room to divide by, so a value past
  // them counts as full.
  ProgressBar2->SetValue(!isPastMinimum ? 0 : room == 0 ? 1 : FillOf(SafeSub(safe.value, safe.minimum), room));
  minimum->SetText(FormatStringTool::ToStringWithSpaces(safe.minimum));
  maximum->SetText(FormatStringTool::ToStringWithSpaces(safe.maximum));
}

void UISafe::ShowGold() {
  const auto& safe = panel_data;
  ProgressBarCustomization();

  if (safe.value == safe.maximum) {
    bubble->ShowFull();
    SafeSmallInfo->SetText(Loc::Get("safe_gold_full_description"));
  } else {
    bubble->ShowAmount(safe.value);
    SafeSmallInfo->SetText(
        Format(Loc::Get("safe_gold_description"), FormatStringTool::ToStringWithSpaces(safe.maximum)));
  }
}

void UISafe::UpdatePriceLabel() {
  const auto* product = PurchaseDataCollector::GetDataViaTag(panel_data.tag);
  // A product without a currency counts as not yet priced, so dots are shown and the button stays
  // grey.
  need_update_price = !product || product->currency_code.empty();
  price->SetText(need_update_price ? "..." : product->price_string());
  bool canBuy = !need_update_price && panel_data.value >= panel_data.minimum;
  MaterialsCollection::SetGrayScale(buy, !canBuy);
  ButtonAnimation->SetActive(canBuy);
}

void UISafe::OnBuy() {
  // The grey button can still be tapped, so the minimum is checked again and the player is told
  // what is lacking. A value equal to the minimum is enough.
  if (panel_data.value < panel_data.minimum) return OnBuyLock();
  AudioManager::Play(AudioList::ShopBuy);
  const auto* product = PurchaseDataCollector::GetDataViaTag(panel_data.tag);
  // The price must be known and the product found before its id is read below.
  if (need_update_price || !product) return UIStoreConnecting::TellToWait();
  if (UIMainMenuSafe::inst) UIMainMenuSafe::inst->isPrormoStarted = false;

  std::string id = product->id;
  if (!Conf::isReleaseVersion()) {
    panel_data.canTake = false;
    return Queue("shop_admin", &ShopAdminRequest::SendBuySafe, id, "", {});
  }
  Log::WriteToScreen("buy_product = {0}", id);
  // The emptied safe must not stay on offer.
  IAPModule_v02::PurchaseProduct(id, "", [] {
    // The player may have left the safe by the time the purchase is done, and is then not pulled
    // back to the menu.
    if (StateMachine::State() == GameState::Safe) BackToMenu();
  });
  Log::WriteToScreen("buy_product = {0} end", id);
}

void UISafe::OnBuyLock() {
  PlayClick();
  Bubble::Set(buy, Format(Loc::Get("safe_buy_lock"), FormatStringTool::ToStringWithSpaces(panel_data.minimum)), 5,
              Bubble::Up_HorizontalAuto, {10, -20});
}

void UISafe::OnInfo() { Taps::Help("information", "safe_title", HelpData::SafeInfoServer); }

void UISafe::OnClose() {
  PlayClick();
  StateMachine::SetState(GameState::MainMenu);
}

void UISafe::AdminReset() { Queue("shop_admin", &SafeRequest::SendResetSafe); }

void UISafe::AdminNominal(int nominal) { Queue("shop_admin", &SafeRequest::SendResetNominalSafe, nominal); }

// Unlike OnClose, this also queues a menu request, because the data the menu holds is out of date.
void UISafe::BackToMenu() {
  StateMachine::SetState(GameState::MainMenu);
  Queue(RequestTypes::MainMenu);
}
