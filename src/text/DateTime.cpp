#include "text/DateTime.h"

#include <chrono>

namespace {

using namespace std::chrono;

constexpr std::int64_t secondsADay = 86400;

std::int64_t DayNumber(std::int64_t seconds) { return floor<days>(std::chrono::seconds(seconds)).count(); }

year_month_day Calendar(std::int64_t seconds) { return year_month_day(sys_days(days(DayNumber(seconds)))); }

int SecondOfDay(std::int64_t seconds) { return static_cast<int>(seconds - DayNumber(seconds) * secondsADay); }

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
    : seconds(sys_days(std::chrono::year(year) / month / day).time_since_epoch().count() * secondsADay + hour * 3600 +
              minute * 60 + second) {}

int DateTime::Year() const { return static_cast<int>(Calendar(seconds).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(seconds).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(seconds).day())); }
int DateTime::Hour() const { return SecondOfDay(seconds) / 3600; }
int DateTime::Minute() const { return SecondOfDay(seconds) / 60 % 60; }
int DateTime::Second() const { return SecondOfDay(seconds) % 60; }

int DateTime::DayOfWeek() const { return static_cast<int>(weekday(sys_days(days(DayNumber(seconds)))).c_encoding()); }

DateTime DateTime::Date() const { return DateTime(DayNumber(seconds) * secondsADay); }
