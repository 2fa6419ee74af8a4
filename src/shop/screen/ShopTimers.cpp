/*
 * Drives the shop's countdowns and has the shop reloaded when one of them brings new offers. Set
 * hands the times of the loaded data to timers; their ticks go to a section's clock, or to a
 * ReloadWhenOver that remembers whether it has seen its time running. Set needs the shop's
 * sections in place, because the callbacks copy the references to them.
 */
#include "shop/screen/ShopTimers.h"

#include <algorithm>
#include <utility>

#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/Daily.h"
#include "shop/sections/Gacha.h"
#include "shop/sections/Premium.h"
#include "shop/store/UIStoreConnecting.h"

namespace {

// Stays below the largest 32-bit int, 2147483647: 3e9 seconds become 2000000000 before the
// conversion.
int WholeShopSeconds(float seconds) { return ToInt(std::min(seconds, 2e9f)); }

/// A new day is nothing to ask for behind another screen: the next look at the shop finds out.
bool IsAnyShown() {
  return ShownPanelOf<UIShop_v02>() || ShownPanelOf<UIShopGachaChest>() || ShownPanelOf<UIShopGachaChestInfo>() ||
         ShownPanelOf<UIShopPremiumInfo>();
}

}  // namespace

void ShopTimers::OnEnabled() {
  for (const Ref<TimerObject>& timer : {specPromoTimer, dailyGoldTimer, dailyGiftsTimer})
    if (timer) timer->Ping();
}

void ShopTimers::Set(UIShop_v02& shop, const ShopData& data) {
  // The day's timer belongs to UpdateTimer and not to this component, so its callback holds a Ref
  // and tests it. The event goes out even when the shop isn't shown.
  auto tickDay = [timers = Ref(this)](float left) {
    int seconds = WholeShopSeconds(left);
    if (timers && IsAnyShown()) timers->day.Watch(seconds > 0);
    ShopUpdateTimer.Raise(seconds);
  };
  if (auto dayTimer = UpdateTimer::Instance()) dayTimer->Set(data.cards_update_timer, {tickDay});

  constexpr float kSurelyOver = 2;  // seconds after its time, the server has new prices, and the gift
  if (data.boosterEvent) {
    auto left = static_cast<float>(SafeSub(data.boosterEvent->end, data.boosterEvent->start));
    Start(marketTimer, left + kSurelyOver, [this](int seconds) {
      if (IsAnyShown()) market.Watch(seconds > 0);
    });
  }
  if (data.tutorialDoubleGoldTime > 0) {
    auto left = static_cast<float>(data.tutorialDoubleGoldTime);
    Start(doubleGoldTimer, left + kSurelyOver, [this](int seconds) {  // who is paying gets what they were shown
      if (IsAnyShown() && !ShownPanelOf<UIStoreConnecting>()) doubleGold.Watch(seconds > 0);
    });
  }
  if (data.sale_special)
    Start(specPromoTimer, data.sale_special->end,
          [section = shop.promo_spec_section](int seconds) { section->UpdateTimer(seconds); });

  // Without daily data the two timers below keep whatever they were last given.
  if (!data.daily) return;
  Start(dailyGoldTimer, data.daily->remainingTimeGold,
        [section = shop.daily_gold_section](int seconds) { section->UpdateTimer(seconds); });
  Start(dailyGiftsTimer, data.daily->remainingTimeGift + kSurelyOver,
        [section = shop.daily_gifts_section](int seconds) { section->UpdateTimer(seconds); });
}

void ShopTimers::Start(Ref<TimerObject>& timer, float seconds, std::function<void(int)> onTick) {
  constexpr float kTolerance = 2;
  if (!timer) timer = object().AddChild("timer").Add<TimerObject>();
  timer->OnTick = [onTick = std::move(onTick)](float left) { onTick(WholeShopSeconds(left)); };
  timer->Set(seconds, kTolerance);
}

bool ReloadWhenOver::Watch(bool isRunning) {
  // Only the step from running to over reloads: ticks of 2, 1, 0, 0 give one request, at the first
  // 0, and a time that was over from the start gives none.
  if (std::exchange(isWaitTimer, isRunning) && !isRunning) UIShop_v02::ForcedUpdateScene();
  return isRunning;
}
