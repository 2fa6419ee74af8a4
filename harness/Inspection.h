#pragma once

#include <string>
#include <vector>

/// What a careful eye would find on the screen as it is now, a line each: a text that is cut off or smaller than 14, a
/// control off the screen or under something else, Russian in an English game. What lies behind a window's shade, under
/// a hint or out of sight in a list doesn't count, nor do these names of players, which stay as they are in every
/// language.
std::vector<std::string> InspectScreen(bool isEnglish, const std::vector<std::string>& names = {});
