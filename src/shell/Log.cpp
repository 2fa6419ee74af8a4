#include "shell/Log.h"

#include "data/Conf.h"
#include "engine/system/Console.h"

namespace {
std::vector<std::string> screenLines;
}

void Log::WriteToScreen(std::string_view text) { Put("LogWrite: " + std::string(text)); }

void Log::SetWriteToScreen(bool on) {
  is_write_to_screen = on;
  if (!on) screenLines.clear();
}

const std::vector<std::string>& Log::ScreenLines() { return screenLines; }

void Log::Put(const std::string& line) {
  Console::Log(line);
  if (is_write_to_screen && !Conf::isReleaseVersion() && adminMode()) screenLines.push_back(line);
}
