#include <algorithm>

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "gallery/program/Branches.h"
#include "gallery/program/Crossing.h"
#include "gallery/program/Meant.h"

namespace gallery {
namespace {

constexpr std::size_t kControls = 40;
constexpr double kThroughRewards = 5.6;  // seconds that a quick finger goes on
constexpr double kUntilAllIsDone = 4;

/// How a finger goes on tapping.
struct Rhythm {
  double every;  // seconds
  int taps;
  Line line;
};

class Impatience : Branches {
public:
  using Branches::Branches;

  Lines Try() {
    FillInputs();
    FindMoves(kControls);
    for (const Move& move : moves) {
      Vec2 place;
      if (!move.control || move.goal || !FindPlace(move.control, place)) continue;
      const Move tap{.name = move.name, .place = place};
      const double every = 0.2 + 0.05 * static_cast<int>(chance() % 7);
      bool writes = GoOnTapping(tap, {every, static_cast<int>(kThroughRewards / every), kGood});
      // So late that the queue has let go of the question, and takes another one.
      if (writes) GoOnTapping(tap, {1.4, 3, Slow(kSlow[1])});
    }
    return findings;
  }

private:
  /// Finds the first tap that came too soon to be a wish of its own, and has still changed what somebody owns. False
  /// when no tap there writes anything.
  bool GoOnTapping(const Move& tap, const Rhythm& rhythm) {
    auto play = [&](int count) {
      std::vector<Moment> taps;
      for (int i = 0; i < count; ++i) taps.push_back({i * rhythm.every, &tap});
      return Play(taps, rhythm.line, rhythm.taps * rhythm.every + kUntilAllIsDone);
    };
    std::string what = fmt::format("{}, tapped every {:.2f} s, {}", tap.name, rhythm.every, rhythm.line.name);
    const Branch all = play(rhythm.taps);
    if (!all.failure.empty()) return findings.push_back(what + ": " + all.failure), false;
    if (all.writes == 0) return false;
    Branch earlier = play(0), before = play(1);
    for (int first = 1; !Changes(before, all).empty();) {
      // The next tap that changes something lies between one that doesn't and one behind which all is other.
      Branch after = all;
      int last = rhythm.taps;
      while (last - first > 1) {
        const int middle = (first + last) / 2;
        Branch now = play(middle);
        if (Changes(before, now).empty()) first = middle;
        else last = middle, after = std::move(now);
      }
      if (Changes(earlier, after).empty()) break;  // a switch that was tapped twice
      if (!after.haste.empty() && !MayBeHasty(after.haste)) {
        findings.push_back(fmt::format("{}: tap {} counts, though {}{}", what, last, after.haste,
                                       fmt::join(Changes(before, after), "")));
        break;
      }
      earlier = std::exchange(before, std::move(after));
      first = last;
    }
    return true;
  }

  /// What has become of the belongings of the player and of others, and whether a fight has begun.
  static Lines Changes(const Branch& before, const Branch& after) {
    Lines changes;
    auto valueIn = [](const Branch& branch, const std::string& name) {
      auto found = branch.outcome.find(name);
      return found == branch.outcome.end() ? "nothing" : found->second;
    };
    for (const std::string& name : Difference(before.outcome, after.outcome)) {
      bool isOwned = name.starts_with("server") || name.starts_with("others");
      if (!isOwned || MayDiffer(name, after.outcome.at("state"))) continue;
      if (name == "server InFight.fight" && !IsInFight(after)) continue;  // it is over
      // Of a long value, as a clan, the place where it differs.
      std::string one = valueIn(before, name), other = valueIn(after, name);
      std::ptrdiff_t differing = std::ranges::mismatch(one, other).in1 - one.begin();
      std::size_t begin = std::max<std::ptrdiff_t>(differing - 40, 0);
      changes.push_back(fmt::format("\n    {}: {} becomes {}", name, one.substr(begin, 80), other.substr(begin, 80)));
    }
    return changes;
  }

  Lines findings;
};

}  // namespace

Lines TryImpatience(HeadlessGame& game, unsigned seed) { return Impatience(game, seed).Try(); }

}  // namespace gallery
