/*
 * Records lines from any thread and reports them to subscribers. Write stores a line under the
 * mutex at once and prints it if its kind is wanted. On the main thread it then raises the line
 * too; lines from other threads wait in a queue until Deliver raises them.
 */
#include "engine/system/Console.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace {

constexpr std::size_t kKeptLines = 200;
// Set during static initialization, which runs on the main thread.
const std::thread::id kMainThread = std::this_thread::get_id();

struct State {
  std::mutex mutex;
  std::deque<Console::Line> last;
  std::vector<Console::Line> fromOtherThreads;
  Event<const Console::Line&> written;
  std::optional<Console::Kind> mildestPrinted = Console::Kind::Log;
  bool isRaising = false;
};

/// Never destroyed: whatever ends last may still have something to say.
State& SharedConsole() {
  static State& state = *new State;
  return state;
}

void Print(const Console::Line& line) {
  // In the order of Kind, whose value is the index.
  static constexpr const char* kMarks[] = {"", "warning: ", "error: ", "exception: "};
  std::string text = kMarks[static_cast<int>(line.kind)] + line.text + "\n";
  if (!line.stack.empty()) text += line.stack + "\n";
  std::fwrite(text.data(), 1, text.size(), stderr);
}

void Keep(const Console::Line& line) {
  State& state = SharedConsole();
  std::lock_guard lock(state.mutex);
  // Kinds compare in the order of their declaration: with Warning as the mildest, Log is left out
  // and Exception is printed.
  if (state.mildestPrinted && line.kind >= *state.mildestPrinted) Print(line);
  state.last.push_back(line);
  if (state.last.size() > kKeptLines) state.last.pop_front();
}

void Raise(const Console::Line& line) {
  State& state = SharedConsole();
  // A line that a subscriber writes ends here; Keep has already stored it.
  if (state.isRaising) return;
  state.isRaising = true;
  try {
    // The mutex must be free at this point: a subscriber that writes a line locks it again in
    // Keep.
    state.written.Raise(line);
  } catch (const std::exception& error) {
    Keep({Console::Kind::Exception, std::string("while a line was reported: ") + error.what(), ""});
  }
  state.isRaising = false;
}

}  // namespace

void Console::Write(Kind kind, std::string text, std::string stack) {
  Line line{kind, std::move(text), std::move(stack)};
  Keep(line);
  if (std::this_thread::get_id() == kMainThread) {
    Raise(line);
  } else {
    std::lock_guard lock(SharedConsole().mutex);
    SharedConsole().fromOtherThreads.push_back(std::move(line));
  }
}

void Console::PrintFrom(std::optional<Kind> mildest) {
  std::lock_guard lock(SharedConsole().mutex);
  SharedConsole().mildestPrinted = mildest;
}

Event<const Console::Line&>& Console::Written() { return SharedConsole().written; }

void Console::Deliver() {
  std::vector<Line> lines;
  {
    std::lock_guard lock(SharedConsole().mutex);
    lines.swap(SharedConsole().fromOtherThreads);
  }
  for (const Line& line : lines) Raise(line);
}

std::deque<Console::Line> Console::LastLines() {
  std::lock_guard lock(SharedConsole().mutex);
  return SharedConsole().last;
}

void Console::Clear() {
  std::lock_guard lock(SharedConsole().mutex);
  SharedConsole().last.clear();
}
