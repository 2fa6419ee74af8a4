/*
 * Turns the text of a form or an address into fields and reads them as typed values. `ReadFields`
 * splits and decodes; every reader of `Question` then goes through `Texts`, which puts the form
 * before the address, so `Text` and the numbers built on it take the form's value first. What
 * can't be read as the wanted type ends in `BadRequest`.
 */
#include "practice/Question.h"

#include <utf8.h>

#include <algorithm>
#include <charconv>

#include "practice/Kept.h"

namespace practice {
namespace {

// In bytes: 2 * 1,048,576 = 2,097,152, names and values of form and address together. The content
// of files isn't counted.
constexpr std::size_t kLongestFields = 2 << 20;

template <class T>
T ToNumber(std::string_view name, const std::string& text) {
  T number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // An empty text is let through as 0, though `from_chars` reports an error for it. The whole text
  // must be used up: "12a" throws, and so do "+5", " 5" and a number too large for `T`.
  if (!text.empty() && (error != std::errc() || end != text.data() + text.size()))
    throw BadRequest(std::string(name) + " is no number");
  return number;
}

std::string Decode(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char* digits = text.data() + i + 1;
    unsigned char byte = 0;
    bool isEscape =
        text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2;
    // The escape is tested before the plus sign, so "%2B" gives a real "+", while a bare "+" gives
    // a space.
    plain += isEscape ? static_cast<char>(byte) : text[i] == '+' ? ' ' : text[i];
    if (isEscape) i += 2;
  }
  return plain;
}

}  // namespace

Fields ReadFields(std::string_view text) {
  Fields fields;
  while (!text.empty()) {
    std::string_view piece = text.substr(0, text.find('&'));
    // Takes the "&" along with the piece; the minimum covers the last piece, which has none.
    text.remove_prefix(std::min(text.size(), piece.size() + 1));
    if (piece.empty()) continue;
    auto equals = std::min(piece.find('='), piece.size());
    // Decoding comes after the split, so an escaped "&" or "=" stays inside its value. "a=b=c"
    // gives "a" with "b=c", and "a" alone gives an empty value.
    fields.emplace_back(Decode(piece.substr(0, equals)), Decode(piece.substr(std::min(equals + 1, piece.size()))));
  }
  return fields;
}

std::vector<std::string> Question::Texts(std::string_view name) const {
  std::vector<std::string> texts;
  for (const Fields* fields : {&form, &query})
    for (const auto& [field, value] : *fields)
      if (field == name) texts.push_back(value);
  return texts;
}

// A field that was sent empty counts as present, though it reads like a missing one elsewhere.
bool Question::Has(std::string_view name) const { return !Texts(name).empty(); }

std::string Question::Text(std::string_view name) const {
  std::vector<std::string> texts = Texts(name);
  return texts.empty() ? "" : std::move(texts.front());
}

int Question::Number(std::string_view name) const { return ToNumber<int>(name, Text(name)); }

// A missing field reads as 0, so it is refused too when `least` is above 0.
int Question::Number(std::string_view name, int least, int most) const {
  int number = Number(name);
  if (number < least || number > most) throw BadRequest(std::string(name) + " is out of range");
  return number;
}

std::int64_t Question::Long(std::string_view name) const { return ToNumber<std::int64_t>(name, Text(name)); }

bool Question::Flag(std::string_view name) const {
  std::string text = Text(name);
  return text == "1" || text == "true" || text == "True";
}

JSONArray Question::List(std::string_view name) const {
  std::string text = Text(name);
  if (text.empty()) return {};
  JSONValue list = JSONValue::Parse(text);
  if (!list.IsList()) throw BadRequest(std::string(name) + " is no list");
  return Read<JSONArray>(list);
}

std::vector<int> Question::Numbers(std::string_view name) const {
  // "[1,2]" in one field and the field sent twice with "1" and "2" give the same numbers. Empty
  // values among the repeated ones are skipped, not read as 0.
  if (Text(name).starts_with('[')) return Read<std::vector<int>>(List(name));
  std::vector<int> numbers;
  for (const std::string& text : Texts(name))
    if (!text.empty()) numbers.push_back(ToNumber<int>(name, text));
  return numbers;
}

bool Question::IsWellFormed() const {
  std::size_t length = 0;
  for (const Fields* fields : {&form, &query}) {
    for (const auto& [name, value] : *fields) {
      length += name.size() + value.size();
      if (length > kLongestFields || !utf8::is_valid(value.begin(), value.end())) return false;
    }
  }
  return std::ranges::all_of(files,
                             [](const File& file) { return utf8::is_valid(file.name.begin(), file.name.end()); });
}

}  // namespace practice
