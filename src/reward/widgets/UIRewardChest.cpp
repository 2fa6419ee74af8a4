/*
 * Takes a reward chest from its art through the jump, the opening lid and the falling counter
 * until it is hidden again. A jump is one routine that goes through Crouch, Rise, Land and Bounce,
 * timed by the duration of the Way tween. PlayingNow is shared with Hide, which clears it to call
 * off a jump that still waits. The screen's lights are worked only when reward_screen is set.
 */
#include "reward/widgets/UIRewardChest.h"

#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Touch.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/RewardBackdrop.h"
#include "reward/widgets/RewardSplashes.h"
#include "shell/AudioManager.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/widgets/ChestAnimated.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

namespace {
// Together they make 1: a jump of 1 s rises for 0.3 s, and the shadow takes the remaining 0.7 s.
constexpr float kRisePart = 0.3f, kFallPart = 0.7f;  // of the jump's time
constexpr float kHurried = 0.33f;
}  // namespace

TweenPosition& UIRewardChest::Way() {
  if (!chest_pos_tween) chest_pos_tween = object().GetOrAdd<TweenPosition>();
  return *chest_pos_tween;
}

void UIRewardChest::SetChest(const Chest& chest_type) {
  UIReward_v03::SafeRequest();
  // The old animator has to go first, since the new one is made in the same art_holder.
  if (chestAnimator) {
    chestAnimator->UnloadSprites();
    chestAnimator->object().Destroy();
  }
  for (const auto& still : {chest_lid_closed_spr, chest_lid_opened_spr, chest_root_spr, chest_root_top_spr})
    if (still) still->SetArt("");  // it would lie over the one that opens
  currentChestType = chest_type;
  chestAnimator = UISharedPrefabs::GetChestPrefab(chest_type).Make<ChestAnimated>(*art_holder);
  chestAnimator->Set(chest_type);
  counter_scale->SetActive(chest_type.type != Chest::INVENTORY_BAG && chest_type.type != Chest::JACKPOT);
  // The overload for still pictures leaves this flag alone, so a chest that has only those gets
  // the default animated one in Crouch. Rise needs an animator and doesn't check for it.
  chestArtWasSet = true;
}

void UIRewardChest::SetChest(int chest_num) {
  chest_lid_closed_spr->SetArt(ArtCollection::GetChestLidsClosed(chest_num));
  chest_lid_opened_spr->SetArt(ArtCollection::GetChestLidsOpened(chest_num));
  chest_root_spr->SetArt(ArtCollection::GetChestRoot(chest_num));
  chest_root_top_spr->SetArt(ArtCollection::GetChestRootTop(chest_num));
}

void UIRewardChest::SetCounter(int value) {
  counter = value;
  counter_label->SetText(std::to_string(value));
  // The badge of an empty chest fades.
  TweenAlpha::Begin(counter_scale->object(), value == 0 ? 0.3f : 0, value == 0 ? 0 : 1);
  if (value == 0 && chestAnimator) chestAnimator->GlowStop(false);
}

void UIRewardChest::SpendOneItem() { SetCounter(SafeSub(counter, 1)); }

// The jump ------------------------------------------------------------------------------------------------------------

Routine UIRewardChest::Jump(Component&, UIRewardChest& chest, float delay) {
  // Crouch comes before the delay, so PlayingNow is already set while the chest waits and Hide can
  // clear it.
  chest.Crouch();
  co_await Seconds{delay};
  if (!chest.PlayingNow) co_return;  // it was sent away while it waited
  AudioManager::Play(AudioList::ChestJump);
  chest.Rise();
  while (chest.chest_jump_anim_timer->Wait(static_cast<float>(Clock::SmoothDelta()))) co_await NextFrame();
  chest.Land();
  // The bounce starts 0.4 s before the Way ends. For a Way of 1 s that is 0.3 s of rising, 0.3 s
  // of waiting here, and the bounce at 0.6 s. The duration must be above about 0.57 s for any wait
  // to remain.
  co_await Seconds{kFallPart * chest.Way().duration - 0.4f};
  chest.Bounce();
}

