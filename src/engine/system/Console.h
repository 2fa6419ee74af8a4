#pragma once

#include <deque>
#include <optional>
#include <string>

#include "base/Event.h"

/// The engine's console: standard error output, the last lines for a list on the screen, and a hook for reports.
/// Lines may come from any thread; everything else belongs to the main thread.
namespace Console {

enum class Kind { Log, Warning, Error, Exception };

struct Line {
  Kind kind = Kind::Log;
  std::string text;
  std::string stack;  // where it happened; often empty
};

void Write(Kind kind, std::string text, std::string stack = "");
inline void Log(std::string text) { Write(Kind::Log, std::move(text)); }
inline void Warning(std::string text) { Write(Kind::Warning, std::move(text)); }
inline void Error(std::string text) { Write(Kind::Error, std::move(text)); }
inline void Exception(std::string text, std::string stack = "") {
  Write(Kind::Exception, std::move(text), std::move(stack));
}

/// Which lines go to the standard error output: this kind and worse ones, or none. At first all do.
void PrintFrom(std::optional<Kind> mildest);

/// Raised for every line, in order. What a subscriber itself writes is shown and kept, but not raised again: a failing
/// report can't report itself without end.
Event<const Line&>& Written();
/// Once a frame: raises the lines that other threads wrote.
void Deliver();

/// The last 200 lines, oldest first.
std::deque<Line> LastLines();
void Clear();

}  // namespace Console
