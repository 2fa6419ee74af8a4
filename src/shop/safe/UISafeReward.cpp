/*
 * Plays the steps in which a reward is multiplied and put into the safe, or flies to the header.
 * The caller chooses the order of the Show and fly methods; each starts its tweens or sets up a
 * shower or a count, which OnFrame then carries on. Amounts and the multiplier come from the
 * menu's safe, and ShowEndValue writes the new total back there. A token handed in is adopted as a
 * child, and Hide destroys it.
 */
#include "shop/safe/UISafeReward.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "base/SafeMath.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/RewardTokens.h"
#include "reward/widgets/UIRewardsController.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

constexpr Vec2 kTextFlyFrom{60, 200}, kTextFlyMiddle{190, 110}, kTextFlyTo{0, -40};
constexpr double kShowerSeconds = 1, kCoinEvery = 0.1, kFlightSeconds = 1.5;

UIMainMenuSafe::PanelData& MenuSafe() {
  // Stands in when there is no menu safe, so callers can read and write without checking. Being
  // static, it keeps what was written to it.
  static UIMainMenuSafe::PanelData none;
  return UIMainMenuSafe::inst ? UIMainMenuSafe::inst->panel_data : none;
}

void FadeIn(Object& object) {
  object.SetActive(true);
  object.GetOrAdd<TweenAlpha>().Restart();
}

void Fly(Object& text, Vec2 from, Vec2 to) {
  auto& tween = text.GetOrAdd<TweenPosition>();
  tween.from = from;
  tween.to = to;
  tween.Restart();
}

/// On the state machine, since the reward screen may close first; the header then catches up by itself.
Routine UpdateHeaderAfterFlight(Component&, ResourceUpdateTransaction transaction) {
  // The transaction is a by-value parameter because this routine outlives the method that built
  // it.
  co_await Seconds(kFlightSeconds);
  if (ShownPanelOf<UIReward_v03>()) transaction.ExecuteTransaction();
  CommonPanelHeader::AnimatedExpUpdate();
}

}  // namespace

void UISafeReward::Show(int value) {
  Clear();
  // Everything is hidden first, and the few parts this step needs are switched on afterwards.
  HideChildren();
  GoldSafeLight->SetActive(false);
  Resource->SetActive(true);
  // FlyCastomReward may have moved it during an earlier reward, so it goes back to where its
  // flight begins.
  Resource->GetOrAdd<TweenPosition>().ToStart();
  resourceValue->SetText(FormatStringTool::ToStringWithSpaces(value));
  resourceValue->SetActive(true);
  SetActive(true);
}

void UISafeReward::Show(int, Token rewardSafe) {
  Clear();
  Title->SetActive(true);
  if (rewardSafe) {
    // The token takes the place of the plain Resource picture.
    Adopt(rewardSafe);
    Resource->SetActive(false);
  }
  GoldSafeLight->SetActive(false);
  textButtom->SetText(Format(Loc::Get("safe_multiplier_text"), MenuSafe().multiplier));
  textButtom->SetActive(true);
  bubble->SetActive(false);
  GoldSafeTop->SetActive(false);
  glow->SetActive(true);
  FadeIn(goldSafe->object());
  SetActive(true);
}

void UISafeReward::ShowAnimReward(int) {
  StartShower();
  resourceValue->SetActive(false);
  bubble->SetActive(false);
}

void UISafeReward::ShowAnimReward() {
  StartShower();
  GoldSafeTop->SetActive(true);
}

void UISafeReward::ShowStartAnimFlyValue() {
  textFly->SetText("x" + std::to_string(MenuSafe().multiplier));
  FadeIn(textFly->object());
  Fly(textFly->object(), kTextFlyFrom, kTextFlyMiddle);
}

void UISafeReward::ShowAnimChengeFlyValue(int value) {
  // A value of 50 with a multiplier of 3 counts up by 150. This must come after ShowAnimReward,
  // whose Clear would drop the count.
  counting = {.isOn = true, .added = SafeMul(value, MenuSafe().multiplier)};
}

void UISafeReward::ShowReStartAnimFlyValue() {
  // Starts at the point where the first flight ended, so the text goes on without a jump.
  Fly(textFly->object(), kTextFlyMiddle, kTextFlyTo);
  textFly->object().GetOrAdd<TweenAlpha>().Restart(false);
}

void UISafeReward::ShowEndValue(int value) {
  UIMainMenuSafe::PanelData& safe = MenuSafe();
  int before = safe.value;
  GoldSafeLight->SetActive(false);
  FadeIn(bubble->object());
  bubble->ShowAmount(before);
  // The menu's data gets the final total at once; the bubble only catches up. With 900 in the
  // safe, a maximum of 1000 and 50 times 3 to add, the total stops at 1000 and the count adds 100,
  // not 150.
  safe.value = std::min(safe.maximum, SafeAdd(before, SafeMul(value, safe.multiplier)));
  // The old amount is both the start and the first number shown, and a speed of 1 makes the count
  // last about a second.
  counting = {true, true, before, SafeSub(safe.value, before), 1, static_cast<double>(before)};
}

