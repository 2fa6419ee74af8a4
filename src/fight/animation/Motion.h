#pragma once

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "base/Color.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Routine.h"

/// How things move on the table. All run over a part of their time, 0 to 1.
namespace Motion {

/// Draws back a little, then leaps.
inline float Leap(float t) { return t * t * (2.4f * t - 1.4f); }
/// Arrives fast and comes to rest.
inline float Settle(float t) { return 1 - (1 - t) * (1 - t) * (1 - t); }
/// Goes a little too far and comes back.
inline float Overshoot(float t) { return 1 + 2.7f * std::pow(t - 1, 3.f) + 1.7f * (t - 1) * (t - 1); }

inline Color Between(Color from, Color to, float part) {
  part = std::clamp(part, 0.f, 1.f);
  auto mix = [part](int a, int b) { return static_cast<std::uint8_t>(a + std::lround((b - a) * part)); };
  return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

/// Degrees from the right, against the clock.
inline float AngleOf(Vec2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }

/// Shows every frame of a movement as a step of a routine; the last one is exactly 1.
inline Task<> Play(float seconds, std::function<void(float part)> show) {
  for (float left = seconds; left > 0;) {
    left -= static_cast<float>(Clock::SmoothDelta());
    show(std::clamp(1 - left / seconds, 0.f, 1.f));
    co_await NextFrame{};
  }
}

}  // namespace Motion
