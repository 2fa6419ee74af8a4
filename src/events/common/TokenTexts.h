#pragma once

#include <string>

/// The rich texts in which every event tells the player's tokens.
namespace TokenTexts {

/// `WithIcon("#SNOWFLAKE#", 28, "1 200")`.
std::string WithIcon(const std::string& labelCode, int iconSize, const std::string& amount);
/// "You have: ..." and "You have collected: ...", centred.
std::string Held(const std::string& tokens);
std::string Collected(const std::string& tokens);

}  // namespace TokenTexts
