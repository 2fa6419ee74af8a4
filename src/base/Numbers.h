#pragma once

#include <charconv>
#include <cmath>
#include <cstdint>
#include <limits>
#include <optional>
#include <string_view>

/// Whole part of a number, kept inside the range of the result; not-a-number gives 0.
template <class Whole>
Whole ToWhole(double value) {
  if (std::isnan(value)) return 0;
  // The upper limit of 64 bits is no double: its next neighbour above is the first that does not fit.
  constexpr double kEnd = static_cast<double>(std::numeric_limits<Whole>::max() / 2 + 1) * 2;
  if (value >= kEnd) return std::numeric_limits<Whole>::max();
  if (value <= static_cast<double>(std::numeric_limits<Whole>::min())) return std::numeric_limits<Whole>::min();
  return static_cast<Whole>(value);
}

inline std::int32_t ToInt(double value) { return ToWhole<std::int32_t>(value); }
inline std::int64_t ToLong(double value) { return ToWhole<std::int64_t>(value); }

/// A text that is a whole number and nothing else; none otherwise.
inline std::optional<std::int32_t> ParseInt(std::string_view text) {
  std::int32_t number = 0;
  auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || stop != text.data() + text.size()) return std::nullopt;
  return number;
}
