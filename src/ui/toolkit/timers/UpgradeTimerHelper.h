#pragma once

#include <string>

#include "base/Hook.h"
#include "data/UpgradeTimerData.h"

/// Finishes or shows the player's one running upgrade, for every screen that has something to do with it.
class UpgradeTimerHelper {
public:
  /// The requests behind it, and the items screen, which shows what an evolution used up.
  struct Hooks {
    Hook<void(bool isBuy)> finishGemCombine;
    Hook<void(int cardId, bool isBuy)> finishQuality;
    Hook<void(int cardId, bool isBuy)> finishEvolution;
    Hook<void(int cardId, bool isBuy)> finishLevelUp;
    Hook<void()> refreshItems;
    Hook<void()> viewTimer;
    Hook<void()> viewSpeedUp;
  };
  static Hooks hooks;

  /// Finishes a complete one, or one that the player buys out; a running one is shown.
  static void Send(const UpgradeTimerData& timerData, bool isComplete, bool isBuy);
  static void ShowActiveTimer();
  static void ShowConsumableSpeedUp();

  /// To finish at once what takes so many seconds more.
  static int GetGoldPrice(float secondsLeft);
  /// What a notification says when it is done; empty when nothing runs.
  static std::string GetResultNotification(const UpgradeTimerData& timerData);
};

inline UpgradeTimerHelper::Hooks UpgradeTimerHelper::hooks;
