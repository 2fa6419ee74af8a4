/*
 * Copies the text once from left to right and puts in the values on the way. What has been written
 * is not read again, so a value "{0}" stays as it is.
 */
#include "base/Format.h"

#include <charconv>

std::string FillPlaces(std::string_view text, std::initializer_list<std::string> values) {
  std::string filled;
  filled.reserve(text.size() + 16);
  for (std::size_t at = 0; at < text.size();) {
    std::size_t number = 0;
    const char* end = text.data() + text.size();
    if (text[at] == '{') {
      auto [stop, error] = std::from_chars(text.data() + at + 1, end, number);
      // With two values "{1}" is filled, while "{2}", "{x}" and an unclosed "{1" are copied letter
      // by letter.
      if (error == std::errc() && stop != end && *stop == '}' && number < values.size()) {
        filled += values.begin()[number];
        at = static_cast<std::size_t>(stop - text.data()) + 1;
        continue;
      }
    }
    filled += text[at++];
  }
  return filled;
}
