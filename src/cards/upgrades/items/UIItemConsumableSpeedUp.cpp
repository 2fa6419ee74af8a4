/*
 * Runs the window that spends accelerators on the current upgrade. Set stores the stack and the
 * timer, and timer ticks then keep the time left and the slider's range up to date. OnSpeedUp
 * notes how much time the purchase should take off and queues the request; its answer calls Set
 * again with animation, and CountDown runs the label down by that amount. While CountDown runs,
 * ticks are ignored, and afterwards it either leaves the window or lets the player buy again.
 */
#include "cards/upgrades/items/UIItemConsumableSpeedUp.h"

#include "base/Format.h"
#include "base/SafeMath.h"
#include "base/Utf8.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/UpgradeRequests.h"
#include "cards/upgrades/items/InventoryRequests.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shell/Timers.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

namespace {

std::string NoMinutes() { return "0" + Loc::Get("м"); }

}  // namespace

void UIItemConsumableSpeedUp::OnCreated() {
  Hear(slider->onChange, [this](float) { OnChange(); });
  for (const Ref<TweenRotation>& hand : clockSpeedUpAnimation->arrow) {
    hand->style = Tween::Style::Loop;
    hand->PlayForward();
  }
}

void UIItemConsumableSpeedUp::OnEnabled() {
  HearWhileShown(TimerWatcher::Tick, [this](float secondsLeft) { OnTimerUpdate(secondsLeft); });
  // The far end of the slider, so the window starts with the largest useful number of pieces.
  slider->SetValue(1);
  OnChange();
}

void UIItemConsumableSpeedUp::Set(const std::optional<ItemData::ShortData>& data, bool isAnimated) {
  item = data;
  // The timer is taken before ShowSubject and UpdateSlider, which both depend on it.
  timerData = Player::UpgradeTimer();
  ShowSubject();
  std::string available =
      item ? StringTools::SecondsToCooldownAllShortWords(std::int64_t{item->count} * SecondsEach()) : NoMinutes();
  bbLabel_time_speedup->GenerateLabelObjects(Format("[center]" + Loc::Get("Доступно: 0") + "[/center]",
                                                    "[img=32]#SPEEDUP#[/img][img=5]#SPACE#[/img]" + available));
  UpdateSlider(timerData.timeToComplete);
  if (!isAnimated || !IsActive()) return;
  // The earlier countdown is stopped first, or two of them would write the same label.
  timerAnimation.Stop();
  timerAnimation = CountDown();
}

void UIItemConsumableSpeedUp::ShowSubject() {
  // Stays null for a gem and for a card that the player doesn't own; the card's picture is then
  // hidden.
  DataPool::Card owned = timerData.IsGem() ? nullptr : DataPool::MyCards.GetCard(timerData.cardId);
  cardArt->SetActive(owned != nullptr);
  if (owned) cardArt->Set({.data = owned});
  gemArt->SetActive(timerData.IsGem());
  if (timerData.IsGem()) gemArt->Set(GemData(timerData.gemType, timerData.gemSize, 1, false));

  UpgradeKind kind = UpgradeKindOf(timerData.upgradeType);
  // Without a kind there is no title to look up. A gem goes on, since its text doesn't depend on
  // the kind.
  if (kind == UpgradeKind::NONE && !timerData.IsGem()) return label_upgradeType->SetText("");
  std::string what = timerData.IsGem() ? Loc::Get("размер камня") : Loc::Get(TraitsOf(kind).title);
  label_upgradeType->SetText(Loc::Get("Улучшается") + ":\n" + Emphasis::Gain(utf8text::Lower(what)));
}

// Gives 0 without a stack or for an unknown item, so callers must not divide by it unchecked.
int UIItemConsumableSpeedUp::SecondsEach() const { return item && item->Data() ? item->Data()->value : 0; }

