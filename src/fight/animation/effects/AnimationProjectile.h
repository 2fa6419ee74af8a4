#pragma once

#include "engine/layout/Fields.h"
#include "fight/animation/effects/EffectRanges.h"

/// Marks the part of a projectile that vanishes when it arrives; its trail fades behind it.
class AnimationRemovableCore : public Component {};

/// One shot. Its children "flare", "projectile" and "impact" show at the start, on the way and at the end; any of them
/// may be missing.
class AnimationProjectile : public Component {
public:
  float time = 0.4f;  // seconds of flight
  bool need_rotation = false, need_rotation_flare = true;
  FIELDS(AnimationProjectile, time, need_rotation, need_rotation_flare)

  Routine Play(FightShootingRange::Settings settings);
  void ShowImpact(Vec2 place, float angle);
  void OnCreated() override;

private:
  Ref<Object> flare_object, projectile_template, impact_template;
};
