/*
 * Splits a count of seconds since the Unix epoch into calendar parts and builds one from them.
 * Each getter derives its part anew from the stored seconds, by way of DayNumber and SecondOfDay;
 * no time zone is applied.
 */
#include "text/DateTime.h"

#include <algorithm>
#include <chrono>

namespace {

using std::chrono::days, std::chrono::sys_days, std::chrono::weekday, std::chrono::year_month_day;

constexpr std::int64_t secondsADay = 86400;

/// A moment beyond the calendar counts as its first or last one.
std::int64_t InCalendar(std::int64_t seconds) {
  constexpr std::int64_t kYear1 = -62'135'596'800, kEndOf9999 = 253'402'300'799;
  return std::clamp(seconds, kYear1, kEndOf9999);
}

// Rounds down, not towards zero, so moments before the epoch fall on the right day: -1 is in day
// -1, at second 86399, which is 23:59:59.
std::int64_t DayNumber(std::int64_t seconds) { return floor<days>(std::chrono::seconds(InCalendar(seconds))).count(); }

year_month_day Calendar(std::int64_t seconds) { return year_month_day(sys_days(days(DayNumber(seconds)))); }

int SecondOfDay(std::int64_t seconds) {
  return static_cast<int>(InCalendar(seconds) - DayNumber(seconds) * secondsADay);
}

}  // namespace

// Hours, minutes and seconds are simply added, so hour 24 gives midnight of the next day.
DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
    : seconds(sys_days(std::chrono::year(year) / month / day).time_since_epoch().count() * secondsADay + hour * 3600 +
              minute * 60 + second) {}

int DateTime::Year() const { return static_cast<int>(Calendar(seconds).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(seconds).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(seconds).day())); }
int DateTime::Hour() const { return SecondOfDay(seconds) / 3600; }
int DateTime::Minute() const { return SecondOfDay(seconds) / 60 % 60; }
int DateTime::Second() const { return SecondOfDay(seconds) % 60; }

// Sunday is 0 and Saturday 6; day 0 of the epoch, a Thursday, gives 4.
int DateTime::DayOfWeek() const { return static_cast<int>(weekday(sys_days(days(DayNumber(seconds)))).c_encoding()); }

DateTime DateTime::Date() const { return DateTime(DayNumber(seconds) * secondsADay); }
