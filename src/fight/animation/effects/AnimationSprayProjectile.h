#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"

/// A jet out of a card: its child "spray" upward, or "spray_reversed" downward.
class AnimationSprayProjectile : public Component {
public:
  float time = 0.4f;  // seconds
  FIELDS(AnimationSprayProjectile, time)

  void Play() { Spray(object().Find("spray")); }
  void PlayReversed() { Spray(object().Find("spray_reversed")); }
  void OnEnabled() override;

private:
  Routine Spray(Ref<Object> jet);
  bool hasBegun = false;
};
