#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include <fmt/format.h>

/// Puts `values` into the places {0}, {1} ... of a text. Each place is filled once; braces in a value, a place
/// without a value and any other brace stay as they are, so that no translation and no player's name can break a text.
std::string FillPlaces(std::string_view text, std::initializer_list<std::string> values);

/// A flag as the logs have it, and most of the server's operations; some want "true" or "1".
inline const char* TrueOrFalse(bool flag) { return flag ? "True" : "False"; }

template <class... Args>
std::string Format(std::string_view text, const Args&... args) {
  return FillPlaces(text, {fmt::format("{}", args)...});
}
