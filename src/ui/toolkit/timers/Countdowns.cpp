/*
 * Lets waits and tweens be hurried on by a factor, keeping each tween's own duration so that the
 * change can be undone.
 */
#include "ui/toolkit/timers/Countdowns.h"

#include <algorithm>

#include "engine/system/Console.h"

void ScaleableTimer::SetAmountPerDelta(float value) {
  if (value <= 0) Console::Error("SetAmountPerDelta can't be 0 or negative");
  amount_per_delta = value;
}

void ScaleableTweenerGroup::AddTweeners(const std::vector<Ref<Tween>>& tweens) {
  for (const Ref<Tween>& tween : tweens) {
    // Adding a tween twice would record its scaled duration as the default.
    if (!tween || std::ranges::find(tween_to_default_duration, tween, &std::pair<Ref<Tween>, float>::first) !=
                      tween_to_default_duration.end())
      continue;
    tween_to_default_duration.emplace_back(tween, tween->duration);
    // Latecomers join at the current pace.
    tween->duration *= scale_factor;
  }
}

void ScaleableTweenerGroup::SetScaleFactor(float scale) {
  scale_factor = scale;
  for (auto& [tween, duration] : tween_to_default_duration)
    if (tween) tween->duration = duration * scale;
}
