#pragma once

#include <string_view>
#include <vector>

#include "base/Event.h"
#include "base/Format.h"

/// The game's log: lines on the engine's console and, for administrators in test builds, on the screen. Session and
/// sign-in tokens are never passed to it.
class Log {
public:
  /// The plain channels are silent: only the screen channel writes.
  static constexpr bool is_write = false;
  static void Write(const auto&...) {}
  static void WriteError(const auto&...) {}

  static void WriteToScreen(std::string_view text);
  template <class First, class... Rest>
  static void WriteToScreen(std::string_view format, const First& first, const Rest&... rest) {
    Put(Format(format, first, rest...));
  }

  static bool IsWriteToScreen() { return is_write_to_screen; }
  /// Switching it off also clears what is on the screen.
  static void SetWriteToScreen(bool on);
  /// The newest lines, as many as fit on the screen.
  static const std::vector<std::string>& ScreenLines();
  static inline Event<> OnScreenLinesChanged;

private:
  static void Put(const std::string& line);
  static inline bool is_write_to_screen = true;
};
