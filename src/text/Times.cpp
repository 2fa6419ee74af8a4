/*
 * Turns durations and moments into the texts that players read. A duration in seconds is split
 * once into units, and each formatter then decides which units to show, whether to cut or round
 * up, and whether to use short letters or full words. Moments of the server are first moved to the
 * device's clock by their age, then shown as a time, a date or an age. Words come from the current
 * language, so the results change with it.
 */
#include "text/Times.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"

namespace {

constexpr std::int64_t minute = 60, hour = 3600, day = 86400;

/// A duration as its units show: hours within the day, minutes within the hour, seconds within the minute.
struct Duration {
  // `days` has to stay declared before `hours`: members are initialised in this order, and `hours`
  // is computed from `days`.
  std::int64_t days, hours, minutes, seconds, totalHours;

  // 90061 seconds split into 1 day, 1 hour, 1 minute and 1 second, with 25 total hours. Division
  // cuts toward zero, so a negative value gives units that are negative or zero.
  explicit Duration(std::int64_t value)
      : days(value / day),
        hours(value / hour - days * 24),
        minutes(value / minute - value / hour * 60),
        seconds(value % minute),
        totalHours(value / hour) {}
};

std::string Days(std::int64_t count) { return std::to_string(count) + Loc::Get("д"); }
std::string Hours(std::int64_t count) { return std::to_string(count) + Loc::Get("ч"); }
std::string Minutes(std::int64_t count) { return std::to_string(count) + Loc::Get("м"); }
std::string Seconds(std::int64_t count) { return std::to_string(count) + Loc::Get("с"); }

// Hours that are zero are left out: two full days show as days alone.
std::string DaysAndHours(const Duration& left) {
  return left.hours > 0 ? Days(left.days) + " " + Hours(left.hours) : Days(left.days);
}

std::string HoursAndMinutes(const Duration& left) {
  return left.minutes > 0 ? Hours(left.hours) + " " + Minutes(left.minutes) : Hours(left.hours);
}

/// A count with its full word.
using Words = std::string (*)(std::int64_t);

std::string Counted(std::int64_t count, Words word) { return std::to_string(count) + " " + word(count); }

// Russian uses the same form of the word after 0 as after 5, so that form's key serves here.
std::string NoTimeLeft() { return "0 " + Loc::Get("5 секунд"); }

// Leaves out seconds from one minute on, and minutes when they are zero: 3725 gives 1 hour and 2
// minutes, 119 gives 1 minute. Days aren't split off, so long durations show as many hours.
std::string HoursThenMinutes(std::int64_t value, Words minutes, Words seconds) {
  if (value < 1) return NoTimeLeft();
  if (value < minute) return Counted(value, seconds);
  Duration left(value);
  std::string text;
  if (value >= hour) text = Counted(left.totalHours, StringTools::GetProperNumeralString_Hours) + " ";
  if (left.minutes > 0) text += Counted(left.minutes, minutes);
  return text;
}

// From one minute on the smaller unit stays even at zero: 3600 gives 1 hour and 0 minutes, 60
// gives 1 minute and 0 seconds. Below a minute there are only seconds.
std::string AlwaysTwoUnits(std::int64_t value, Words minutes, Words seconds) {
  if (value < 1) return NoTimeLeft();
  Duration left(value);
  if (value >= hour)
    return Counted(left.totalHours, StringTools::GetProperNumeralString_Hours) + " " + Counted(left.minutes, minutes);
  if (value >= minute) return Counted(left.minutes, minutes) + " " + Counted(left.seconds, seconds);
  return Counted(value, seconds);
}

std::string DayAndMonth(DateTime moment) {
  return std::to_string(moment.Day()) + " " + StringTools::MonthShort(moment.Month());
}

std::string HourAndMinute(DateTime moment) { return fmt::format("{:02}:{:02}", moment.Hour(), moment.Minute()); }

/// A moment of the server on the device's clock.
DateTime OnThisClock(std::int64_t time, std::int64_t current) { return TimeTools::LocalNow() - SafeSub(current, time); }

using Week = std::array<const char*, 7>;

// The check also keeps a bad number from reading outside the array.
std::string DayOf(const Week& week, int day) { return day >= 0 && day < 7 ? Loc::Get(week[day]) : "unknown"; }

}  // namespace

