#pragma once

#include <functional>
#include <vector>

#include "base/Event.h"
#include "base/Hook.h"
#include "data/UpgradeTimerData.h"
#include "engine/scene/Component.h"
#include "engine/scene/Countdown.h"

/// Tells every frame how many seconds are left. They run down by the clock, also behind another screen.
class TimerObject : public Component {
public:
  std::function<void(float secondsLeft)> OnTick;
  /// Zero is told once and the timer goes off; else it is told every frame.
  bool StopOnZero = false;

  /// Starts at `time`, unless it already runs within `delta` seconds of it: so a screen can pass on the server's time
  /// with every answer, and what the player sees doesn't jump.
  void Set(float time, float delta);
  void Ping();
  float SecondsLeft() const;
  void OnFrame() override;

private:
  Countdown timer;
  bool is_last_zero = false;
};

/// The countdown of the shop's offers.
class UpdateTimer : public Component {
public:
  using Callback = std::function<void(float secondsLeft)>;
  static Ref<UpdateTimer> Instance();

  void Set(float time, std::vector<Callback> callbackMethods);
  void OnCreated() override;

private:
  Ref<TimerObject> timer;
};

/// Watches the player's one running upgrade and opens its screen when it is done, as soon as that disturbs nobody.
class TimerWatcher : public Component {
public:
  /// Opens the screen of the running upgrade.
  static inline Hook<void()> showActiveTimer;
  /// The seconds left, every frame while it runs.
  static inline Event<float> Tick;

  /// With every change of the player's upgrade.
  static void Set(const UpgradeTimerData& upgradeTimerData);

  void OnCreated() override;
  void OnFrame() override;

private:
  void OnTimerUpdate(float secondsLeft);
  bool IsScreenFree() const;
  void ShowFinished();

  Ref<TimerObject> timer;
  UpgradeTimerData timerData;
  bool isWaitingToShow = false;  // done, but the player was busy
};
