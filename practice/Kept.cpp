/*
 * Helpers behind the templates that turn structs into JSON and back: they split a field list into
 * names, and check a value's kind before it is used, throwing on a mismatch.
 */
#include "practice/Kept.h"

#include <charconv>

#include "base/Utf8.h"

namespace practice::kept {

std::vector<std::string> SplitNames(std::string_view list) {
  // Begins with one empty name, to which letters are added: "clanId, rank" gives "clanId" and
  // "rank".
  std::vector<std::string> names(1);
  for (char letter : list) {
    if (letter == ',') names.emplace_back();
    else if (letter != ' ') names.back() += letter;
  }
  return names;
}

void Expect(bool isRight, const char* what, const JSONValue& json) {
  if (!isRight)
    throw JSONTypeError(std::string("expected ") + what + ", found " + utf8text::Sub(json.ToString(), 0, 80));
}

std::int64_t WholeNumber(const JSONValue& json) {
  Expect(json.IsNumber() && !std::holds_alternative<double>(json.data), "a whole number", json);
  return json.AsLong();
}

std::int64_t WholeNumberOfKey(const std::string& key) {
  std::int64_t number = 0;
  auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), number);
  // `from_chars` stops at the first odd character, so "12a" parses as 12 but is refused here.
  Expect(error == std::errc() && end == key.data() + key.size(), "a number as a key", key);
  return number;
}

const JSONList& Elements(const JSONValue& json) {
  Expect(json.IsList(), "a list", json);
  // The reference points into the list that `json` shares, so it mustn't outlive that list.
  return *std::get<std::shared_ptr<JSONList>>(json.data);
}

}  // namespace practice::kept
