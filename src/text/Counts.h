#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

/// Numbers as players read them.
namespace FormatStringTool {

/// 1234567 as 1 234 567, with the separator of the current language. Below 1000 plain digits.
std::string ToStringWithSpaces(std::int64_t value);
/// Reads such a text back, or plain digits; false and 0 for anything else.
bool TryParseWithSpaces(std::string_view value, int& result);
/// Up to seven digits, with the decimal sign of the current language: 2,5.
std::string ToStringWithFraction(float value);

}  // namespace FormatStringTool

/// Counts in words and short numbers. A word comes without its number: callers write "{0} {1}".
namespace StringTools {

/// The form for 1, for 2 to 4, or for 5 and more: 21 день, 22 дня, 25 дней.
std::string GetProperNumeralString(std::int64_t count, std::string_view item_1, std::string_view item_2_4,
                                   std::string_view item_5_20);
std::string GetProperNumeralString_Days(std::int64_t count);
std::string GetProperNumeralString_Hours(std::int64_t count);
std::string GetProperNumeralString_HoursLeft(std::int64_t count);  // holds {0} for the number
std::string GetProperNumeralString_Minutes(std::int64_t count);
std::string GetProperNumeralString_MinutesLeft(std::int64_t count);         // holds {0} for the number
std::string GetProperNumeralString_MinutesAlternative(std::int64_t count);  // "in a minute": accusative
std::string GetProperNumeralString_Seconds(std::int64_t count);
std::string GetProperNumeralString_SecondsAlternative(std::int64_t count);
std::string GetProperNumeralString_Gold(std::int64_t count);
std::string GetProperNumeralString_Silver(std::int64_t count);
std::string GetProperNumeralString_Keys(std::int64_t count);
std::string GetProperNumeralString_Particles(std::int64_t count);  // with the number

/// A simpler rule that looks at the last digit only: 111 takes the form for 1.
std::string GetNumericSentense(std::int64_t num, std::string_view str_1, std::string_view str_2,
                               std::string_view str_5);
/// One of three forms by the number modulo 20; empty when there are fewer.
std::string GetNumericVerb(std::int64_t value, std::span<const std::string> verb);

/// 12345 as 12К and 1234567 as 1.23М; in full below `minValue`. `format` is a pattern for the thousands ("0.0").
std::string CookNumStringShort(std::int64_t value, std::string_view format, std::int64_t minValue);
/// 1999 as 1.9К: one decimal, rounded down.
std::string CookNumStringShort2(std::int64_t value);
/// 12345 as "12.35 тыс."
std::string CookNumString(std::int64_t value);
std::string SeparateNumeralString(std::int64_t value);
/// 1234567 as 1'234'567.
std::string SplitNumeralString(std::int64_t value);

/// The size of a chest or booster.
std::string GetBusterName(int id);
std::string GetClanRankName(int id);
/// By the server's name of a rank ("LEADER"), in capitals; empty for an unknown one.
std::string GetClanRankName(std::string_view rank);

}  // namespace StringTools
