#pragma once

#include "base/Event.h"
#include "shell/Timers.h"

class UIShop_v02;
struct ShopData;

/// For something that counts down to something new: it reloads the shop once when a time that it saw running is over.
class ReloadWhenOver {
public:
  /// Gives `isRunning` back.
  bool Watch(bool isRunning);
  void Forget() { isWaitTimer = false; }

private:
  bool isWaitTimer = false;
};

/// The shop's countdowns: to its next day, the ends of the market, of the double gold and of the special sale, the
/// daily gold and the next gift.
class ShopTimers : public Component {
public:
  /// The seconds until the offers change, every frame.
  static inline Event<int> ShopUpdateTimer;

  void Set(UIShop_v02& shop, const ShopData& data);
  void OnEnabled() override;

private:
  void Start(Ref<TimerObject>& timer, float seconds, std::function<void(int)> onTick);

  Ref<TimerObject> specPromoTimer, dailyGoldTimer, dailyGiftsTimer, marketTimer, doubleGoldTimer;
  ReloadWhenOver day, market, doubleGold;
};