void UIRewardChest::Crouch() {
  PlayingNow = true;
  if (!chestArtWasSet) SetChest(Chest::DefaultChest);
  isOpened = false;
  // An empty timer marks the first jump. The tweens join the group only then, so the test must
  // stay above the emplace below.
  if (!chest_jump_anim_timer) chest_jump_anim_tweens.AddTweeners({Way(), chest_scale_tween, main_alpha_tween});
  chest_jump_anim_tweens.ResetScaleFactor();
  chest_jump_anim_timer.emplace(kRisePart * Way().duration);
  // Bounce has left its own start and duration in this tween, so both are set again before the
  // tweens are rewound.
  chest_scale_tween->from = {0.3f, 0.3f};
  chest_scale_tween->duration = 1;
  GameTools::SetTweensToNull(
      true, {Way(), chest_scale_tween, chest_shadow_a, chest_shadow_scale, counter_scale, main_alpha_tween});
}

void UIRewardChest::Rise() {
  SetActive(true);
  GameTools::JustPlayTweenAnimationForward({main_alpha_tween, Way(), chest_scale_tween});
  chestAnimator->Jump();
  if (!reward_screen) return;
  reward_screen->footer_controller->Show();
  // A glow that is already half up or more carries on, so a second chest doesn't make it start
  // anew.
  if (reward_screen->back_glow->Factor() < 0.5f) reward_screen->back_glow->Restart();
  reward_screen->background_gradient->Show(false, true);
}

void UIRewardChest::Land() {
  // The shadow gets the time that is left of the Way, so both end together.
  chest_shadow_a->duration = chest_shadow_scale->duration = kFallPart * Way().duration;
  GameTools::JustPlayTweenAnimationForward({chest_shadow_a, chest_shadow_scale});
  if (!UseGlow || !reward_screen) return;
  reward_screen->new_chest_splash->HideRadiance();
  reward_screen->new_chest_splash->ShowSun(false, true);
  // The radiance grows only from its start, and goes back to its place only if it has left it.
  if (reward_screen->radiance_big_scale->Factor() == 0) reward_screen->radiance_big_scale->Restart();
  if (reward_screen->radiance_big_pos->Factor() != 0) reward_screen->radiance_big_pos->Restart(false);
}

void UIRewardChest::Bounce() {
  // Squashed to 70% of its height at full width, the chest springs back from there.
  chest_scale_tween->from = {1, 0.7f};
  chest_scale_tween->duration = 0.3f;
  GameTools::JustPlayTweenAnimationForward({chest_scale_tween, counter_scale});
  PlayingNow = false;
}

Task<> UIRewardChest::ArriveUnder(UIRewardSplashNewPrize& splash, Component& host) {
  splash.SetActive(true);
  splash.Show();
  co_await Seconds{1};
  ChestJumping(host, 0);
  // A touch made before the loop counts only if it is still held when the loop begins.
  co_await Seconds{1};
  while (!Touch::IsHeld()) co_await NextFrame();
  splash.Hide();
  co_await Seconds{0.5};
}

void UIRewardChest::SpeedUpAnimations() {
  if (!chest_jump_anim_timer) return;
  // Tweens and timer must hurry by the same factor, or Land would come at the wrong height. 1 /
  // 0.33 makes the timer run about three times as fast.
  chest_jump_anim_tweens.SetScaleFactor(kHurried);
  chest_jump_anim_timer->SetAmountPerDelta(1 / kHurried);
}

// The lid -------------------------------------------------------------------------------------------------------------

void UIRewardChest::Open() {
  // Crouch clears isOpened and Close doesn't, so the sound plays once for each jump, however many
  // items the lid opens for.
  if (!std::exchange(isOpened, true)) AudioManager::Play(AudioList::OpenChest);
  if (!chestAnimator) return;
  chestAnimator->Open();
  chestAnimator->GlowStart();
}

void UIRewardChest::PlayFireWork(bool new_card) {
  constexpr float kUnitsPerSpeed = 1000;
  chest_firework->speed = (new_card ? 1.5f : 0.7f) * kUnitsPerSpeed;
  chest_firework->rate = new_card ? 600 : 200;
  chest_firework->Play();
}

void UIRewardChest::Close() {
  // Only the first lid, the closed one, stays visible. An empty list is fine, as front() is then
  // never reached.
  for (const Ref<Object>& lid : chest_lids) lid->SetActive(lid == chest_lids.front());
  if (!chestAnimator) return;
  chestAnimator->GlowStop(true);
  chestAnimator->Set(chestAnimator->chestType);  // puts the lid back on
}

void UIRewardChest::Hide() {
  // A caller's UseGlow = false lasts only until the chest is hidden.
  UseGlow = true;
  PlayingNow = false;
  Close();
  SetActive(false);
}
