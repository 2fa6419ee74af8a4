#include "gallery/program/Crossing.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/scene/Clock.h"
#include "gallery/program/Branches.h"
#include "gallery/program/Meant.h"
#include "harness/UnevenLine.h"

namespace gallery {
namespace {

constexpr double kBefore = 0.1;  // one of the game's own questions
// What is only later, as a fight that is searched for or a hint that goes, is as it should be by the second look.
constexpr double kLooks[] = {kEnd, 2 * kEnd};

/// Each answer has a delay of its own.
Line Uneven(unsigned seed) {
  auto befall = [line = UnevenLine(seed)](double since, const std::string&) mutable {
    return since < kApart ? line.Late() : TestServer::Trouble{.delay = kQuick};
  };
  return {fmt::format("on the uneven line {}", seed), befall};
}

class Crossings : Branches {
public:
  using Branches::Branches;

  Lines Try(int pairs) {
    FindMoves();
    nothing = Play({}, kGood);
    if (!nothing.failure.empty()) return {"without a tap: " + nothing.failure};
    // What is another one a moment later, or with late answers, is chance.
    for (const Branch& other : {Play({}, kGood, kEnd + 1.3), Play({}, Slow(kSlow[0]))})
      for (const std::string& name : Difference(nothing.outcome, other.outcome)) chances.insert(name);

    std::vector<std::pair<const Move*, const Move*>> all;
    for (const Move& first : moves)
      for (const Move& second : moves) all.push_back({&first, &second});
    std::ranges::shuffle(all, chance);
    int tried = 0;
    for (auto [first, second] : all) {
      if (tried == pairs) break;
      if (!AsksTheServer(*first) || !ChangesSomething(*second)) continue;
      const Line lines[] = {Slow(kSlow[0]), Slow(kSlow[1]), Uneven(chance())};
      Cross(*first, *second, lines[++tried % std::size(lines)]);
    }
    CrossOwnQuestions(pairs / 4);
    return findings;
  }

private:
  void Cross(const Move& first, const Move& second, const Line& line) {
    std::string finding;
    for (double end : kLooks) {
      if (finding = Compare(first, second, line, end); finding.empty()) return;
      if (finding.find("\n    apart ") != finding.npos) break;  // a later answer may hide it
    }
    findings.push_back(finding);
  }

  /// Nothing when all is well at that moment.
  std::string Compare(const Move& first, const Move& second, const Line& line, double end) {
    std::string what = fmt::format("{}, {} s later {}, {}", first.name, kBetween, second.name, line.name);
    Branch crossed = Play({{0, &first}, {kBetween, &second}}, line, end);
    if (crossed.failure.starts_with("nothing to tap")) return "";
    if (!crossed.failure.empty()) return what + ": " + crossed.failure;
    const Branch &one = Alone(first, end), &other = Alone(second, end);
    std::vector<std::pair<std::string, Branch>> good{{"only the second", other}};
    // A tap that has shown its screen was taken: nothing that was asked before may undo it, but for a gain or a fight.
    bool isSeenAnywhere = crossed.outcome.at("state") == "RewardTemp" || IsInFight(crossed);
    bool hasPassedSecond = crossed.wayOfScreens.find(other.outcome.at("state") + " ") != std::string::npos;
    bool mayEndWithFirst = !crossed.hasLedOn || !hasPassedSecond || isSeenAnywhere;
    if (mayEndWithFirst) good.push_back({"only the first", one});
    if (crossed.hasLedOn && HasClosedScreenBefore(second, crossed)) return "";
    if (IsAmong(crossed, good)) return "";
    good.push_back({"one after the other", Play({{0, &first}, {kApart, &second}}, kGood, end + kApart - 1)});
    good.push_back({"as fast on a good line", Play({{0, &first}, {kBetween, &second}}, kGood, end)});
    std::erase_if(good, [](const auto& played) { return !played.second.failure.empty(); });
    if (IsAmong(crossed, good)) return "";
    // On a good line the first one's screen often leaves nothing for the second tap. But both may have been done.
    if ((mayEndWithFirst && IsMixture(crossed, one, other)) || IsMixture(crossed, other, one)) return "";
    bool hasPassedFirst = crossed.wayOfScreens.find(one.outcome.at("state") + " ") != std::string::npos;
    // A screen that opens while the finger is on a way back is the one that it closes.
    bool hasClosedFirst =
        crossed.wayOfScreens == one.outcome.at("state") + " " + nothing.outcome.at("state") + " " && crossed.hasLedOn;
    bool isSound = !crossed.outcome.contains("problems") && std::ranges::all_of(crossed.outcome, [&](auto& entry) {
      return !entry.first.starts_with("apart") || nothing.outcome.contains(entry.first);
    });
    const std::string& state = crossed.outcome.at("state");
    bool hasDoneBoth = hasClosedFirst || (hasPassedFirst && state == other.outcome.at("state"));
    if (isSound && (hasDoneBoth || MayEndIn(state, what))) return "";
    return Told(what, crossed, good);
  }

