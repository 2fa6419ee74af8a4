#pragma once

#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/effects/once/IAnimation.h"

/// A burning ball that flies from one place to another, bursts there and is gone.
class FireBall : public Component, public IAnimation {
public:
  Ref<ParticleEffect> explosion, fire, fireLocal;
  Ref<Object> icon;
  FIELDS(FireBall, explosion, fire, fireLocal, icon)

  void OnCreated() override;
  void Init(Vec2 from, Vec2 to, float duration);
  void Play() override;
  void Stop() override { object().Destroy(); }

private:
  void PutOut();
  void OnMoveComplete();
  Ref<TweenPosition> tween;
};
