#pragma once

#include "engine/scene/Clock.h"

/// Seconds that run down by themselves, also behind another screen and while the phone sleeps. It reads and is set like
/// a number; below zero it says how long ago the end was.
class Countdown {
public:
  Countdown(double seconds = 0) : end(Clock::Real() + seconds) {}
  operator double() const { return end - Clock::Real(); }

  /// For what happens again and again: true once the time has run out, which then begins anew.
  /// `if (nextLook.Every(5)) Queue(...)` in `OnFrame`.
  bool Every(double seconds) {
    if (*this > 0) return false;
    *this = seconds;
    return true;
  }

private:
  double end;
};