// Shows the largest unit with the next one and cuts the rest. A zero is left out below days and
// hours but not below minutes: 7200 gives 2 hours alone, 120 gives 2 minutes and 0 seconds.
std::string StringTools::SecondsToCooldownTwoShortWord(std::int64_t value) {
  Duration left(value);
  if (value >= day) return DaysAndHours(left);
  if (left.hours >= 1) return HoursAndMinutes(left);
  if (left.minutes >= 1) return Minutes(left.minutes) + " " + Seconds(left.seconds);
  return Seconds(left.seconds);
}

std::string StringTools::SecondsToCooldownTwoShortWordLong(std::int64_t value) {
  return SecondsToCooldownTwoShortWord(value);
}

std::string StringTools::SecondsToCooldownTwoShortWord2(std::int64_t value, int onlyDaysShowLimit) {
  Duration left(value);
  if (value >= day) {
    // The limit itself still shows hours: with a limit of 3, 3 days and 5 hours keep both units,
    // while 4 days and 5 hours show 4 days. Zero or less turns the limit off.
    bool daysAlone = onlyDaysShowLimit > 0 && left.days > onlyDaysShowLimit;
    return daysAlone ? Days(left.days) : DaysAndHours(left);
  }
  if (left.hours >= 1) return HoursAndMinutes(left);
  return left.minutes >= 1 ? Minutes(left.minutes) : Seconds(left.seconds);
}

// May show three units. Zero hours are skipped between days and minutes, so 86700 gives 1 day and
// 5 minutes. Seconds appear only below one minute.
std::string StringTools::SecondsToCooldownAllShortWords(std::int64_t value) {
  Duration left(value);
  if (value >= day) return left.minutes > 0 ? DaysAndHours(left) + " " + Minutes(left.minutes) : DaysAndHours(left);
  if (left.hours >= 1) return HoursAndMinutes(left);
  return left.minutes >= 1 ? Minutes(left.minutes) : Seconds(left.seconds);
}

// Cuts instead of rounding: 7199 still shows 1 hour.
std::string StringTools::SecondsToOneShortWord(std::int64_t value) {
  Duration left(value);
  if (value >= day) return Days(left.days);
  if (left.hours >= 1) return Hours(left.hours);
  return left.minutes >= 1 ? Minutes(left.minutes) : Seconds(value);
}

std::string StringTools::SecondsToLongCooldownTwo(double value) {
  std::int64_t seconds = ToLong(value);
  Duration left(seconds);
  if (seconds >= day) return DaysAndHours(left);
  if (left.hours >= 1) return Hours(left.hours) + " " + Minutes(left.minutes);
  // Anything below one minute, zero and negative values included, shows as 1 minute.
  return Minutes(std::max<std::int64_t>(left.minutes, 1));
}

// Hours and minutes round up, so that a wait doesn't show as shorter than it is: 3601 gives 2
// hours and 61 gives 2 minutes. Days aren't rounded up: 90000 gives 1 day.
std::string StringTools::SecondsToLongCooldown(double value) {
  if (value >= day) return Days(ToLong(value / day));
  if (value >= hour) return Hours(ToLong(std::ceil(value / hour)));
  return Minutes(ToLong(std::ceil(value / minute)));
}

std::string StringTools::BanCooldown(double value) {
  // The division gives hours; above 9000 of them, which is 375 days, the ban reads as permanent.
  return value / minute / minute > 9000 ? Loc::Get("Навсегда") : SecondsToLongCooldown(value);
}

std::string StringTools::SecondsToCooldown(std::int64_t value) {
  if (value < minute) return std::to_string(std::max<std::int64_t>(value, 0)) + " " + Loc::Get("сек");
  Duration left(value);
  // Total hours, as days aren't shown here: 90000 gives 25 hours and 0 minutes.
  return value >= hour ? Hours(left.totalHours) + " " + Minutes(left.minutes) : Minutes(left.minutes);
}

std::string StringTools::SecondsToCooldownTwoFullWord(std::int64_t value) {
  return HoursThenMinutes(value, GetProperNumeralString_Minutes, GetProperNumeralString_Seconds);
}

