/*
 * Interpolates a number linearly over the frames until the time is up.
 */
#include "ui/toolkit/labels/CountTo.h"

#include <algorithm>

#include "engine/scene/Clock.h"

Task<> CountTo(double from, double to, float seconds, std::function<void(double value)> show) {
  for (double time = 0; time <= seconds;) {
    time += Clock::Delta();
    // From 100 to 200 in 0.5 seconds, 150 shows at 0.25. With 0 seconds `to` shows at once.
    show(time < seconds ? from + (to - from) * time / seconds : to);
    co_await NextFrame();
  }
}
