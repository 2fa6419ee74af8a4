/*
 * Cuts and case changes turn the bytes into code points, work on those by index, and encode the
 * result again. Decoding and encoding both put U+FFFD in place of what is invalid, so the output
 * is valid UTF-8 even for broken input.
 */
#include "base/Utf8.h"

#include <algorithm>

#include <utf8.h>

namespace utf8text {
namespace {

char32_t LowerOf(char32_t c) {
  if (c >= U'A' && c <= U'Z') return c + 32;
  if (c >= U'А' && c <= U'Я') return c + 32;
  // This block lies 80 from its small letters, not 32: Ё is U+0401, ё is U+0451.
  if (c >= U'Ѐ' && c <= U'Џ') return c + 80;
  return c;
}

char32_t UpperOf(char32_t c) {
  if (c >= U'a' && c <= U'z') return c - 32;
  if (c >= U'а' && c <= U'я') return c - 32;
  if (c >= U'ѐ' && c <= U'џ') return c - 80;
  return c;
}

std::string Mapped(std::string_view text, char32_t (*map)(char32_t)) {
  std::u32string characters = ToCodePoints(text);
  std::ranges::transform(characters, characters.begin(), map);
  return FromCodePoints(characters);
}

}  // namespace

std::u32string ToCodePoints(std::string_view text) {
  std::u32string characters;
  characters.reserve(text.size());
  for (auto at = text.begin(); at != text.end();) {
    auto start = at;
    try {
      characters.push_back(utf8::next(at, text.end()));
    } catch (const utf8::exception&) {
      // Going on one byte after the start makes a cut-off E2 82 count as two characters.
      at = start + 1;
      characters.push_back(0xFFFD);
    }
  }
  return characters;
}

std::string FromCodePoints(std::u32string_view characters) {
  std::string text;
  text.reserve(characters.size() * 2);
  for (char32_t c : characters) {
    // The unchecked append tests nothing itself, so surrogates and values above 10FFFF are
    // replaced first.
    if (!utf8::internal::is_code_point_valid(c)) c = 0xFFFD;
    utf8::unchecked::append(c, std::back_inserter(text));
  }
  return text;
}

int Length(std::string_view text) {
  // Every byte that does not continue a character begins one.
  if (utf8::is_valid(text.begin(), text.end()))
    return static_cast<int>(std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; }));
  // Broken text is counted by decoding it, which agrees with the positions that Sub uses.
  return static_cast<int>(ToCodePoints(text).size());
}

std::string Sub(std::string_view text, int start, int count) {
  std::u32string characters = ToCodePoints(text);
  int length = static_cast<int>(characters.size());
  start = std::clamp(start, 0, length);
  // `start` is already within the text, so the limit can't be negative.
  count = std::clamp(count, 0, length - start);
  return FromCodePoints(std::u32string_view(characters).substr(start, count));
}

std::string Lower(std::string_view text) { return Mapped(text, LowerOf); }
std::string Upper(std::string_view text) { return Mapped(text, UpperOf); }

}  // namespace utf8text
