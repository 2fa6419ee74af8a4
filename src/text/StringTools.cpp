/*
 * Gathers independent helpers for texts: colour codes, digests, placeholders, versions, line
 * breaks and names for codes. They keep no state of their own. The replacing ones share one helper
 * that swaps every occurrence, and both line-breaking ones share another. Language names are
 * looked up in the current language, while names of cards come from the callbacks of ParseTools,
 * which have to be set before messages with cards are converted.
 */
#include "text/StringTools.h"

#include <openssl/evp.h>

#include <algorithm>
#include <array>
#include <vector>

#include <fmt/format.h>

#include "base/Lines.h"
#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "base/Utf8.h"
#include "text/Loc.h"
#include "text/ParseTools.h"

namespace {

// Goes on searching behind the inserted text, so a replacement that contains `what` isn't replaced
// again. `what` must not be empty, because an empty string is found at every place and the loop
// wouldn't end.
std::string ReplaceAll(std::string text, std::string_view what, std::string_view with) {
  for (auto at = text.find(what); at != text.npos; at = text.find(what, at + with.size()))
    text.replace(at, what.size(), with);
  return text;
}

// Only one blank right behind the break is dropped; further ones stay and indent the new line.
std::string BreakLineAt(std::string_view text, std::size_t at) {
  std::string_view rest = text.substr(at);
  if (rest.starts_with(' ')) rest.remove_prefix(1);
  return std::string(text.substr(0, at)) + "\n" + std::string(rest);
}

}  // namespace

// Two digits are the least, not the most: 1 gives 255 and "FF", but 2 would give 510 and "1FE".
// Channels have to stay within 0 to 1 for a colour of six digits.
std::string StringTools::GetValueHash(float val) {
  return fmt::format("{:02X}", static_cast<unsigned>(ToInt(val * 255)));
}

std::string StringTools::GetColorHash(float red, float green, float blue, bool isNeedTags) {
  std::string digits = GetValueHash(red) + GetValueHash(green) + GetValueHash(blue);
  return isNeedTags ? "[" + digits + "]" : digits;
}

std::string StringTools::CalculateMD5Hash(std::string_view input) {
  std::string ascii;
  // Works by characters, not bytes: a Cyrillic letter takes two bytes in UTF-8 but adds a single
  // "?". Texts that differ only in such letters therefore share a digest.
  for (char32_t character : utf8text::ToCodePoints(input))
    ascii += character < 0x80 ? static_cast<char>(character) : '?';
  std::array<unsigned char, 16> digest{};
  EVP_Q_digest(nullptr, "MD5", nullptr, ascii.data(), ascii.size(), digest.data(), nullptr);
  std::string result;
  for (unsigned char byte : digest) result += fmt::format("{:02X}", byte);
  return result;
}

std::string StringTools::PrepareDescriptionString(std::string_view description, const DescriptionValues& values) {
  // The damage is the attack divided by the sub power, and at least 1 when that comes to zero.
  // Attack 12 with sub power 4 gives 3; attack 2 with sub power 5 gives 0 and so 1. A sub power of
  // zero skips the division and also gives 1.
  int selfDamage = values.castSubPower == 0 ? 1 : SafeDiv(values.baseAttack, values.castSubPower);
  if (selfDamage == 0) selfDamage = 1;
  const std::pair<const char*, int> places[] = {{"%%CAST_POWER%%", values.castPower},
                                                {"%%CAST_SUB_POWER%%", values.castSubPower},
                                                {"%%SELF_DAMAGE%%", selfDamage},
                                                {"%%ATTACK%%", values.baseAttack},
                                                {"%%HEALTH%%", values.baseHealth}};
  std::string text(description);
  // The values are plain digits and can't form another placeholder, so the order of the places
  // doesn't matter.
  for (auto [place, value] : places) text = ReplaceAll(text, place, std::to_string(value));
  return ReplaceBR(text);
}

std::string StringTools::ReplaceBR(std::string_view value) { return ReplaceAll(std::string(value), "[br]", "\n"); }

// Cuts the query at each "&" and takes at most one value from a part. "utm_source=a&utm_medium=b"
// gives "source" as "a" and "medium" as "b". When a name comes twice the first value stays, since
// try_emplace leaves an existing entry alone.
std::map<std::string, std::string> StringTools::ParseReferrerString(std::string_view url) {
  constexpr std::array names = {"source", "medium", "content", "term", "campaign"};
  std::map<std::string, std::string> found;
  for (std::string_view part : Split(url, '&')) {
    if (part.starts_with("?google_id")) {
      // A second "=" in the part makes more than two pieces, and the id is then left out.
      if (auto pieces = Split(part, '='); pieces.size() == 2) found.try_emplace("google_id", pieces[1]);
      continue;
    }
    for (std::string name : names) {
      std::string marker = "utm_" + name + "=";
      // The marker may stand anywhere in the part, so a leading "?" does no harm.
      auto at = part.find(marker);
      if (at == part.npos) continue;
      found.try_emplace(name, part.substr(at + marker.size()));
      break;
    }
  }
  return found;
}

