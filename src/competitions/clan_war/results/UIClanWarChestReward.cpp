/*
 * Presents what a war has brought: a chest with a card back, and resources that fly to the header.
 * The chest waits for the new level window before it arrives and opens. The resources are sent off
 * by the widget, but the routine that counts them and calls back is hosted by StateMachine, so
 * hiding the widget doesn't stop it.
 */
#include "competitions/clan_war/results/UIClanWarChestReward.h"

#include "app/hud/CommonPanelHeader.h"
#include "app/popups/UINewLevel.h"
#include "net/Raised.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"

void UIClanWarChestReward::SetAndShow(const RewardCommon& data) {
  if (!data.rewardCardBack) return;
  Set(data);
  Show();
}

Routine UIClanWarChestReward::Show_Process() {
  while (UINewLevel::IsShown()) co_await NextFrame();
  // Raised after the wait, so the time spent behind the level window doesn't count as animation.
  Raised opening{animation_in_process};
  co_await chest->ArriveUnder(*splash, *this);
  OpenChest();
}

// The resources ------------------------------------------------------------------------------------------------------

void UIClanWarResourceReward::MoveResourcesToHeader(int gold, int silver, int exp, std::function<void()> OnComplete) {
  AudioManager::DumpOnlyEffects(0.1);
  AudioManager::Play(AudioList::RewardResourcesPick);
  if (gold > 0) gold_reward->FlyParticlesToObj(gold, "gold");
  if (silver > 0) silver_reward->FlyParticlesToObj(silver, "silver");
  if (exp > 0) exp_reward->FlyParticlesToObj(exp, "exp");
  // The header is placed three above the widget's own panel: over a panel at 50 it stands at 53.
  CommonPanelHeader::ServeOver(*this, object().GetAbove<Panel>()->depth + 3);
  CountInHeader(*StateMachine::Instance(), this, std::move(OnComplete));
}

Routine UIClanWarResourceReward::CountInHeader(Component&, Ref<UIClanWarResourceReward> widget,
                                               std::function<void()> OnComplete) {
  co_await Seconds{1.5};
  CommonPanelHeader::AnimatedAllUpdate();
  CommonPanelHeader::AnimatedExpUpdate();
  co_await Seconds{1};
  while (widget && widget->IsActive() && FlyingResource::FliesFrom(widget->object())) co_await Seconds{0.5};
  OnComplete();
}

void UIClanWarResourceReward::Hide() {
  for (const Ref<UIResource>& token : {gold_reward, silver_reward, exp_reward}) token->Hide();
}
