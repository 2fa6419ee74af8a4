/*
 * Takes its objects and times from a layout and runs both swings on `mainPanel`.
 */
#pragma once

#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/effects/once/IAnimation.h"

/// A hammer swings down, strikes sparks and swings back.
class HammerEffect : public Component, public IAnimation {
public:
  Ref<Object> mainPanel, blurredHammer, normalHammer, particlesPanel;
  Ref<ParticleEffect> particles;
  float duration = 0.5f;         // of each swing
  // With the defaults a whole run takes 0.5 + 0.05 + 0.5 = 1.05 seconds.
  float impactDuration = 0.05f;  // between them
  FIELDS(HammerEffect, mainPanel, blurredHammer, normalHammer, particlesPanel, particles, duration, impactDuration)

  void OnCreated() override;
  void Play() override;
  void Stop() override;

private:
  void OnImpact();
  Routine PlayReverse();
  void ShowBlurred(bool isBlurred);
  Ref<TweenPosition> tweenPos;
  Ref<TweenRotation> tweenRot;
  // True from the impact to the end of the back swing; tells OnImpact which swing has ended.
  bool isReverse = false;
};
