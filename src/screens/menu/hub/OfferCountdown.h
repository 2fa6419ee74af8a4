#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <utility>

#include "engine/scene/Countdown.h"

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
    end = static_cast<double>(seconds);
    return true;
  }
  /// Once a frame; true when the whole seconds have changed.
  bool CountDown() {
    auto left = static_cast<std::int64_t>(std::ceil(std::max<double>(end, 0)));
    return std::exchange(secondsLeft, left) != left;
  }

private:
  Countdown end;
};
