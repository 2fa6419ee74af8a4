#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "reward/screen/RewardAnimationQueue.h"

class UIReward_v03;

/// A step that does one thing, once, and lets the queue go on in the same frame.
class CueStep : public RewardAnimationState {
public:
  void Play() override {
    if (auto once = std::exchange(act, nullptr)) once();
  }
  bool IsComplete() const override { return true; }

protected:
  explicit CueStep(std::function<void()> act) : act(std::move(act)) {}

private:
  std::function<void()> act;
};

/// A step that holds the reward screen until it says that it is complete, usually after a tap.
class StageStep : public RewardAnimationState {
public:
  void Play() final {
    if (!std::exchange(is_playing, true)) Begin();
  }
  bool IsComplete() const override { return is_complete; }

protected:
  explicit StageStep(UIReward_v03& screen) : screen(screen) {}
  virtual void Begin() = 0;

  /// A callback that keeps the step alive: the queue drops steps whose timers and buttons are still there.
  template <class Call>
  auto Kept(Call call) {
    return [self = shared_from_this(), call](auto&&... args) { call(std::forward<decltype(args)>(args)...); };
  }
  /// On the reward screen: nothing comes once that is hidden.
  void After(float seconds, std::function<void()> call);
  /// The step taps itself, unless it is complete by then.
  void SkipAfter(float seconds);
  /// Sets `is_block` for as long as a new card or gem is given to be looked at.
  void BlockTaps();

  UIReward_v03& screen;
  bool is_complete = false, is_block = false;

private:
  bool is_playing = false;
};
