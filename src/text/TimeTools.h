#pragma once

#include <cstdint>
#include <functional>

#include "text/DateTime.h"

/// The server's clock as the client knows it: set by every answer, counted on in between.
class TimeTools {
public:
  /// Unix seconds; 0 until the first answer.
  static std::int64_t ServerTime;
  /// Takes the time of an answer. It is kept between the years 1970 and 9999, so that durations can be added to it.
  static void SetServerTime(std::int64_t timestamp);
  /// From now to a moment that the server named; negative once it has passed.
  static std::int64_t SecondsUntil(std::int64_t timestamp) { return SafeSub(timestamp, ServerTime); }

  /// Once a frame, with the real time since the last one: the clock goes on by whole seconds.
  static void Tick(double seconds);

  static DateTime ServerDateTime() { return GetDateTimeFromTimestamp(ServerTime); }
  static DateTime GetDateTimeFromTimestamp(std::int64_t timestamp) { return DateTime(timestamp); }
  static std::int64_t GetTimestampFromDateTime(DateTime datetime) { return datetime.seconds; }
  /// A moment of the server on the device's clock.
  static DateTime GetLocalTimeFromServerTimestamp(std::int64_t timestamp);
  /// To the nearest half hour.
  static DateTime RoundOffDateTimeMinutes(DateTime dt);

  /// The device's clock in its time zone. The start-up may put another clock here.
  static std::function<DateTime()> LocalNow;

private:
  static double timer;  // seconds to the next tick
};