// Differs from the plain variant only in the words for minutes and seconds; both take the same
// words for hours.
std::string StringTools::SecondsToCooldownTwoFullWordAccusative(std::int64_t value) {
  return HoursThenMinutes(value, GetProperNumeralString_MinutesAlternative, GetProperNumeralString_SecondsAlternative);
}

std::string StringTools::SecondsToCooldownTwoFullWord2(std::int64_t value) {
  return AlwaysTwoUnits(value, GetProperNumeralString_Minutes, GetProperNumeralString_Seconds);
}

std::string StringTools::SecondsToCooldownTwoFullWordAccusative2(std::int64_t value) {
  return AlwaysTwoUnits(value, GetProperNumeralString_MinutesAlternative, GetProperNumeralString_SecondsAlternative);
}

// Cuts to one unit and goes no higher than hours: 7199 gives 1 hour, 172800 gives 48 hours.
std::string StringTools::SecondsToCooldownOneFullWord(std::int64_t value) {
  if (value < 1) return NoTimeLeft();
  if (value >= hour) return Counted(value / hour, GetProperNumeralString_Hours);
  if (value >= minute) return Counted(value / minute, GetProperNumeralString_Minutes);
  return Counted(value, GetProperNumeralString_Seconds);
}

std::string StringTools::SecondsToLongCooldownTwoFullWords(std::int64_t value) {
  Duration left(value);
  std::string hours = Counted(left.hours, GetProperNumeralString_Hours);
  if (value >= day) {
    std::string days = Counted(left.days, GetProperNumeralString_Days);
    return left.hours > 0 ? days + " " + hours : days;
  }
  if (left.hours >= 1 && left.minutes <= 0) return hours;
  // Reached without a full hour or with minutes to show, so the lower bound of 1 only affects
  // durations under a minute.
  std::string minutes = Counted(std::max<std::int64_t>(left.minutes, 1), GetProperNumeralString_MinutesAlternative);
  return left.hours >= 1 ? hours + " " + minutes : minutes;
}

std::string StringTools::SecondsToLongCooldownFullWords(std::int64_t value, int words) {
  // Rounded before it is split, so that the last minute of an hour doesn't read as 60 minutes.
  auto upTo = [value](std::int64_t unit) { return Duration(SafeAdd(value, unit - 1) / unit * unit); };
  Duration left = upTo(minute);
  // When hours are the last unit that fits, the value is rounded up to full hours instead. With
  // one word, 3700 first becomes 3720, that is 1 hour and 2 minutes, and then 7200, which shows 2
  // hours. The new split may also carry into a day: 23.5 hours become 1 day.
  if (left.hours > 0 && words == (left.days >= 1 ? 2 : 1)) left = upTo(hour);
  std::string text;
  int shown = 0;
  if (left.days >= 1) {
    text = Counted(left.days, GetProperNumeralString_Days) + " ";
    shown = 1;
  }
  if (shown < words && left.hours > 0) {
    ++shown;
    text += Counted(left.hours, GetProperNumeralString_Hours) + " ";
  }
  // Days without hours end here even if words are left, so minutes never follow days directly.
  if (shown >= words || (left.days >= 1 && left.hours == 0)) return text;
  return text + Counted(left.minutes, GetProperNumeralString_MinutesAlternative);
}

std::string StringTools::SecondsToCooldownExpanded(std::int64_t value) {
  if (value < 0) return "";
  Duration left(value);
  // Hours run past 24 instead of turning into days: 90061 gives "25:01:01".
  return fmt::format("{:02}:{:02}:{:02}", left.totalHours, left.minutes, left.seconds);
}

std::string StringTools::CookDateTimeString(DateTime dt) {
  return fmt::format("{}-{:02}-{:02} {:02}:{:02}:{:02}", dt.Year(), dt.Month(), dt.Day(), dt.Hour(), dt.Minute(),
                     dt.Second());
}

// Meant for values from 0 up: 7 gives "07", and longer numbers stay as they are.
std::string StringTools::TwoCharInt(int val) { return val > 9 ? std::to_string(val) : "0" + std::to_string(val); }

