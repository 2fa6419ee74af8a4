#pragma once

#include <utility>
#include <vector>

#include "base/SafeMath.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Tween.h"

/// Seconds of a routine that the player may hurry on: `while (timer.Wait(Clock::Delta())) co_await NextFrame();`
class ScaleableTimer {
public:
  explicit ScaleableTimer(float time) : timer(time) {}
  /// True while there is time left.
  bool Wait(float deltaTime) { return (timer -= amount_per_delta * deltaTime) > 0; }
  void SetTime(float time) { timer = time; }
  void SetAmountPerDelta(float value);
  float GetAmountPerDelta() const { return amount_per_delta; }

private:
  float timer;
  float amount_per_delta = 1;
};

/// Tweens that are hurried on together, and find back to the durations with which they came.
class ScaleableTweenerGroup {
public:
  void AddTweeners(const std::vector<Ref<Tween>>& tweens);
  /// 0.5 makes them twice as fast.
  void SetScaleFactor(float scale);
  void ResetScaleFactor() { SetScaleFactor(1); }

private:
  std::vector<std::pair<Ref<Tween>, float>> tween_to_default_duration;
  float scale_factor = 1;
};

/// Whole seconds that run down by themselves, also while the game sleeps; below zero they say how long ago it was.
class VandrelCooldown {
public:
  explicit VandrelCooldown(int seconds = 0) { SetCooldown(seconds); }
  void SetCooldown(int seconds) {
    timer = BoundedAmount(seconds);
    set = Clock::Real();
  }
  int cooldown() const { return timer - static_cast<int>(Clock::Real() - set); }
  int secondsLeft() const { return cooldown() > 0 ? cooldown() : 0; }

private:
  int timer = 0;
  double set = 0;
};

/// Such seconds kept on an object; they stop at zero.
class VandrelTimerClass : public Component {
public:
  int secondsCoolDown() const { return seconds.secondsLeft(); }
  void SetSecondsCoolDown(int value) { seconds.SetCooldown(value); }

private:
  VandrelCooldown seconds;
};
