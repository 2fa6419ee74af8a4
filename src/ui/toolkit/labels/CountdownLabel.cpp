/*
 * Counts down to a moment on the real clock and rewrites the text only when the whole second
 * changes.
 */
#include "ui/toolkit/labels/CountdownLabel.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Clock.h"

void CountdownLabel::Start(double seconds) {
  end = Clock::Real() + seconds;
  Show(std::ceil(seconds));
}

void CountdownLabel::Show(double secondsLeft) {
  constexpr double kLongest = 1e12;
  // Capped before the cast, as a double too large for the integer would be undefined behaviour.
  shown = secondsLeft > 0 ? static_cast<std::int64_t>(std::min(secondsLeft, kLongest)) : 0;
  SetText(words(shown));
}

void CountdownLabel::OnFrame() {
  if (!end) return;
  // Rounded up: 2.3 seconds show as 3, and 0 appears only at the end.
  double left = std::ceil(*end - Clock::Real());
  if (left != static_cast<double>(shown)) Show(left);
  if (left > 0) return;
  Stop();
  // Called after Stop and through a copy, so the handler may call Start again or replace onEnd.
  if (auto ended = onEnd) ended();
}
