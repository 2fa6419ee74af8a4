/*
 * Turns numbers into the text players read: grouped digits, shortened thousands and millions, and
 * words in the form a count asks for. Separators, words and suffixes mostly come from Loc, so
 * results change with the current language. The word functions share one path:
 * GetProperNumeralString picks one of three Russian terms, and Word looks that term up for
 * translation. IsSingular holds the one difference between Russian and other languages.
 */
#include "text/Counts.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf8.h"
#include "text/Loc.h"
#include "text/VUI_Localization.h"

namespace {

/// The character between groups of digits: its code in hexadecimal stands in the table of each language.
std::string GetFormatWithSpace() {
  const std::string& code = Loc::Get("NumberGroupSeparator");
  std::uint32_t character = 0;
  auto [end, error] = std::from_chars(code.data(), code.data() + code.size(), character, 16);
  // The code must be exactly four hexadecimal digits: "002C" gives a comma, while "2C" or "0x20"
  // falls back to the no-break space.
  if (error != std::errc() || code.size() != 4 || end != code.data() + code.size()) character = 0x00A0;
  return utf8text::FromCodePoints(std::u32string(1, static_cast<char32_t>(character)));
}

std::string Grouped(std::int64_t value, std::string_view separator) {
  std::string digits = std::to_string(value);
  int first = value < 0 ? 1 : 0;
  // Goes from the right, so an insertion does not shift the places still to come. The bound leaves
  // the sign alone: -123 stays as it is, and -1234567 gets separators before 567 and 234.
  for (int at = static_cast<int>(digits.size()) - 3; at > first; at -= 3) digits.insert(at, separator);
  return digits;
}

/// Thousands in the caller's pattern: its zeros are digits that always show, its "#" those that may be left out.
std::string InPattern(float value, std::string_view pattern) {
  // The part before the point has no influence; the length of the part after it sets the
  // precision. With "0.0#", 12.5 is first "12.50" and then "12.5"; with "0.##", 12 goes from
  // "12.00" to "12." and loses the point too.
  auto point = pattern.find('.');
  std::string_view decimals = point == pattern.npos ? "" : pattern.substr(point + 1);
  std::string text = fmt::format("{:.{}f}", value, static_cast<int>(decimals.size()));
  auto always = std::ranges::count(decimals, '0');
  for (auto left = static_cast<std::ptrdiff_t>(decimals.size()); left > always && text.back() == '0'; --left)
    text.pop_back();
  if (text.ends_with('.')) text.pop_back();
  return text;
}

/// Without zeros at its end: 1.23, 1.2, 2.
std::string AtMostTwoDecimals(double value) { return fmt::format("{}", std::nearbyint(value * 100) / 100); }

std::string OneDecimalDown(std::int64_t value) {
  // Gives thousands: 1999 becomes 19.99, is floored to 19 and ends as 1.9. A whole result has no
  // decimal, so 2000 gives "2".
  return fmt::format("{}", std::floor(static_cast<float>(static_cast<double>(value) / 100)) / 10.0);
}

/// Where Russian says "21 день", other languages keep the form for one to one alone.
bool IsSingular(std::int64_t count) {
  // The count itself is not tested for Russian, because callers ask only once their remainder has
  // come out as 1.
  bool inRussian = VUI_Localization::currentLangCode() == 1 || VUI_Localization::currentLangCode() == -1;
  return inRussian || count == 1;
}

/// A word in its form for a count, from the terms of its three forms.
std::string Word(std::int64_t count, std::string_view one, std::string_view few, std::string_view many) {
  // The form is picked among the Russian terms before translation, so every term needs its own
  // entry in the tables. A digit within a term belongs to the key and does not tell the count.
  return Loc::Get(StringTools::GetProperNumeralString(count, one, few, many));
}

}  // namespace

std::string FormatStringTool::ToStringWithSpaces(std::int64_t value) {
  // Negative numbers also take the plain branch: -5000 gets no separator here.
  return value > 999 ? Grouped(value, GetFormatWithSpace()) : std::to_string(value);
}

