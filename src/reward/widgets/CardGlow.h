#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"

/// The burst on a card whose level rises: all particle effects below its object.
class LevelUpParticle : public Component {
public:
  void Play();
  void Clear();

private:
  std::vector<Ref<ParticleEffect>> particles;
};

/// Sparks that drift out from behind a card that is new or being improved, and a light that swells while it turns.
class NewCardGlowAnimation : public Component {
public:
  Ref<ParticleEffect> glow;
  Ref<TweenAlpha> halo;
  FIELDS(NewCardGlowAnimation, glow, halo)

  /// A few, until it is hidden.
  void Show();
  /// Many, for a while.
  void TurnCardGlow(float duration);
  void NewCardGlow(float duration, float emissionRate) { TurnGlowProcess(duration, emissionRate); }
  void Hide();

private:
  Routine TurnGlowProcess(float duration, float emissionRate);
};
