#pragma once

#include <string>
#include <string_view>

/// Texts are UTF-8; players, limits and cuts count characters. Broken bytes count as one character each.
namespace utf8text {

int Length(std::string_view text);

/// At most `count` characters from the one at `start` on.
std::string Sub(std::string_view text, int start, int count = 1 << 30);

std::string Lower(std::string_view text);
std::string Upper(std::string_view text);

std::u32string ToCodePoints(std::string_view text);
std::string FromCodePoints(std::u32string_view characters);

}  // namespace utf8text
