#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Object.h"

/// Turns its object on and on.
class RotateObject : public Component {
public:
  float speed = 0;  // degrees a second
  Vec3 axis{0, 0, 1};
  FIELDS(RotateObject, speed)
  void OnFrame() override;
};

/// Shakes its object about its place for a while.
class ShakeUI : public Component {
public:
  float shakeDuration = 0;   // seconds left
  float shakeAmount = 1;     // units
  float decreaseFactor = 1;  // 2: half as long
  FIELDS(ShakeUI, shakeAmount, decreaseFactor)

  void SetShake(float duration) { shakeDuration = duration; }
  void OnCreated() override { originalPos = object().position; }
  void OnFrame() override;

private:
  Vec2 originalPos;
};