  /// The back key closes what shows at that moment, and on a slow line that is still the screen before.
  static bool HasClosedScreenBefore(const Move& move, const Branch& branch) {
    return !move.control && branch.wayOfScreens == branch.outcome.at("state") + " ";
  }

  bool IsAmong(const Branch& branch, const std::vector<std::pair<std::string, Branch>>& good) const {
    return std::ranges::any_of(good, [&](const auto& other) { return Differences(branch, other.second).empty(); });
  }

  /// Nothing there has a name that begins so.
  static bool IsFree(const Branch& branch, const std::string& beginning) {
    auto first = branch.outcome.lower_bound(beginning);
    return first == branch.outcome.end() || !first->first.starts_with(beginning);
  }

  /// What the game tells shows wherever the player is; a question doesn't. A small window that was tapped for on a
  /// fading screen lies over the next one, where a tap closes it.
  static bool MayLieOver(const std::string& window, const Branch& branch, const Branch& done) {
    if (window == "screen UICommonDialog/") return IsFree(branch, window + "panel_root/buttons/button_2");
    return branch.wasGoing && done.wayOfScreens.empty();
  }

  /// The screen of one with its windows, and in them and on the server what either has done.
  bool IsMixture(const Branch& branch, const Branch& shown, const Branch& done) const {
    std::vector<std::string> differing = Differences(branch, shown);
    return std::ranges::all_of(differing, [&](const std::string& name) {
      auto value = branch.outcome.find(name), other = done.outcome.find(name);
      bool isThere = value != branch.outcome.end(), isOther = other != done.outcome.end();
      if (isThere != isOther || (isThere && value->second != other->second)) return false;
      std::string window = WindowOf(name);
      return branch.wayOfScreens.empty() || !name.starts_with("screen") || MayLieOver(window, branch, done) ||
             (!IsFree(branch, window) && !IsFree(shown, window));
    });
  }

  /// What the game asks without a tap, each with some moves right behind it.
  void CrossOwnQuestions(int movesEach) {
    auto walk = [&](int) {
      findings.clear();
      const double begin = Clock::Real();
      for (const auto& [when, path] : OwnQuestions()) {
        RunTo(begin + when - kBefore);
        for (int i = 0; i < movesEach; ++i) CrossOwn(path, moves[chance() % moves.size()], kSlow[i % 2]);
      }
      return findings;
    };
    const Lines said = InProcesses(1, 1, walk, Ending::Abrupt).front();
    findings.insert(findings.end(), said.begin(), said.end());
  }

  std::map<double, std::string> OwnQuestions() {
    auto wait = [&](int) {
      const double begin = Clock::Real();
      std::set<std::string> seen;
      Lines lines;
      for (std::size_t known = game.server.asked.size(); Clock::Real() < begin + kLongestPoll; game.Frames(1, kFrame))
        for (; known < game.server.asked.size(); ++known)
          if (const std::string& path = game.server.asked[known]; seen.insert(path).second)
            lines.push_back(fmt::format("{}\t{}", Clock::Real() - begin, path));
      return lines;
    };
    std::map<double, std::string> questions;
    const Lines said = InProcesses(1, 1, wait, Ending::Abrupt).front();
    for (const std::string& line : said)
      if (std::size_t tab = line.find('\t'); tab != line.npos) questions[std::stod(line)] = line.substr(tab + 1);
    return questions;
  }

  void CrossOwn(const std::string& path, const Move& move, double slow) {
    std::vector<Moment> tap{{kBefore + 0.15, &move}};
    std::string what = fmt::format("{} asked by itself, then {}, answer {} s late", path, move.name, slow);
    Branch good, late;
    for (double end : kLooks) {
      good = Play(tap, kGood, end), late = Play(tap, Slow(slow, path), end);
      if (!good.failure.empty() || late.failure.starts_with("nothing to tap")) return;
      if (!late.failure.empty()) return findings.push_back(what + ": " + late.failure);
      if (HasClosedScreenBefore(move, late) || Differences(late, good).empty() || Essence(late) == Essence(good))
        return;
    }
    findings.push_back(Told(what, late, {{"in time", good}}));
  }

  Lines findings;
};

}  // namespace

Lines TryCrossings(HeadlessGame& game, unsigned seed, int pairs) { return Crossings(game, seed).Try(pairs); }

}  // namespace gallery
