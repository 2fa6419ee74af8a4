/*
 * Runs countdowns and hands the seconds left to callbacks as frames pass. A TimerObject does the
 * counting; UpdateTimer and TimerWatcher each hold one, set its OnTick and are found through the
 * references that OnCreated fills. When an upgrade's countdown reaches zero, TimerWatcher opens
 * its screen at once or, if the player is busy, from a later OnFrame.
 */
#include "shell/Timers.h"

#include <algorithm>
#include <cmath>

#include "data/Lessons.h"
#include "engine/scene/Object.h"
#include "shell/MainMenu.h"
#include "shell/StateMachine.h"

namespace {
constexpr float kSameTime = 2;  // seconds by which the server's time may differ from the one that is shown
Ref<UpdateTimer> updateTimer;
Ref<TimerWatcher> watcher;
}  // namespace

void TimerObject::Set(float time, float delta) {
  SetEnabled(true);
  // With a delta of 2, a shown 10 stays when 11 arrives, while a time of 1 is taken over exactly.
  // The timer is switched on either way.
  if (time >= delta && std::abs(SecondsLeft() - time) <= delta) return;
  timer = time;
  is_last_zero = false;
}

float TimerObject::SecondsLeft() const { return std::max(0.0f, static_cast<float>(timer)); }

void TimerObject::Ping() {
  if (auto tick = OnTick) tick(SecondsLeft());  // it may set another one
}

void TimerObject::OnFrame() {
  if (!OnTick) return;
  if (is_last_zero && StopOnZero) return SetEnabled(false);
  // Marked before Ping, so that a callback which starts a new countdown through Set clears the
  // mark again.
  if (SecondsLeft() == 0) is_last_zero = true;
  Ping();
}

Ref<UpdateTimer> UpdateTimer::Instance() { return updateTimer; }

void UpdateTimer::OnCreated() {
  updateTimer = this;
  timer = object().GetOrAdd<TimerObject>();
}

void UpdateTimer::Set(float time, std::vector<Callback> callbackMethods) {
  timer->OnTick = [callbacks = std::move(callbackMethods)](float secondsLeft) {
    for (const Callback& callback : callbacks) callback(secondsLeft);
  };
  timer->Set(time, kSameTime);
  // Tells the callbacks the time now instead of at the next frame.
  timer->Ping();
}

void TimerWatcher::OnCreated() {
  watcher = this;
  timer = object().AddChild("timer").Add<TimerObject>();
  timer->StopOnZero = true;
  timer->SetEnabled(false);
  timer->OnTick = [this](float secondsLeft) { OnTimerUpdate(secondsLeft); };
}

void TimerWatcher::Set(const UpgradeTimerData& upgradeTimerData) {
  // Before OnCreated the call is dropped and its data isn't kept.
  if (!watcher) return;
  watcher->timerData = upgradeTimerData;
  watcher->isWaitingToShow = false;
  if (upgradeTimerData.IsActive) return watcher->timer->Set(upgradeTimerData.timeToComplete, kSameTime);
  watcher->timer->Set(0, 0);
  // Must follow Set, which switches the timer on.
  watcher->timer->SetEnabled(false);
}

void TimerWatcher::OnTimerUpdate(float secondsLeft) {
  Tick.Raise(secondsLeft);
  if (secondsLeft > 0) return;
  if (IsScreenFree()) ShowFinished();
  else isWaitingToShow = true;
}

void TimerWatcher::OnFrame() {
  if (isWaitingToShow && timerData.IsActive && IsScreenFree()) ShowFinished();
}

bool TimerWatcher::IsScreenFree() const {
  if (Lessons::IsRunning()) return false;
  Ref<PanelPool> panels = StateMachine::PanelPool();
  if (!panels || panels->IsShown("UIMainMenuSettings") || panels->IsShown("UIMainMenuSettingsAdmin")) return false;
  GameState state = StateMachine::State();
  return SeesMainMenu() || state == (timerData.IsGem() ? GameState::ItemsList : GameState::Collection);
}

void TimerWatcher::ShowFinished() {
  showActiveTimer();
  timer->SetEnabled(false);
  isWaitingToShow = false;
}
