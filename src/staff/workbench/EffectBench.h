#pragma once

#include <array>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"

class AnimationDeath;
class FightEnchantRange;
class FightShootingRange;
class UIFightCard;

// Panels on which a developer plays single effects outside a fight. Nothing in the game opens them; the gallery does.

/// The small ones below, side by side.
class TestEffectBench : public Component {
public:
  FIELDS(TestEffectBench)
};

/// Shatters a card, and brings it back.
class TestDeathRange : public Component {
public:
  Ref<Object> target;
  FIELDS(TestDeathRange, target, Play)

  void OnStart() override;
  Routine Play();

private:
  Ref<AnimationDeath> anim;
};

class TestEnchantRange : public Component {
public:
  Ref<Object> target;
  std::string effect;  // a template of EffectEnchants
  float time = 2;      // seconds until it is destroyed
  FIELDS(TestEnchantRange, target, effect, time, PlayEnchant)

  void PlayEnchant();
};

class TestShieldRange : public Component {
public:
  Ref<Object> target;
  std::string effect;  // a template of EffectMarks
  FIELDS(TestShieldRange, target, effect, Play)

  Routine Play();
};

class TestSprayRange : public Component {
public:
  Ref<Object> target, target_reversed;
  std::string effect;  // a template of EffectMarks
  FIELDS(TestSprayRange, target, target_reversed, effect, Play, PlayReversed)

  void Play();
  void PlayReversed();
};

/// Holds a move's timer, to be looked at.
class TestFightTimer : public Component {
public:
  Ref<Widget> timer;
  float timerValue = 0;  // seconds
  FIELDS(TestFightTimer, timer, timerValue)
};

/// Plays its particles again and again.
class TestParticleStarter : public Component {
public:
  Ref<ParticleEffect> particle_system;
  float loop_time = 5;
  FIELDS(TestParticleStarter, particle_system, loop_time)

  void OnFrame() override;

private:
  float timer = 0;
};

/// Reports a purchase of each of the store's products to the analytics. Its light is red while that runs.
class TestPanel_Facebook : public Component {
public:
  Ref<Sprite> indicator;
  FIELDS(TestPanel_Facebook, indicator, RunFacebookPurchaseEventTest)

  void RunFacebookPurchaseEventTest();
};

/// Plays the attacks of the cards that have one of their own.
class TestUniqueAnimations : public Component {
public:
  Ref<FightEnchantRange> enchant_range;
  Ref<FightShootingRange> shooting_range;
  std::vector<Ref<Object>> enemy_place;
  Ref<Object> my_place;
  Ref<Label> info_label;
  FIELDS(TestUniqueAnimations, enemy_place, my_place, info_label, OnCard1, OnCard2, OnCard3, OnCard4, OnNextAnimation,
         OnPreviousAnimation)

  int current_animation_card_id = 1;

  void OnStart() override;
  void OnCard1() { Attack(0); }
  void OnCard2() { Attack(1); }
  void OnCard3() { Attack(2); }
  void OnCard4() { Attack(3); }
  void OnNextAnimation() { Step(1); }
  void OnPreviousAnimation() { Step(-1); }

private:
  void Attack(int index);
  void Step(int way);
  void ShowInfo();

  std::vector<Ref<UIFightCard>> enemy_cards;
  Ref<UIFightCard> my_card;
};

struct TestUniqueAnimationsController {
  static constexpr std::array cards_with_inuque{1, 2, 3, 5, 7, 9, 18};

  static void PlayAnimation(int id, UIFightCard& attacker, UIFightCard& defender, TestUniqueAnimations& panel);
};