std::string FormatStringTool::ToStringWithFraction(float value) {
  // Seven significant digits, without zeros at the end. Larger numbers turn to an exponent:
  // 12345678 gives 1.234568e+07.
  std::string text = fmt::format("{:.7g}", value);
  if (auto point = text.find('.'); point != text.npos) text.replace(point, 1, Loc::Get("DecimalSeparator"));
  return text;
}

bool FormatStringTool::TryParseWithSpaces(std::string_view value, int& result) {
  std::string digits(value);
  std::string separator = GetFormatWithSpace();
  // Starts at 1, so a separator in front of the number is not removed. The groups' length is not
  // checked: two digits, a separator and two digits read as one number of four.
  for (auto at = digits.find(separator, 1); at != digits.npos; at = digits.find(separator, at))
    digits.erase(at, separator.size());
  std::string_view text = digits, blank = " \t\r\n";
  // For blank text the search gives npos, and npos + 1 wraps to 0, which leaves an empty view; the
  // min below covers the same case.
  text = text.substr(0, text.find_last_not_of(blank) + 1);
  text.remove_prefix(std::min(text.find_first_not_of(blank), text.size()));
  // "+-5" keeps its plus, since without it the rest would pass as -5.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  std::optional<int> number = ParseInt(text);
  result = number.value_or(0);
  return number.has_value();
}

std::string StringTools::GetProperNumeralString(std::int64_t count, std::string_view item_1, std::string_view item_2_4,
                                                std::string_view item_5_20) {
  // The last two digits decide first, so that 11 to 19 take the form for 5: 111 leaves 11. From 20
  // on the last digit decides: 121 leaves 21, then 1, which is the form for 1 in Russian and the
  // form for 5 elsewhere. Zero takes the form for 5.
  std::int64_t rest = count % 100;
  if (rest >= 20) rest %= 10;
  if (rest == 1) return std::string(IsSingular(count) ? item_1 : item_5_20);
  return std::string(rest == 0 || rest >= 5 ? item_5_20 : item_2_4);
}

std::string StringTools::GetProperNumeralString_Days(std::int64_t count) {
  return Word(count, "1 день", "2 дня", "5 дней");
}

std::string StringTools::GetProperNumeralString_Hours(std::int64_t count) {
  return Word(count, "1 час", "2 часа", "5 часов");
}

std::string StringTools::GetProperNumeralString_HoursLeft(std::int64_t count) {
  return Word(count, "Остался 1 час", "Осталось 2 часа", "Осталось 5 часов");
}

std::string StringTools::GetProperNumeralString_Minutes(std::int64_t count) {
  return Word(count, "1 минута", "2 минуты", "5 минут");
}

std::string StringTools::GetProperNumeralString_MinutesLeft(std::int64_t count) {
  return Word(count, "Осталась 1 минута", "Осталось 2 минуты", "Осталось 5 минут");
}

std::string StringTools::GetProperNumeralString_MinutesAlternative(std::int64_t count) {
  return Word(count, "1 минуту", "2 минуты", "5 минут");
}

std::string StringTools::GetProperNumeralString_Seconds(std::int64_t count) {
  return Word(count, "1 секунда", "2 секунды", "5 секунд");
}

std::string StringTools::GetProperNumeralString_SecondsAlternative(std::int64_t count) {
  return Word(count, "1 секунду", "2 секунды", "5 секунд");
}

std::string StringTools::GetProperNumeralString_Gold(std::int64_t count) {
  return Word(count, "1 золото", "2 золота", "5 золота");
}

std::string StringTools::GetProperNumeralString_Silver(std::int64_t count) {
  return Word(count, "1 серебро", "2 серебра", "5 серебра");
}

std::string StringTools::GetProperNumeralString_Keys(std::int64_t count) {
  return Word(count, "ключ", "ключа", "ключей");
}

std::string StringTools::GetProperNumeralString_Particles(std::int64_t count) {
  // The number goes in after the form is chosen, so each translation needs its {0}.
  return Format(Word(count, "1 частичка", "2 частички", "5 частичек"), count);
}

std::string StringTools::GetNumericSentense(std::int64_t num, std::string_view str_1, std::string_view str_2,
                                            std::string_view str_5) {
  std::int64_t digit = num % 10;
  // Just 11 to 19 themselves are excepted, not 111 to 119. Zero and negative numbers have a digit
  // below 1 and take str_5.
  if ((num >= 11 && num <= 19) || digit < 1 || digit > 4) return std::string(str_5);
  if (digit == 1) return std::string(IsSingular(num) ? str_1 : str_5);
  return std::string(str_2);
}

