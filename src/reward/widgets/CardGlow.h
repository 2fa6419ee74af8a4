#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"

/// The burst on a card whose level rises: all particle effects below its object.
class LevelUpParticle : public Component {
public:
  void Play();
  void Clear();

private:
  std::vector<Ref<ParticleEffect>> particles;
};

/// Lights that drift out from behind a card that is new or being improved.
class NewCardGlowAnimation : public Component {
public:
  Ref<ParticleEffect> glow;
  FIELDS(NewCardGlowAnimation, glow)

  /// A few, until it is hidden.
  void Show();
  /// Many, for a while.
  void TurnCardGlow(float duration);
  void NewCardGlow(float duration, float emissionRate) { TurnGlowProcess(duration, emissionRate); }
  void Hide();

private:
  Routine TurnGlowProcess(float duration, float emissionRate);
};
