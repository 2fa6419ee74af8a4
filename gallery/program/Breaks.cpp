/*
 * Plays single taps while the line fails, and looks whether the game makes up for it or tells the
 * player. Try picks moves that ask the server and change something, Breaking supplies the failing
 * lines for each, and Break plays the move on them in branches of the game. Each end is held
 * against the same move on a good line and against a branch without a tap; what fits neither look
 * becomes a finding.
 */
#include <algorithm>

#include <fmt/format.h>

#include "gallery/program/Branches.h"
#include "gallery/program/Crossing.h"
#include "gallery/program/Meant.h"
#include "harness/UnevenLine.h"

namespace gallery {
namespace {

constexpr double kAway = 8;  // seconds without a line
// At 20 s and at 95 s: the second look leaves room for one whole kLongestPoll, so a game that
// catches up only with its own next question still counts.
constexpr double kLooksAfterABreak[] = {2 * kEnd, 2 * kEnd + kLongestPoll};

/// Each operation fails once, before or after the server has done it; or all do while the line is away.
std::vector<Line> Breaking(unsigned seed) {
  auto once = [seed](TestServer::Trouble (UnevenLine::*lose)()) {
    return [=, line = UnevenLine(seed), known = std::set<std::string>()](double, const std::string& path) mutable {
      // The closure keeps the paths it has seen. insert gives true only for a new path, so the
      // first request is lost and its repetition gets through.
      return known.insert(path).second ? (line.*lose)() : TestServer::Trouble{.delay = kQuick};
    };
  };
  auto away = [line = UnevenLine(seed)](double since, const std::string&) mutable {
    return since < kAway ? line.LostRequest() : TestServer::Trouble{.delay = kQuick};
  };
  return {{"each request lost once", once(&UnevenLine::LostRequest)},
          {"each answer lost once", once(&UnevenLine::LostAnswer)},
          {fmt::format("{} s without a line", kAway), away, true}};
}

class Breaks : Branches {
public:
  using Branches::Branches;

  Lines Try(int taps) {
    FillInputs();
    FindMoves();
    // Has to come after FillInputs and before the loop, because ChangesSomething compares each
    // move with this branch.
    nothing = Play({}, kGood);
    if (!nothing.failure.empty()) return {"with all inputs filled: " + nothing.failure};
    int tried = 0;
    for (const Move& move : moves) {
      // Only moves that pass both conditions count, so 5 taps mean up to 15 calls of Break, one
      // for each of three lines.
      if (tried == taps) break;
      if (!AsksTheServer(move) || !ChangesSomething(move)) continue;
      ++tried;
      for (const Line& line : Breaking(chance())) Break(move, line);
    }
    return findings;
  }

private:
  // Returns at the first look that is acceptable; otherwise the later finding replaces the earlier
  // one, and just one is kept.
  void Break(const Move& move, const Line& line) {
    std::string finding;
    for (double end : kLooksAfterABreak) {
      const Branch& good = Alone(move, end);
      std::string what = fmt::format("{} (asks {}), {}", move.name, good.asked, line.name);
      Branch broken = Play({{0, &move}}, line, end);
      if (broken.failure.starts_with("nothing to tap")) return;
      if (!broken.failure.empty()) return findings.push_back(what + ": " + broken.failure);
      if (HasCome(broken, good) || MayEndIn(broken.outcome.at("state"), what)) return;
      Branch idle = Play({}, kGood, end);
      const TriedOnce* once = FindTriedOnce(good.asked);
      // A message excuses a missing result only here. In other cases a single loss has to be made
      // good by asking again.
      bool mayFail = line.isAway || once;
      if (once && once->isSilent && Essence(broken) == Essence(good)) return;
      if (mayFail && HasToldOfFailure(broken, good, idle)) return;
      finding = Told(what, broken, {{"on a good line", good}, {"without the tap", idle}});
    }
    findings.push_back(finding);
  }

  bool HasCome(const Branch& broken, const Branch& good) const {
    return IsSameButForLooks(broken, good) && Essence(broken) == Essence(good);
  }

  /// What was only to be read needs no words: the player has seen that the line was away, and taps again.
  bool HasToldOfFailure(const Branch& broken, const Branch& good, const Branch& idle) const {
    // A message that also comes on the good line says nothing about the failure, so it doesn't
    // count.
    bool isTold = !broken.told.empty() && broken.told != good.told;
    // The server may have done it all the same.
    return isTold ? IsSameButForLooks(broken, idle) || IsSameButForLooks(broken, good)
                  : !good.hasWritten && IsSameButForLooks(broken, idle);
  }

  bool IsSameButForLooks(const Branch& one, const Branch& other) const {
    return std::ranges::all_of(Differences(one, other), [](const auto& name) { return name.starts_with("screen"); });
  }

  Lines findings;
};

}  // namespace

Lines TryBreaks(HeadlessGame& game, unsigned seed, int taps) { return Breaks(game, seed).Try(taps); }

}  // namespace gallery
