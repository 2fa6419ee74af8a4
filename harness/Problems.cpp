/*
 * Gathers problems from console lines, missing texts and direct reports into one state for the
 * process. A report is first held against the expected ones; what matches none goes to the
 * receiver, or to the list that `Take` empties. `Watch` must run before console errors are
 * noticed, and `Finish` belongs at the end, when expectations that never came become problems
 * themselves.
 */
#include "harness/Problems.h"

#include <map>
#include <set>
#include <utility>

#include <fmt/format.h>

#include "engine/system/Console.h"
#include "text/Loc.h"

namespace {

struct State {
  Subscription console;
  std::vector<std::string> found;
  std::map<std::string, bool> expected;  // and whether it came
  std::set<std::string> missingTexts;    // those reported
  Problems::Receiver receiver;
  bool any = false;
};

State& Shared() {
  // Never destroyed, so code that runs at exit can still report.
  static State& state = *new State;
  return state;
}

void Keep(const std::string& problem, std::source_location where = {}) {
  Shared().any = true;
  if (Shared().receiver) Shared().receiver(problem, where);
  else if (where.line() > 0)
    Shared().found.push_back(fmt::format("{}:{}: {}", where.file_name(), where.line(), problem));
  else Shared().found.push_back(problem);
}

/// What is not told at the moment when it happens.
void Collect() {
  Console::Deliver();
  for (const std::string& key : Loc::Missing())
    if (Shared().missingTexts.insert(key).second) Problems::Report("missing text in " + key);
}

}  // namespace

void Problems::Watch() {
  Shared().console = Console::Written().Subscribe([](const Console::Line& line) {
    if (line.kind == Console::Kind::Error) Report("error: " + line.text);
    if (line.kind == Console::Kind::Exception) Report("exception: " + line.text + " in " + line.stack);
  });
}

void Problems::Report(const std::string& problem, std::source_location where) {
  bool isExpected = false;
  // Goes through all expectations without stopping, as one problem may fulfil several.
  for (auto& [part, came] : Shared().expected)
    if (problem.find(part) != std::string::npos) came = isExpected = true;
  if (!isExpected) Keep(problem, where);
}

// Expecting the same text again keeps the mark that it has already come.
void Problems::Expect(std::string part) { Shared().expected.try_emplace(std::move(part), false); }

std::vector<std::string> Problems::Take() {
  Collect();
  return std::exchange(Shared().found, {});
}

bool Problems::Any() {
  Collect();
  return Shared().any;
}

void Problems::Finish() {
  Collect();
  // Taken out before the loop, so a second `Finish` doesn't report them again.
  for (const auto& [part, came] : std::exchange(Shared().expected, {}))
    if (!came) Keep("an expected problem never came: " + part);
}

void Problems::Forget() {
  // The missing texts are kept, or the child would report again what its parent already has. The
  // console subscription is not, hence the new `Watch`.
  Shared() = {.missingTexts = Shared().missingTexts};
  Watch();
}

void Problems::SendTo(Receiver receiver) { Shared().receiver = std::move(receiver); }
