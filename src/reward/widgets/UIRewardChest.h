#pragma once

#include <optional>

#include "data/Chest.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/timers/Countdowns.h"

class ChestAnimated;
class RewardStage;
class UIRewardSplashNewPrize;

/// A chest that jumps in, tells how many things it holds, and opens for each of them. Any screen may have one:
/// `<object name="chest"/>`.
class UIRewardChest : public Component {
public:
  Ref<TweenScale> counter_scale, chest_scale_tween, chest_shadow_scale;
  Ref<TweenAlpha> main_alpha_tween, chest_shadow_a;
  Ref<Label> counter_label;
  Ref<Object> art_holder;
  std::vector<Ref<Object>> chest_lids;  // of the still chest: closed, opened
  Ref<Sprite> chest_lid_opened_spr, chest_lid_closed_spr, chest_root_spr, chest_root_top_spr;
  Ref<ParticleEffect> chest_firework;
  Ref<TweenPosition> chest_pos_tween;  // of the whole widget: it ends where the chest lands, and times the jump
  FIELDS(UIRewardChest, counter_scale, chest_scale_tween, chest_shadow_scale, main_alpha_tween, chest_shadow_a,
         counter_label, art_holder, chest_lids, chest_lid_opened_spr, chest_lid_closed_spr, chest_root_spr,
         chest_root_top_spr, chest_firework)

  Ref<RewardStage> reward_screen;  // for the reward screen's own chest, whose jump also works its lights
  Ref<ChestAnimated> chestAnimator;
  std::optional<Chest> currentChestType;
  bool PlayingNow = false;  // from the start of a jump until the chest has landed
  bool UseGlow = true;
  bool chestArtWasSet = false;

  /// `chest_pos_tween`, also before the chest has been shown.
  TweenPosition& Way();

  void SetChest(const Chest& chest_type);
  /// A chest of still pictures.
  void SetChest(int chest_num);
  int Counter() const { return counter; }
  void SetCounter(int value);
  void SpendOneItem();

  /// Runs on `host`, since the chest is hidden while it waits.
  void ChestJumping(Component& host, float delay) { Jump(host, *this, delay); }
  /// The splash shows and the chest jumps in; it ends when a touch has sent the splash away.
  Task<> ArriveUnder(UIRewardSplashNewPrize& splash, Component& host);
  void SpeedUpAnimations();
  bool IsOpened() const { return isOpened; }
  void Open();
  void PlayFireWork(bool new_card);
  void Close();
  void Hide();

  void OnCreated() override { Way(); }

private:
  static Routine Jump(Component& host, UIRewardChest& chest, float delay);
  void Crouch();
  void Rise();
  void Land();
  void Bounce();

  int counter = 0;
  bool isOpened = false;
  std::optional<ScaleableTimer> chest_jump_anim_timer;
  ScaleableTweenerGroup chest_jump_anim_tweens;
};
