#include "shop/screen/ShopTimers.h"

#include <algorithm>
#include <utility>

#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"

namespace {

int WholeShopSeconds(float seconds) { return static_cast<int>(std::min(seconds, 2e9f)); }

}  // namespace

void ShopTimers::OnEnabled() {
  for (const Ref<TimerObject>& timer : {specPromoTimer, promoTimer, dailyGoldTimer, dailyGiftsTimer})
    if (timer) timer->Ping();
}

void ShopTimers::Set(UIShop_v02& shop, const ShopData& data) {
  Start(promoTimer, data.cards_update_timer, [](int seconds) { ShopUpdateTimer.Raise(seconds); });
}

void ShopTimers::Start(Ref<TimerObject>& timer, float seconds, std::function<void(int)> onTick) {
  constexpr float kTolerance = 2;
  if (!timer) timer = object().AddChild("timer").Add<TimerObject>();
  timer->OnTick = [onTick = std::move(onTick)](float left) { onTick(WholeShopSeconds(left)); };
  timer->Set(seconds, kTolerance);
}

bool ReloadWhenOver::Watch(bool isRunning) {
  if (std::exchange(isWaitTimer, isRunning) && !isRunning) UIShop_v02::ForcedUpdateScene();
  return isRunning;
}
