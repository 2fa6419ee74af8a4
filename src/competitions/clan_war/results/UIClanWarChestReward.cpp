#include "competitions/clan_war/results/UIClanWarChestReward.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "app/popups/UINewLevel.h"
#include "engine/widgets/Touch.h"
#include "net/Raised.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"

namespace {

int DepthAbove(const Component& widget) {
  constexpr int kAbove = 3;
  return widget.object().GetAbove<Panel>()->depth + kAbove;
}

}  // namespace

void UIClanWarChestReward::SetAndShow(const RewardCommon& data) {
  if (!data.rewardCardBack) return;
  Set(data);
  Show();
}

void UIClanWarChestReward::Set(const RewardCommon& data) {
  current_data = data;
  chest->SetChest(1);
  chest->Close();
  chest->SetCounter(1);
  chest->SetActive(false);
  card_floating->StartState();
  top_tape->Reset();
}

void UIClanWarChestReward::Show() {
  SetActive(true);
  Show_Process();
}

Routine UIClanWarChestReward::Show_Process() {
  while (UINewLevel::IsShown()) co_await NextFrame();
  Raised opening{animation_in_process};
  splash->SetActive(true);
  splash->Show();
  co_await Seconds{1};
  chest->ChestJumping(*this, 0);
  co_await Seconds{1};
  while (!Touch::IsHeld()) co_await NextFrame();
  splash->Hide();
  co_await Seconds{0.5};
  OpenChest();
}

void UIClanWarChestReward::OpenChest() {
  if (current_data.rewardCardBack) NewCardBackShow();
  else Close();
}

Routine UIClanWarChestReward::NewCardBackShow() {
  chest->Open();
  chest->SpendOneItem();
  card_floating->fire_flies->rate = 100;
  card_floating->fire_flies->Clear();
  card_floating->fire_flies->Play();
  newCardBackId = std::exchange(current_data.rewardCardBack, std::nullopt)->backId;
  card_floating->ShowCardBack(newCardBackId);
  top_tape->Show_NewCard(false, true);
  new_cardBack_showning = true;
  Raised blocked{blockScreen};
  co_await Seconds{1};
}

void UIClanWarChestReward::OnClick() {
  if (!animation_in_process && !card_floating->in_process && !blockScreen && new_cardBack_showning) NewCardBackClick();
}

Routine UIClanWarChestReward::NewCardBackClick() {
  new_cardBack_showning = false;
  CommonPanelHeader::Instance()->ChangeDepth(DepthAbove(*this));
  CommonPanelHeader::Instance()->my_tween_pos->PlayReverse();
  top_tape->HideReverse();
  card_floating->StartState();
  FloatingCardBack::FlowCardBack(newCardBackId);
  co_await Seconds{1};
  Close();
}

void UIClanWarChestReward::OnDisabled() {
  new_cardBack_showning = false;
  if (auto header = CommonPanelHeader::Instance()) header->BackToBaseDepth();
}

// The resources ------------------------------------------------------------------------------------------------------

void UIClanWarResourceReward::MoveResourcesToHeader(int gold, int silver, int exp, std::function<void()> OnComplete) {
  AudioManager::DumpOnlyEffects(0.1);
  AudioManager::Play(AudioList::RewardResourcesPick);
  if (gold > 0) gold_reward->FlyParticlesToObj(gold, "gold");
  if (silver > 0) silver_reward->FlyParticlesToObj(silver, "silver");
  if (exp > 0) exp_reward->FlyParticlesToObj(exp, "exp");
  CountInHeader(*StateMachine::Instance(), this, DepthAbove(*this), std::move(OnComplete));
}

Routine UIClanWarResourceReward::CountInHeader(Component&, Ref<UIClanWarResourceReward> widget, int depth,
                                               std::function<void()> OnComplete) {
  CommonPanelHeader::Instance()->ChangeDepth(depth);
  co_await Seconds{1.5};
  CommonPanelHeader::AnimatedGoldUpdate(-UINewLevel::PendingGold(), false);
  CommonPanelHeader::AnimatedSilverUpdate(0, false);
  CommonPanelHeader::AnimatedExpUpdate();
  if (!OnComplete) co_return;
  co_await Seconds{1};
  while (widget && widget->IsActive() && widget->IsFlying()) co_await Seconds{0.5};
  CommonPanelHeader::Instance()->BackToBaseDepth();
  OnComplete();
}

bool UIClanWarResourceReward::IsFlying() const {
  return std::ranges::any_of(std::array{gold_reward, silver_reward, exp_reward},
                             [](const Ref<UIResource>& token) { return token->flying_resource->is_flying; });
}

void UIClanWarResourceReward::Hide() {
  for (const Ref<UIResource>& token : {gold_reward, silver_reward, exp_reward}) token->Hide();
}