std::string StringTools::GetNumericVerb(std::int64_t value, std::span<const std::string> verb) {
  if (verb.size() < 3) return "";
  // The sign does not matter: -21 and 21 both leave 1. The size is checked above because all three
  // places may be read.
  std::int64_t rest = std::abs(value % 20);
  if (rest == 1) return IsSingular(std::abs(value)) ? verb[0] : verb[2];
  return rest >= 2 && rest <= 4 ? verb[1] : verb[2];
}

std::string StringTools::CookNumStringShort(std::int64_t value, std::string_view format, std::int64_t minValue) {
  // A minValue below 1000 switches shortening off, so the thousands below are at least 1.
  if (value < minValue || minValue < 1000) return FormatStringTool::ToStringWithSpaces(value);
  std::int64_t thousands = value / 1000;
  // The pattern is not used for millions. 1234567 is cut to 1234 thousands and shown as 1.23, but
  // 1999999 gives 1.999, which rounds up to 2.
  if (value >= 1'000'000) return AtMostTwoDecimals(static_cast<double>(thousands) / 1000) + Loc::Label("М");
  // Without a pattern the thousands are cut, with one they are rounded: 12999 gives 12 here, and
  // 13.0 below for "0.0".
  if (format.empty()) return std::to_string(thousands) + Loc::Label("К");
  return InPattern(static_cast<float>(value) / 1000, format) + Loc::Label("К");
}

std::string StringTools::CookNumStringShort2(std::int64_t value) {
  if (value < 1000) return std::to_string(value);
  // OneDecimalDown counts in thousands, so millions are divided by 1000 beforehand: 1234567
  // becomes 1234 and then 1.2.
  return value < 1'000'000 ? OneDecimalDown(value) + Loc::Label("К") : OneDecimalDown(value / 1000) + Loc::Label("М");
}

std::string StringTools::CookNumString(std::int64_t value) {
  auto number = static_cast<double>(value);
  if (value <= 9999) return std::to_string(value);
  // Each unit runs up to four digits before the point, so 10000 is the first number shortened, as
  // 10.00 thousand, and 10000000 the first in millions.
  if (value <= 9'999'999) return fmt::format("{:.2f} {}", number / 1e3, Loc::Get("numeral_thousand"));
  if (value <= 9'999'999'999) return fmt::format("{:.2f} {}", number / 1e6, Loc::Get("numeral_million"));
  return fmt::format("{:.2f} {}", number / 1e9, Loc::Get("numeral_billion"));
}

std::string StringTools::SeparateNumeralString(std::int64_t value) {
  return FormatStringTool::ToStringWithSpaces(value);
}

// The apostrophe is the same in every language, and negative numbers are grouped too.
std::string StringTools::SplitNumeralString(std::int64_t value) { return Grouped(value, "'"); }

std::string StringTools::GetBusterName(int id) {
  constexpr std::array names = {"Обычный", "Необычный", "Редкий", "Эпический", "Легендарный"};
  // Ids 2 to 6 index the table, so 4 gives names[2]; any other id gets the smallest size.
  return Loc::Get(id >= 2 && id <= 6 ? names[id - 2] : "Малый");
}

std::string StringTools::GetClanRankName(int id) {
  constexpr std::array names = {"Лидер", "Генерал", "Ветеран", "Рекрут", "Маршал"};
  // An id outside 1 to 5 counts as a recruit.
  return Loc::Get(id >= 1 && id <= 5 ? names[id - 1] : "Рекрут");
}

std::string StringTools::GetClanRankName(std::string_view rank) {
  // The order must match the names in the overload above, as a place here plus one is the id:
  // "MARSHAL" at 4 becomes 5. The comparison minds case.
  constexpr std::array ranks = {"LEADER", "GENERAL", "VETERAN", "NOVICE", "MARSHAL"};
  auto found = std::ranges::find(ranks, rank);
  if (found == ranks.end()) return "";
  return utf8text::Upper(GetClanRankName(static_cast<int>(found - ranks.begin()) + 1));
}