void UIItemConsumableSpeedUp::UpdateSlider(float secondsLeft) {
  // Rounded up, so that the last piece may finish the upgrade: 1000 seconds left at 300 each need
  // 4 pieces. A stack of 3 then limits the slider to 3, and the lower bound of 1 holds even with
  // no time left or no stack.
  double toFinish = SecondsEach() > 0 ? std::ceil(double{secondsLeft} / SecondsEach()) : 1;
  slider->most = static_cast<int>(std::clamp<double>(toFinish, 1, item ? std::max(item->count, 1) : 1));
  // The steps may have moved with the new range, so the handle is snapped and the label rewritten.
  OnChange();
}

void UIItemConsumableSpeedUp::OnChange() {
  slider->Snap();
  std::int64_t pieces = slider->Pieces();
  std::string time = !item || timerData.isComplete
                         ? NoMinutes()
                         : StringTools::SecondsToCooldownTwoShortWord2(pieces * SecondsEach(), 0);
  label_time_slider->SetText(pieces == slider->most ? Emphasis::Gain(time) : time);
}

void UIItemConsumableSpeedUp::OnTimerUpdate(float secondsLeft) {
  // CountDown writes the same label, and a tick in between would make the time jump.
  if (!timerAnimation.IsDone()) return;
  timeToComplete = secondsLeft;
  label_time_left->SetText(TimeLine("Осталось", secondsLeft));
  UpdateSlider(secondsLeft);
  if (secondsLeft <= 0) UpgradeTimerHelper::Send(timerData, true, false);
}

void UIItemConsumableSpeedUp::OnSpeedUp() {
  if (CantPress()) return;
  PlayClick();
  if (!item) return;
  int pieces = slider->Pieces();
  // Capped by the time left, so the animation doesn't start above it: 4 pieces of 300 seconds with
  // 1000 left take off 1000. It is kept in a field because CountDown needs it after the answer.
  timeBoost = std::min(static_cast<float>(SafeMul(pieces, SecondsEach())), timeToComplete);
  // The request counts in minutes: 4 pieces of 300 seconds are sent as 4 * 5 = 20.
  Queue("INVENTORY_SPEEDUP_REQUEST", &ItemInventoryRequest::SendConsumableSpeedUp, SafeMul(pieces, SecondsEach() / 60));
}

Routine UIItemConsumableSpeedUp::CountDown() {
  AudioManager::Play(AudioList::CardStatUp);
  clockSpeedUpAnimation->PlayTimeBoost();
  for (float remaining = 1; remaining > 0;) {
    remaining -= static_cast<float>(Clock::SmoothDelta());
    // Starts near the old time and ends at the new one: with 400 seconds left after a boost of 600
    // it runs from about 1000 down to 400. The max stops the last frame from going below the real
    // value.
    label_time_left->SetText(TimeLine("Осталось", timerData.timeToComplete + timeBoost * std::max(remaining, 0.f)));
    co_await NextFrame();
  }
  // A finished upgrade is handed on, and one without further boosts moves to the timer's screen.
  // Otherwise the window stays open for another purchase. CantPress blocks the buttons during the
  // countdown in just the first two cases.
  if (timerData.isComplete) {
    UpgradeTimerHelper::Send(timerData, true, false);
  } else if (!timerData.haveBoost) {
    if (UpgradeTimerRequest::IsSameCardOnBackground()) StateMachine::SetState(GameState::CardInfo);
    else GoBack();
    SetActive(false);
    UpgradeTimerRequest::ShowTimerScreen(timerData, 0, false);
  }
}

void UIItemConsumableSpeedUp::GoBack() {
  StateMachine::SetState(StateHistory::GetLastState({GameState::CardInfo, GameState::ItemsList}));
}

void UIItemConsumableSpeedUp::OnClose() {
  if (CantPress()) return;
  PlayClick();
  GoBack();
  SetActive(false);
}

void UIItemConsumableSpeedUp::Close() { GameTools::SetObjActive(BuiltPanelOf<UIItemConsumableSpeedUp>(), false); }
