#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "reward/widgets/CardGlow.h"

class SmallCard;

/// The sparks over a small card that gains experience or a level.
class UIShopSmallCardsParticles : public Component {
public:
  Ref<LevelUpParticle> level_up_particle;
  Ref<TweenAlpha> level_up_glow;
  Ref<ParticleEffect> level_up_explosion, new_exp_particle, new_exp_particle_bonus;
  FIELDS(UIShopSmallCardsParticles, level_up_particle, level_up_glow, level_up_explosion, new_exp_particle,
         new_exp_particle_bonus)

  void LevelUp() { LevelUpProcess(); }
  void OnDisabled() override { level_up_glow->ToStart(); }

private:
  Routine LevelUpProcess();
};

/// Runs the bar of a small card up to more experience, level by level.
class CardLevelProgressor : public Component {
public:
  using Particles = Ref<UIShopSmallCardsParticles>;

  /// The gain rises from the bar in words.
  bool showsNumber = false;

  /// The card's own record is left to the caller.
  void Play(Ref<SmallCard> card, int oldExp, int newExp, Particles particles = nullptr, bool isBonusXP = false);

private:
  Routine Process(Ref<SmallCard> card, int oldExp, int newExp, Particles particles, bool isBonusXP);
  void ProcessNumber(Ref<SmallCard> card, int value, bool isBonusXP);
  Task<> BonusXP(int difExp, Ref<SmallCard> card, Particles particles, float duration);
};
