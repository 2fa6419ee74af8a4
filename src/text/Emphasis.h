#pragma once

#include <string>
#include <string_view>

/// The two colours of a number in a text: a gain, and what is missing or lost.
namespace Emphasis {

inline constexpr std::string_view kGain = "7fd35a", kLack = "ff8a7a";

inline std::string In(std::string_view color, std::string_view text) {
  return "[" + std::string(color) + "]" + std::string(text) + "[-]";
}
inline std::string Gain(std::string_view text) { return In(kGain, text); }
inline std::string Lack(std::string_view text) { return In(kLack, text); }

}  // namespace Emphasis
