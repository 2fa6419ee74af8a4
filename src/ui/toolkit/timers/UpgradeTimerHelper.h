#pragma once

#include <string>

#include "base/Hook.h"
#include "data/UpgradeTimerData.h"

/// Finishes or shows the player's one running upgrade, for every screen that has something to do with it.
class UpgradeTimerHelper {
public:
  /// The requests behind it, and the items screen, which shows what an evolution used up.
  struct Hooks {
    Hook<void(bool isBuy)> finishGemCombine = FILLED_BY("cards/upgrades");
    Hook<void(int cardId, bool isBuy)> finishQuality = FILLED_BY("cards/upgrades");
    Hook<void(int cardId, bool isBuy)> finishEvolution = FILLED_BY("cards/upgrades");
    Hook<void(int cardId, bool isBuy)> finishLevelUp = FILLED_BY("cards/upgrades");
    Hook<void()> refreshItems = FILLED_BY("cards/upgrades");
    Hook<void()> viewTimer = FILLED_BY("cards/upgrades");
    Hook<void()> viewSpeedUp = FILLED_BY("cards/upgrades");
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
