/*
 * Sends each line to the console and, while screen output is on and the user is an administrator,
 * keeps it for display too.
 */
#include "shell/Log.h"

#include "engine/system/Console.h"
#include "shell/AdminMode.h"

namespace {
constexpr std::size_t kMostScreenLines = 30;
std::vector<std::string> screenLines;
}  // namespace

void Log::WriteToScreen(std::string_view text) { Put("LogWrite: " + std::string(text)); }

void Log::SetWriteToScreen(bool on) {
  is_write_to_screen = on;
  if (on) return;
  screenLines.clear();
  OnScreenLinesChanged.Raise();
}

const std::vector<std::string>& Log::ScreenLines() { return screenLines; }

void Log::Put(const std::string& line) {
  Console::Log(line);
  if (!is_write_to_screen || !IsAdminMode()) return;
  // The oldest line makes room first: the 31st pushes out the 1st, and the count stays at 30.
  if (screenLines.size() == kMostScreenLines) screenLines.erase(screenLines.begin());
  screenLines.push_back(line);
  OnScreenLinesChanged.Raise();
}
