#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Particles.h"
#include "shell/PanelPool.h"

/// What flies when a resource flies: one kind of particles each, to be copied.
class UIParticles : public Component, public UIRootNode {
public:
  Ref<ParticleEffect> Gold, Silver, Keys, Exp, Energy, Pumpkin, Snowflakes, Hearts, Ornaments, Gems, Goblins;
  Ref<ParticleEffect> Trail;  // sparks behind whatever flies
  FIELDS(UIParticles, Gold, Silver, Keys, Exp, Energy, Pumpkin, Snowflakes, Hearts, Ornaments, Gems, Goblins, Trail)

  /// An effect that looks the same, on an object of its own.
  static ParticleEffect& Copy(const ParticleEffect& effect, Object& parent);
};
