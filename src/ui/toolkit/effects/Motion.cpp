/*
 * Moves objects a little on every frame: one component adds a steady turn about an axis, the other
 * jumps to random points around a fixed centre until its time runs out.
 */
#include "ui/toolkit/effects/Motion.h"

#include <cmath>
#include <numbers>

#include "base/Random.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"

LAYOUT_COMPONENT(RotateObject)
LAYOUT_COMPONENT(ShakeUI)

void RotateObject::OnFrame() {
  float turn = speed * static_cast<float>(Clock::SmoothDelta());
  Vec3& rotation = object().rotation;
  rotation = {rotation.x + axis.x * turn, rotation.y + axis.y * turn, rotation.z + axis.z * turn};
}

void ShakeUI::OnFrame() {
  if (shakeDuration <= 0) {
    shakeDuration = 0;
    object().position = originalPos;
    return;
  }
  double angle = Random::Between(0, 2 * std::numbers::pi);
  // The cube root favours points far from the centre: a random 0.125 already gives half of
  // `shakeAmount`.
  double distance = std::cbrt(Random::Value()) * shakeAmount;
  object().position = originalPos + Vec2{static_cast<float>(std::cos(angle) * distance),
                                         static_cast<float>(std::sin(angle) * distance)};
  shakeDuration -= static_cast<float>(Clock::Delta()) * decreaseFactor;
}
