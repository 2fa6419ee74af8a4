#pragma once

#include <functional>

#include "base/Event.h"
#include "engine/scene/Routine.h"

/// Paces a request that the game can't go on without. While the answers stay unusable the pauses grow, and from the
/// third on the player is told. The message goes when this object does.
///
///     for (Retry retry(1); !IsLoaded();) {
///       Load();
///       co_await retry.Pause(IsLoaded);
///     }
class Retry {
public:
  /// `firstPause` is in seconds.
  explicit Retry(double firstPause);
  Retry(const Retry&) = delete;
  Retry& operator=(const Retry&) = delete;
  ~Retry();

  /// Waits until it is time for the next attempt, or until `hasWorked`.
  Task<> Pause(std::function<bool()> hasWorked = {});

private:
  double pause;
  int failures = 0;

  bool hasErrorCode = false;  // since the last pause ended
  Subscription errorCodes;
};
