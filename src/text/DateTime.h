#pragma once

#include <compare>
#include <cstdint>
#include <string>

#include "base/SafeMath.h"

/// A date with a time of day, to the second. It knows no time zone: the clock that it was read from gives it meaning.
struct DateTime {
  std::int64_t seconds = 0;  // since 1970-01-01 00:00:00 of the same clock

  DateTime() = default;
  explicit DateTime(std::int64_t seconds) : seconds(seconds) {}
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  int Year() const;
  int Month() const;  // 1 to 12
  int Day() const;    // 1 to 31
  int Hour() const;
  int Minute() const;
  int Second() const;
  int DayOfWeek() const;  // Sunday 0 to Saturday 6
  /// Midnight of the same day.
  DateTime Date() const;

  DateTime operator+(std::int64_t later) const { return DateTime(SafeAdd(seconds, later)); }
  DateTime operator-(std::int64_t earlier) const { return DateTime(SafeSub(seconds, earlier)); }
  std::int64_t operator-(DateTime other) const { return SafeSub(seconds, other.seconds); }
  auto operator<=>(const DateTime&) const = default;
};
