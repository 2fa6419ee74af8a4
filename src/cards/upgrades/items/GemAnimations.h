#pragma once

#include <functional>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"

/// Three gems whirl together and burst into a larger one, each time that it is shown.
class GemCombineAnimation : public Component {
public:
  Ref<Sprite> gem;
  std::vector<Ref<Sprite>> source;
  Ref<ParticleEffect> bright, flare, blow_sparks, vacuum_sparks;
  FIELDS(GemCombineAnimation, gem, source, bright, flare, blow_sparks, vacuum_sparks)

  void OnEnabled() override { Play(); }
  /// The size is that of the new gem.
  void Set(int gemType, int gemSize, std::function<void()> OnEndAnimation);

private:
  Routine Play();
  // The moments of the animation. It is silent, and the last one ends it.
  void PlayVacuumSound() {}
  void PlayBrightSound() {}
  void PlayBlowSound() {}
  void PlayShineSound();

  std::function<void()> endAnimation;
};

/// Light in a gem's colour that drifts around it.
class GemAuraAnimation : public Component {
public:
  std::vector<Ref<ParticleEffect>> particles;
  FIELDS(GemAuraAnimation, particles)

  void Set(int gemType, int gemSize, bool prewarm);
};
