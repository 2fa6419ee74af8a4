#pragma once

#include <string>

/// The system's clipboard. Without a window the game has one of its own.
namespace Clipboard {

void SetText(const std::string& text);
std::string Text();

}  // namespace Clipboard
