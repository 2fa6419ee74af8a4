#pragma once

#include <cstdint>
#include <cstdlib>

#include "engine/scene/Clock.h"

/// The seconds that an offer still runs. The server tells them with every answer; a little more or less than what is
/// counted already changes nothing, so that the player sees no jumps.
class OfferCountdown {
public:
  int deltaSeconds = 5;
  std::int64_t secondsLeft = 0;

protected:
  /// True when it counts anew.
  bool SetSeconds(std::int64_t seconds) {
    if (seconds > deltaSeconds && std::abs(seconds - secondsLeft) <= deltaSeconds) return false;
    secondsLeft = seconds;
    return true;
  }
  /// Once a frame; true when another second has gone.
  bool CountDown() {
    if (secondsLeft < 1 || (timer += Clock::Delta()) < 1) return false;
    timer = 0;
    --secondsLeft;
    return true;
  }

private:
  double timer = 0;
};
