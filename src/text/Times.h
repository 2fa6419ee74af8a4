#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "text/DateTime.h"

/// Durations, dates and ages as players read them. Durations are in seconds.
namespace StringTools {

// With short units.

/// The two largest units: 2д 5ч, 5ч 30м, 5м 7с, 45с. The usual countdown.
std::string SecondsToCooldownTwoShortWord(std::int64_t value);
std::string SecondsToCooldownTwoShortWordLong(std::int64_t value);
/// The same without seconds beside minutes, and with days alone above the limit (0: no limit).
std::string SecondsToCooldownTwoShortWord2(std::int64_t value, int onlyDaysShowLimit);
/// 2д 5ч 30м.
std::string SecondsToCooldownAllShortWords(std::int64_t value);
std::string SecondsToOneShortWord(std::int64_t value);
/// 2д 5ч, 5ч 0м, and 1м for anything below a minute.
std::string SecondsToLongCooldownTwo(double value);
/// One unit, hours and minutes rounded up.
std::string SecondsToLongCooldown(double value);
/// The same, and "for ever" above 9000 hours.
std::string BanCooldown(double value);
/// 26ч 5м; below a minute 45 сек.
std::string SecondsToCooldown(std::int64_t value);

// With full words. The accusative follows "in" and "for".

/// 2 часа 5 минут; seconds only below a minute.
std::string SecondsToCooldownTwoFullWord(std::int64_t value);
std::string SecondsToCooldownTwoFullWordAccusative(std::int64_t value);
/// 2 часа 0 минут; 5 минут 7 секунд.
std::string SecondsToCooldownTwoFullWord2(std::int64_t value);
std::string SecondsToCooldownTwoFullWordAccusative2(std::int64_t value);
std::string SecondsToCooldownOneFullWord(std::int64_t value);
/// 2 дня 5 часов; at least a minute.
std::string SecondsToLongCooldownTwoFullWords(std::int64_t value);
/// At most `words` units among days, hours and minutes, the last one rounded up.
std::string SecondsToLongCooldownFullWords(std::int64_t value, int words);

// Clock and calendar.

/// 02:05:09; empty for a negative time.
std::string SecondsToCooldownExpanded(std::int64_t value);
/// 2024-01-05 09:07:03, for the server.
std::string CookDateTimeString(DateTime dt);
std::string TwoCharInt(int val);
/// "янв"; empty for what is no month.
std::string MonthShort(int n);

// Moments of the server. `current` is the server's time when it named them.

/// 05 янв, 09:07.
std::string ReturnDate(std::int64_t timestamp, std::int64_t current);
std::string ReturnDate(std::int64_t timestamp);
/// 09:07 today, else 5 янв.
std::string GetTimeByTimesatmps(std::int64_t time, std::int64_t current);
/// "5 мин назад"; from two weeks on 5 янв.
std::string GetTimeByTimesatmpsFormat(DateTime DT);
std::string GetTimeByTimesatmpsFormat(std::int64_t time, std::int64_t current);
/// `time` as the server writes it, "2024-01-05 09:07:03", three hours ahead; empty for anything else.
std::string GetTimeByTimesatmpsFormat(const std::string& time, std::int64_t current);

// Days of the week, Sunday 0 to Saturday 6.

std::string GetWeekDays(int day);
std::string GetWeekDaysCaseFrom(int day);  // since Monday
std::string GetWeekDaysCaseTo(int day);    // till Monday
std::string GetWeekDaysCaseWhen(int day);  // on Monday

}  // namespace StringTools