void UISafeReward::ShowFlyToHeder(int value, Token rewardSafe) {
  // A token adopted earlier takes precedence over the one passed in.
  if (!reward) reward = rewardSafe;
  CommonPanelHeader::SlideInOver(*this);
  AudioManager::Play(AudioList::RewardResourcesPick);
  if (reward) {
    reward->ChangeInstant("gold");
    reward->FlyParticlesToObj(value);
  }
  ResourceUpdateTransaction transaction;
  transaction.Set({});
  transaction.resources.gold = value;
  UpdateHeaderAfterFlight(*StateMachine::Instance(), transaction);
}

void UISafeReward::ChangeReward(Token rewardSafe, Token NewRewardSafe) {
  if (rewardSafe) rewardSafe->SetActive(false);
  if (NewRewardSafe) NewRewardSafe->SetActive(true);
}

void UISafeReward::StartFlyReward(Token rewardSafe) {
  if (rewardSafe) rewardSafe->gold_tween_pos().Restart();
}

void UISafeReward::FlyCastomReward() { Resource->GetOrAdd<TweenPosition>().Restart(); }

void UISafeReward::BackgroundActivation(Token rewardSafe) {
  CommonPanelHeader::SlideInOver(*this);
  HideChildren();
  background->SetActive(true);
  // Adopted after the children were hidden, so a token that comes from another parent keeps its
  // own visibility.
  if (rewardSafe) Adopt(rewardSafe);
  SetActive(true);
}

void UISafeReward::BackgroundFigt(Ref<Object> fightBackground) {
  background->SetActive(false);
  if (fightBackground) fightBackground->SetActive(true);
}

void UISafeReward::GlowActivation() { FadeIn(glow->object()); }

void UISafeReward::Clear() {
  // The list is emptied before its coins are destroyed, so it never holds a destroyed one.
  for (const Ref<Object>& coin : std::exchange(coins, {})) onDestroyObj(coin);
  counting = {};
  shower = {};
}

void UISafeReward::Hide() {
  if (reward) reward->object().Destroy();
  // The token was destroyed just above, so the reference must go too, or a later ShowFlyToHeder
  // would take it for a live one.
  reward = nullptr;
  SetActive(false);
}

void UISafeReward::onDestroyObj(Ref<Object> obj) {
  if (obj) obj->Destroy();
}

void UISafeReward::OnFrame() {
  if (shower.isOn) DropCoins();
  if (counting.isOn) Count();
}

void UISafeReward::HideChildren() {
  for (const Ref<Object>& child : object().Children()) child->SetActive(false);
}

void UISafeReward::Adopt(Token token) {
  reward = token;
  if (token->object().Parent() != &object()) token->object().SetParent(object(), true);
}

void UISafeReward::StartShower() {
  // Removes the coins of an earlier shower, and also stops a count that is still running.
  Clear();
  FadeIn(*GoldSafeLight);
  shower.isOn = true;
}

void UISafeReward::DropCoins() {
  shower.time += Clock::Delta();
  shower.pause -= Clock::Delta();
  shower.isOn = shower.time < kShowerSeconds;
  if (!shower.isOn || shower.pause > 0) return;
  // At most one coin falls per frame, and the pause is set anew each time, so a shower of one
  // second drops about ten at most. The coins stay after it until Clear removes them.
  shower.pause = kCoinEvery;
  Object& coin = Layout::Make(object(), "UISafeReward", "goldCoin");
  coin.position.x = static_cast<float>(Random::Between(-24, 24));
  coins.push_back(coin);
}

void UISafeReward::Count() {
  int target = SafeAdd(counting.from, counting.added);
  // Judged before the step below, so reaching the target takes one more frame to finish. From 900
  // to 1000 in quarter-second frames it shows 925, 950, 975 and 1000, and the fifth frame ends the
  // count. With nothing to add, the first frame ends it.
  counting.isOn = counting.shown < target;
  counting.shown = std::min<double>(target, counting.shown + counting.speed * Clock::Delta() * counting.added);
  // The last frame writes the whole target itself, free of any rounding of the running number.
  // Only then can the bubble say that the safe is full.
  int shown = counting.isOn ? ToInt(counting.shown) : target;
  if (!counting.isInBubble) textFly->SetText(FormatStringTool::ToStringWithSpaces(shown));
  else if (!counting.isOn && target == MenuSafe().maximum) bubble->ShowFull();
  else bubble->ShowAmount(shown);
}