// The first differing number decides, before the count of parts matters: "1.10" is newer than
// "1.9" because 10 is compared with 9 as numbers, and "2" is newer than "1.5". "1.2" is older than
// "1.2.0", as it runs out of parts first.
int StringTools::CompareVersions(std::string_view v1, std::string_view v2) {
  auto first = Split(v1, '.'), second = Split(v2, '.');
  for (std::size_t i = 0; i < std::max(first.size(), second.size()); ++i) {
    if (i >= first.size()) return -1;
    if (i >= second.size()) return 1;
    auto one = ParseInt(first[i]), other = ParseInt(second[i]);
    // A pair in which either part isn't a number counts as equal, and the next pair decides.
    if (one && other && *one != *other) return *one > *other ? 1 : -1;
  }
  return 0;
}

std::string StringTools::GetLanguageString(std::string_view l_short) {
  constexpr std::pair<std::string_view, const char*> languages[] = {
      {"RU", "русский"},
      {"EN", "английский"},
      {"ES", "испанский"},
      {"DE", "немецкий"},
      {"FR", "французский"},
      {"IT", "итальянский"},
      {"PT", "португальский"},
      {"PL", "польский"},
      {"KR", "Корейский"},
      {"JP", "Японский"},
      {"CN", "Китайский упрощенный"},
      {"TW", "Китайский традиционный"},
  };
  for (auto [code, name] : languages)
    if (code == l_short) return Loc::Get(name);
  return "unknown";
}

// The dropped blank is the one at the break itself, so here it has to be the first character of
// `insertBefore`: "a b" broken before " b" gives "a" and "b", while breaking before "b" leaves the
// blank at the end of the first line.
std::string StringTools::InsertNewLineBefore(std::string_view text, std::string_view insertBefore) {
  auto at = text.find(insertBefore);
  return at == text.npos ? std::string(text) : BreakLineAt(text, at);
}

// Breaks behind the match: "a, b" broken after "," gives "a," and "b". A text without the match
// comes back unchanged.
std::string StringTools::InsertNewLineAfter(std::string_view text, std::string_view insertAfter) {
  auto at = text.find(insertAfter);
  return at == text.npos ? std::string(text) : BreakLineAt(text, at + insertAfter.size());
}

// Cuts by characters, because the first letter of a Russian text takes two bytes.
std::string StringTools::FirstLetterToUpper(std::string_view text) {
  return utf8text::Upper(utf8text::Sub(text, 0, 1)) + utf8text::Sub(text, 1);
}

std::string StringTools::GetGameManagerActionName(int id) {
  constexpr std::array names = {"Атака",
                                "Убийство",
                                "Новый раунд",
                                "Бафф карты",
                                "Таймаут карты",
                                "Лечение карты",
                                "Респавн карты",
                                "Стан карты",
                                "Сменить карту",
                                "Наложить щит",
                                "Снять щит",
                                "Дебафф карты",
                                "Изменить максимальное здоровье",
                                "Блокировать урон",
                                "Повысить статы",
                                "Изменить навык",
                                "Может ходить",
                                "Не может ходить",
                                "Смена хода",
                                "Воскрешение",
                                "Отравление",
                                "Кража атаки",
                                "+ мана",
                                "- мана",
                                "Переворот карты",
                                "Смена статов",
                                "Смена позиции карт",
                                "Буст крита",
                                "Метаморфоза",
                                "Дополнительная анимация заклинания",
                                "Свиток заклинания",
                                "Улучшение заклинания (добавляем цель на выбор)",
                                "Улучшение заклинания (добавляем случайную цель)",
                                "Улучшение заклинания (снизить стоимость маны)",
                                "Улучшение заклинания (усиление атаки)",
                                "Воскрешение скелета"};
  static_assert(names.size() == 36);
  // Ids start at 1 and the array at 0, so id 1 reads the first name. An id outside the list is
  // shown as its number, such as "37". The assertion above ties the bound to the length of the
  // list; both change together.
  return id >= 1 && id <= 36 ? names[id - 1] : std::to_string(id);
}

std::string StringTools::GetPlatformName() {
#ifdef __ENVIRONMENT_IPHONE_OS_VERSION_MIN_REQUIRED__
  return "iOS";
#else
  return "Android";
#endif
}

bool StringTools::IsCJKCharacter(char16_t ch) {
  // The gaps are deliberate limits of the test: Japanese kana and the CJK punctuation from 0x3000
  // lie between the first two ranges and don't count, nor do Korean syllables. A char16_t can't
  // hold the rarer ideographs above 0xFFFF.
  return (ch >= 0x2E80 && ch <= 0x2FDF) || (ch >= 0x3200 && ch <= 0x4DBF) || (ch >= 0x4E00 && ch <= 0x9FFF);
}

std::string StringTools::ReplaceCardBBCode(std::string_view msg) {
  std::string text(msg);
  // Layout tags go first; a row break turns into a blank so that the words around it stay apart.
  for (auto [tag, with] : {std::pair("[center]", ""), {"[br]", " "}, {"[/center]", ""}, {"[/br]", ""}})
    text = ReplaceAll(text, tag, with);
  for (std::size_t at = text.find('['); at != text.npos; at = text.find('[', at + 1)) {
    int card = 0;
    std::size_t end = 0;
    if (ParseTools::TryParseCard(text, at, card, end))
      text = ReplaceAll(text, text.substr(at, end + 1 - at), "(" + ParseTools::cards.name(card) + ")");
  }
  return text;
}
