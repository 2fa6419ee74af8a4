/*
 * Runs the screen that counts down a combining and the one that shows a single gem. The timer
 * screen keeps a copy of the player's timer, updates its caption and gold price on each tick, and
 * changes its buttons at zero. When the new gem arrives, `AnimateCombineProcess` plays the
 * animation and closes the screen after it. Both screens have to be set before they are shown,
 * since enabling them or their animations starts effects that use the stored values.
 */
#include "cards/upgrades/items/GemScreens.h"

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/items/UIItemScrap.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "shell/AudioManager.h"
#include "shell/Timers.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

void UIItemGemCombineTimer::OnEnabled() {
  HearWhileShown(TimerWatcher::Tick, [this](float time) { OnTimerUpdate(time); });
  CommonPanelHeader::ServeOver(*this, 160);
  // This reads the flag stored by `Set`, so the sparks play only if `Set` asked for them before
  // the screen was enabled.
  DecreaseTimerAnimation();
}

void UIItemGemCombineTimer::Set(bool timerAnimation, bool isStartUpgrade) {
  // The copy keeps the type and size for the animation, even if the player's timer has changed by
  // the time the gem arrives.
  timerData = Player::UpgradeTimer();
  withTimerAnimation = timerAnimation;
  label_timer->SetActive(timerData.timeToComplete > 0);
  sprite_icon_from->SetArt(ArtCollection::GetGemArt(timerData.gemType, timerData.gemSize));
  sprite_icon_to->SetArt(ArtCollection::GetGemArt(timerData.gemType, SafeAdd(timerData.gemSize, 1)));
  combineStatic->SetActive(true);
  // The animation has to be off here, because turning it on later is what starts it.
  combineAnimation->SetActive(false);
  SetTitle(timerData.isComplete, isStartUpgrade);
  SetButtons(timerData.isComplete);
  viewConsumableButton->Set(timerData.haveBoost);
  goldCost->shrinksLongCaption = false;
  goldCost->Set(timerData.timeToComplete, true);
  if (timerData.isComplete) UpgradeTimerHelper::Send(timerData, true, false);
}

void UIItemGemCombineTimer::SetTitle(bool isComplete, bool isStartUpgrade) {
  title->SetText(isComplete       ? Loc::Get("Улучшение завершено") + "!"
                 : isStartUpgrade ? Loc::Get("Идёт улучшение")
                                  : Loc::Get("Улучшение уже идет"));
}

void UIItemGemCombineTimer::SetButtons(bool isComplete) {
  buttonOK->SetActive(false);
  goldCost->SetActive(!isComplete);
  viewConsumableButton->SetActive(!isComplete);
  buttonClose->SetActive(!isComplete);
  finishTap->SetActive(isComplete);
  canPress = true;
}

void UIItemGemCombineTimer::OnTimerUpdate(float time) {
  if (time > 0) {
    label_timer->SetText(TimeLine("Осталось", time));
    // While time is left, only the caption and the price change. The buttons and title are
    // switched once it reaches zero.
    return goldCost->Set(time, false);
  }
  label_timer->SetActive(false);
  SetButtons(true);
  SetTitle(true, false);
}

void UIItemGemCombineTimer::DecreaseTimerAnimation() {
  if (!withTimerAnimation) return;
  for (const Ref<ParticleEffect>& sparks : timerParticles) sparks->Play();
}

void UIItemGemCombineTimer::AnimateCombineProcess() {
  // This puts the screen into its finished state, which also allows presses and shows the tap
  // area. The next two lines undo both, so they must come after it, or a touch could send the
  // request again during the animation.
  OnTimerUpdate(0);
  canPress = false;
  finishTap->SetActive(false);
  combineStatic->SetActive(false);
  // The timer holds the size of the source gems, while the animation expects that of the result:
  // sources of size 2 make a gem of size 3.
  combineAnimation->Set(timerData.gemType, SafeAdd(timerData.gemSize, 1), [this] { OnAnimationEnd(); });
  combineAnimation->SetActive(true);
}

Routine UIItemGemCombineTimer::OnAnimationEnd() {
  // The new gem stays in view for a second before the screen closes.
  co_await Seconds{1};
  OnClose();
}

void UIItemGemCombineTimer::OnOK() {
  if (canPress) UpgradeTimerHelper::Send(timerData, true, false);
}

void UIItemGemCombineTimer::OnCompleteByGold() {
  // `canPress` is tested first, so the payment check does not run at all while the animation
  // plays.
  if (canPress && TimerTaps::CanPay(goldCost->GetValue(), goldCost->buttonSprite))
    UpgradeTimerHelper::Send(timerData, true, true);
}

void UIItemGemCombineTimer::OnViewConsumables() {
  if (canPress && TimerTaps::CanBoost(timerData)) UpgradeTimerHelper::ShowConsumableSpeedUp();
}

void UIItemGemCombineTimer::OnClose() {
  SetActive(false);
  Taps::CloseTo({GameState::CardInfo, GameState::ItemsList});
}

void UIItemGemDetailed::OnEnabled() {
  HearWhileShown(TimerWatcher::Tick, [this](float time) { isActiveTimerComplete = time == 0; });
}

void UIItemGemDetailed::Set(const GemData& data, bool playCombineAnimation) {
  panel_data = data;
  // The light is switched off around its `Set`, so that it starts with the new colours and prewarm
  // setting.
  gemAuraAnimation->SetActive(false);
  gemAuraAnimation->Set(data.type, data.size, !playCombineAnimation);
  // An existing gem glows at once with prewarmed light. For a new one the light waits until the
  // animation calls back.
  gemAuraAnimation->SetActive(!playCombineAnimation);
  gemAnimation->SetActive(false);
  gemAnimation->Set(data.type, data.size, [this] { gemAuraAnimation->SetActive(true); });
  gemAnimation->SetActive(playCombineAnimation);
  // The animation draws the gem itself, so the plain icon is shown only without it.
  sprite_icon->SetActive(!playCombineAnimation);
  sprite_icon->SetArt(ArtCollection::GetGemArt(data.type, data.size));

  label_title->SetText(Gems::GetGemFullName(data.type, data.size, false));
  label_counter->SetText(Format("{0}: {1}", Loc::Get("Количество"), FormatStringTool::ToStringWithSpaces(data.count)));
  buttons_holder->SetActive(UIItemScrap::IsUnlocked());
  SetHelpText();
  label_activeTimer->SetActive(false);
}

void UIItemGemDetailed::OnScrap() {
  PlayClick();
  UIItemScrap::Open({.gem = panel_data, .cost_silver = panel_data.silverCost});
}

void UIItemGemDetailed::OnClose() {
  SetActive(false);
  Taps::CloseTo({GameState::CardInfo, GameState::ItemsList});
}
