#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "text/Counts.h"
#include "text/Times.h"

/// Small text operations that many screens share.
namespace StringTools {

/// A colour as RRGGBB, or as the markup [RRGGBB]. Channels run from 0 to 1.
std::string GetColorHash(float red, float green, float blue, bool isNeedTags);
template <class Colour>
std::string GetColorHash(const Colour& c, bool isNeedTags) {
  // Whole channels run to 255; the half keeps them whole when they are cut again.
  auto part = []<class T>(T channel) { return std::is_integral_v<T> ? (channel + 0.5f) / 255 : channel; };
  return GetColorHash(part(c.r), part(c.g), part(c.b), isNeedTags);
}
std::string GetValueHash(float val);

/// 32 capital hexadecimal digits; what isn't ASCII counts as "?".
std::string CalculateMD5Hash(std::string_view input);

/// The numbers that a card's description may show.
struct DescriptionValues {
  int castPower, castSubPower, baseAttack, baseHealth;
};
/// Fills %%ATTACK%% and its like, and breaks the lines.
std::string PrepareDescriptionString(std::string_view description, const DescriptionValues& values);
template <class Card>
std::string PrepareDescriptionString(std::string_view description, const Card& d) {
  return PrepareDescriptionString(description,
                                  DescriptionValues{static_cast<int>(d.castPower), static_cast<int>(d.castSubPower),
                                                    static_cast<int>(d.baseAttack), static_cast<int>(d.baseHealth)});
}

/// "[br]" becomes a line break.
std::string ReplaceBR(std::string_view value);

/// What a store tells about the way to the game: "source", "medium", "content", "term", "campaign", "google_id".
std::map<std::string, std::string> ParseReferrerString(std::string_view url);

/// 1 when v1 is the newer one, -1 when v2 is. A version with fewer parts is the older one.
int CompareVersions(std::string_view v1, std::string_view v2);

/// The name of a language by its two letters ("RU").
std::string GetLanguageString(std::string_view l_short);

/// Breaks the line at the first place of a text, and drops the blank there.
std::string InsertNewLineBefore(std::string_view text, std::string_view insertBefore);
std::string InsertNewLineAfter(std::string_view text, std::string_view insertAfter);

std::string FirstLetterToUpper(std::string_view text);

/// An action of the fight engine in words, for logs.
std::string GetGameManagerActionName(int id);

/// As the server knows it.
std::string GetPlatformName();

bool IsCJKCharacter(char16_t ch);

/// A message on one line, with the names of cards in place of their tags.
std::string ReplaceCardBBCode(std::string_view msg);

}  // namespace StringTools
