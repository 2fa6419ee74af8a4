#pragma once

#include "fight/animation/effects/FightEffect.h"

/// A green glow with rising crosses, on anything.
struct AnimationHealing {
  static constexpr float Time = 1;  // seconds

  static void Play(Object& target) { FightEffect::Spawn(target, FightEffect::kMarks, "healing", Time + 2); }
};
