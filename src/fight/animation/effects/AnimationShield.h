#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"

/// The shield before a card, which takes the next hit in its place.
class AnimationShield : public Component {
public:
  std::vector<Ref<ParticleEffect>> core_particles, activation_particles;
  Ref<TweenAlpha> shadow;
  FIELDS(AnimationShield, core_particles, activation_particles, shadow)

  void ActivateShield();
  /// It breaks and fades.
  void DisableShield();
  void DestroyShield() { object().Destroy(); }
  void OnEnabled() override;

private:
  Routine Activating();
  bool is_disable = false;
};
