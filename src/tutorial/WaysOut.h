#pragma once

#include <tuple>

#include "base/Event.h"
#include "shell/GameState.h"

class RewardAnimationState;
class UITutorial;

/// Resets the controller at those errors of the server after which no lesson can go on.
class TutorialExceptionsHandler {
public:
  explicit TutorialExceptionsHandler(UITutorial& main);
  void ErrorFromServer(int error);

private:
  UITutorial& main;
  Subscription errors;
};

/// Lets the player go when a lesson holds the screen, nothing happens, and there is nothing that they could do about
/// it. The stage stays.
class TutorialWatchdog {
public:
  static constexpr double kPatience = 20;  // seconds
  /// After so many taps in holes that changed nothing, the control below counts as one that refuses.
  static constexpr int kVainTaps = 3;

  explicit TutorialWatchdog(UITutorial& main) : main(main) {}
  /// Once a frame.
  void Watch();

private:
  using Progress = std::tuple<const RewardAnimationState*, GameState, int>;  // step, screen, move of the fight

  bool CanPlayerAct() const;
  int HoleTaps() const;

  UITutorial& main;
  Progress last;
  double stillFor = 0;
  int tapsBefore = 0;
};