std::string StringTools::MonthShort(int n) {
  constexpr std::array months = {"январь_кратко",   "февраль_кратко", "март_кратко",   "апрель_кратко",
                                 "май_кратко",      "июнь_кратко",    "июль_кратко",   "август_кратко",
                                 "сентябрь_кратко", "октябрь_кратко", "ноябрь_кратко", "декабрь_кратко"};
  // Months count from 1, the array from 0. Any other number gives an empty text without a lookup,
  // so it isn't recorded as a missing key.
  return n >= 1 && n <= 12 ? Loc::Get(months[n - 1]) : "";
}

// Only the age, `current` minus `timestamp`, counts: with 1000 and 400 the result is 600 seconds
// before the device's present time. Thus the device's zone applies, and an offset between the
// clocks cancels out.
std::string StringTools::ReturnDate(std::int64_t timestamp, std::int64_t current) {
  DateTime moment = OnThisClock(timestamp, current);
  return TwoCharInt(moment.Day()) + " " + MonthShort(moment.Month()) + ", " + HourAndMinute(moment);
}

std::string StringTools::ReturnDate(std::int64_t timestamp) { return ReturnDate(timestamp, timestamp); }

std::string StringTools::GetTimeByTimesatmps(std::int64_t time, std::int64_t current) {
  DateTime moment = OnThisClock(time, current);
  // Compares midnights, not ages: a moment a few minutes old already shows its date if midnight
  // lies in between.
  return moment.Date() == TimeTools::LocalNow().Date() ? HourAndMinute(moment) : DayAndMonth(moment);
}

std::string StringTools::GetTimeByTimesatmpsFormat(DateTime DT) {
  std::int64_t age = TimeTools::LocalNow() - DT;
  // Raised to at least 1, so a moment that is just now or still ahead reads as 1 second ago.
  if (age < minute) return Format(Loc::Get("0 сек назад"), std::max<std::int64_t>(age, 1));
  if (age < hour) return Format(Loc::Get("0 мин назад"), age / minute);
  if (age < day) return Format(Loc::Get("0 ч назад"), age / hour);
  // Ages are cut to full units, so this shows 1 to 13 days; older moments show their date.
  if (age < 14 * day) return Format(Loc::Get("0 дн назад"), age / day);
  return DayAndMonth(DT);
}

std::string StringTools::GetTimeByTimesatmpsFormat(std::int64_t time, std::int64_t current) {
  return GetTimeByTimesatmpsFormat(OnThisClock(time, current));
}

std::string StringTools::GetTimeByTimesatmpsFormat(const std::string& time, std::int64_t current) {
  // The text is taken as three hours ahead of UTC; subtracting them gives Unix seconds like those
  // of `current`.
  constexpr int kServerAhead = 3 * 3600;
  // These names hide the constants of this file, so `hour` and `minute` are no unit lengths within
  // this function.
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
  // Three fields, the date, are enough; a time that is absent stays at midnight. The starred part
  // skips one blank or "T" and isn't counted by sscanf.
  if (std::sscanf(time.c_str(), "%4d-%2d-%2d%*1[ T]%2d:%2d:%2d", &year, &month, &day, &hour, &minute, &second) < 3)
    return "";
  return GetTimeByTimesatmpsFormat(DateTime(year, month, day, hour, minute, second).seconds - kServerAhead, current);
}

// Days count from Sunday as 0, the same as DateTime::DayOfWeek.
std::string StringTools::GetWeekDays(int day) {
  return DayOf({"воскресенье", "понедельник", "вторник", "среда", "четверг", "пятница", "суббота"}, day);
}

// The preposition is part of the key, since Russian changes it with the day, as in "с
// понедельника" and "со вторника".
std::string StringTools::GetWeekDaysCaseFrom(int day) {
  return DayOf({"с воскресенья", "с понедельника", "со вторника", "со среды", "с четверга", "с пятницы", "с субботы"},
               day);
}

std::string StringTools::GetWeekDaysCaseTo(int day) {
  return DayOf({"по воскресенье", "по понедельник", "по вторник", "по среду", "по четверг", "по пятницу", "по субботу"},
               day);
}

std::string StringTools::GetWeekDaysCaseWhen(int day) {
  return DayOf({"в воскресенье", "в понедельник", "во вторник", "в среду", "в четверг", "в пятницу", "в субботу"}, day);
}
