/*
 * Splitting yields views into the caller's text, and table reading copies those views into strings
 * so that its rows outlive the cleaned text.
 */
#include "base/Lines.h"

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (std::size_t from = 0;;) {
    std::size_t to = text.find(separator, from);
    // Past the last separator `to` is npos, and substr stops at the end.
    parts.push_back(text.substr(from, to - from));
    if (to == std::string_view::npos) return parts;
    from = to + 1;
  }
}

std::vector<std::vector<std::string>> ReadTableLines(std::string_view text, char separator) {
  std::string clean(text);
  std::erase(clean, '\r');
  std::vector<std::vector<std::string>> lines;
  for (std::string_view line : Split(clean, '\n')) {
    if (line.empty()) continue;
    auto parts = Split(line, separator);
    lines.emplace_back(parts.begin(), parts.end());
  }
  return lines;
}
