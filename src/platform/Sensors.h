#pragma once

#include "base/Vector.h"

/// How the phone is being turned and held. A desktop lies still: both stay 0, and a test may move them.
struct Sensors {
  static inline Vec3 rotationRate;  // radians a second about each axis
  static inline Vec3 acceleration;  // in g; held upright, y is -1
};
