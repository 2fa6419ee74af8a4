#pragma once

#include <vector>

#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/effects/once/IAnimation.h"

/// Two lines rise one after the other, each before a glow, and fade again.
class LevelUpEffect : public Component, public IAnimation {
public:
  Ref<Object> line0, line1, backdrop0, backdrop1;
  Ref<ParticleEffect> particles;
  float duration0 = 0.6f, duration1 = 0.6f;  // how long each line takes to appear, and to fade
  float pause = 0.3f;                        // between the two
  FIELDS(LevelUpEffect, line0, line1, backdrop0, backdrop1, particles, duration0, duration1, pause)

  void OnCreated() override;
  void Play() override;
  void Stop() override;

private:
  Routine PlayFirst();
  Routine PlaySecond();
  void PlayBackFirst();
  Routine PlayBackSecond();
  std::vector<std::pair<Ref<Object>, Vec2>> initPositions;
};
