/*
 * Turns what the player does with an upgrade timer into queued requests, and works out the gold
 * price and the closing text for one. Send picks the request by the kind of upgrade, while
 * ShowActiveTimer and ShowConsumableSpeedUp queue their views directly. The real work is behind
 * the static hooks, so they must be set before the queue runs.
 */
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf8.h"
#include "data/CardDataCollection.h"
#include "data/GameValues.h"
#include "data/Gems.h"
#include "net/Queue.h"
#include "shell/EventList.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void UpgradeTimerHelper::Send(const UpgradeTimerData& timerData, bool isComplete, bool isBuy) {
  if (!isComplete) return ShowActiveTimer();
  // Copied out because the functions below are run by the queue, perhaps after the caller's
  // timerData is gone.
  int cardId = timerData.cardId;
  // Its result is shown once. Who has gone elsewhere meanwhile finds it when they are back.
  auto finish = [isBuy](const char* filter, std::function<void()> send) {
    Queue(filter, [isBuy, send = std::move(send)] {
      if (isBuy || !StateMachine::HasMovedOn()) send();
    });
  };
  if (timerData.IsGem()) {
    finish("FINISH_TIMER_GEM_COMBINE", [isBuy] { hooks.finishGemCombine(isBuy); });
  } else if (timerData.IsQuality()) {
    finish("FINISH_TIMER_QUALITY", [=] { hooks.finishQuality(cardId, isBuy); });
  } else if (timerData.IsEvolution()) {
    finish("FINISH_TIMER_EVOLUTION", [=] { hooks.finishEvolution(cardId, isBuy); });
    if (StateHistory::HasState(GameState::ItemsList)) hooks.refreshItems();
  } else {
    finish("FINISH_TIMER_CARD_LEVEL_UP", [=] { hooks.finishLevelUp(cardId, isBuy); });
  }
  // Raised here and not in the queued function, so listeners hear of it even if that function
  // skips its send.
  EventList::UpgradeComplete.Raise(timerData);
}

void UpgradeTimerHelper::ShowActiveTimer() {
  Queue("VIEW_TIMER", [] { hooks.viewTimer(); });
}

void UpgradeTimerHelper::ShowConsumableSpeedUp() {
  Queue("VIEW_CONSUMABLE_SPEEDUP", [] { hooks.viewSpeedUp(); });
}

// The first hour costs timerHour1 and each further one timerHourOther, both pro rata: 1800 seconds
// give half of timerHour1, 5400 give timerHour1 plus half of timerHourOther. The result is at
// least 1, also for zero seconds.
int UpgradeTimerHelper::GetGoldPrice(float secondsLeft) {
  double hours = secondsLeft / 3600.0;
  double gold = std::min(hours, 1.0) * GameValues::timerHour1 + std::max(hours - 1, 0.0) * GameValues::timerHourOther;
  return std::max(1, ToInt(gold));
}

std::string UpgradeTimerHelper::GetResultNotification(const UpgradeTimerData& timerData) {
  if (!timerData.IsActive) return "";
  std::string done = Loc::Get("Улучшение завершено");
  // Gems leave early, as their name comes from gemType and not from a card.
  if (timerData.IsGem()) return Format("{0} - {1}!", Gems::GetGemName(timerData.gemType), utf8text::Lower(done));
  const char* text = timerData.IsLevelUp()     ? "получен новый уровень!"
                     : timerData.IsEvolution() ? "эволюция завершена!"
                     : timerData.IsQuality()   ? "качество улучшено!"
                                               : nullptr;
  // An active timer of none of these kinds gets the general text, and no card is looked up.
  if (!text) return done;
  std::string name = CardDataCollection::GetCard({timerData.cardId, 0, 1}).name;
  return Format("{0} - {1}", name, Loc::Get(text));
}
