#pragma once

#include <vector>

#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "ui/toolkit/effects/once/IAnimation.h"

/// A shield bursts: its parts spin away from the middle and fade.
class ShieldExplosionEffect : public Component, public IAnimation {
public:
  Ref<Object> shieldBase, particlesPanel;
  std::vector<Ref<Object>> part;
  Ref<ParticleEffect> particleSystem;
  float duration = 0.5f;
  float minDistance = 2.5f, maxDistance = 4;  // times a part's own distance from the middle
  float minRotation = 60, maxRotation = 180;
  FIELDS(ShieldExplosionEffect, shieldBase, particlesPanel, part, particleSystem, duration, minDistance, maxDistance,
         minRotation, maxRotation)

  void OnCreated() override;
  void OnFrame() override;
  void Play() override;
  /// The shield stays broken.
  void Stop() override;

private:
  struct PartData {
    Ref<Object> shieldPart;
    Vec2 initPosition;
  };
  Routine Burst();
  std::vector<PartData> shieldParts;
};
