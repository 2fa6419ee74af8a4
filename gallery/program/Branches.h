#pragma once

#include <functional>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "gallery/program/Outcome.h"
#include "harness/HeadlessGame.h"

namespace gallery {

// Seconds.
inline constexpr double kQuick = 0.03, kSlow[] = {0.8, 1.7};  // that an answer takes
inline constexpr double kBetween = 0.35;                      // from tap to tap
inline constexpr double kApart = 5;                           // ... when one comes after the other
inline constexpr double kEnd = 10;                            // all that is compared ends at this moment
inline constexpr double kLongestPoll = 75;                    // between two questions that the game asks by itself

/// What a player can do: tap a control, drag it onto another one, or press the back key; or tap a place on the screen,
/// whatever lies there then.
struct Move {
  std::string name;
  Ref<Object> control, goal;
  std::optional<Vec2> place = {};  // in pixels
};

struct Moment {
  double when;  // seconds from the beginning
  const Move* move;
};

/// What befalls each request of a branch, by the seconds since it began.
struct Line {
  std::string name;
  std::function<TestServer::Trouble(double since, const std::string& path)> befall;
  bool isAway = false;  // for longer than the game repeats a transfer at once
};

/// Everything comes late until the line recovers, or only the answers of one operation.
Line Slow(double seconds, const std::string& only = {});

/// How a branch was played, beside what it ended with.
struct Branch {
  Outcome outcome;
  std::string failure;       // the game ended, or there was nothing to tap
  std::string asked;         // by the first move, before the second
  std::string wayOfScreens;  // "Mail Forum "
  std::string told;          // by messages, but for those that the game closes when it has done its work
  std::string haste;         // why the last tap in one place came too soon to be a wish of its own, or nothing
  bool hasLedOn = false;     // the last move showed its screen at once
  bool wasGoing = false;     // its screen had made way for another one, and was still fading
  bool hasWritten = false;   // what was asked changes something on the server
  int writes = 0;            // all requests that do, whoever asked them
};

/// Plays one game on from the same moment again and again, and compares where that ends.
class Branches {
public:
  Branches(HeadlessGame& game, unsigned seed) : game(game), chance(seed) {}

protected:
  static constexpr double kFrame = 1.0 / 15;

  /// A button that sends something does so only then.
  void FillInputs();
  void FindMoves(std::size_t controls = 13);

  /// In a process of its own, so that each branch begins with the same game.
  Branch Play(const std::vector<Moment>& taps, const Line& line, double end = kEnd);
  /// A single move on a good line.
  const Branch& Alone(const Move& move, double end = kEnd);
  bool AsksTheServer(const Move& move) { return Alone(move).failure.empty() && !Alone(move).asked.empty(); }
  bool ChangesSomething(const Move& move) {
    return Alone(move).failure.empty() && !Differences(Alone(move), nothing).empty();
  }
  void RunTo(double moment);
  /// Where a finger has to go for it, in pixels; false when it wouldn't hit it.
  static bool FindPlace(const Ref<Object>& object, Vec2& place);

  /// The names of what differs and isn't meant to, in the one that is judged.
  std::vector<std::string> Differences(const Branch& one, const Branch& other) const;
  /// Which windows show, and what went wrong; not how far things are that move and count by themselves.
  std::set<std::string> Essence(const Branch& branch) const;
  /// "screen Panels/UIMail/"
  static std::string WindowOf(const std::string& name);
  static bool IsInFight(const Branch& branch);
  /// A finding, with the nearest of what it should have been; the data before the looks.
  std::string Told(const std::string& what, const Branch& ended,
                   const std::vector<std::pair<std::string, Branch>>& good) const;

  HeadlessGame& game;
  std::mt19937 chance;
  std::vector<Move> moves;
  Branch nothing;                 // without any tap
  std::set<std::string> chances;  // what differs by chance
  const Line kGood = Slow(kQuick);

private:
  bool Do(const Move& move);
  void LookUnderTheFinger();
  std::string HasteOfNextTap() const;

  std::map<std::pair<const Move*, double>, Branch> alone;

  // In the branch that is being played.
  std::set<std::string> told;
  struct {
    std::optional<Vec2> place;            // that is tapped again and again
    std::string control, words;           // what lies there now
    std::string tapped;                   // the control that lay there at the last tap
    double cameAt = 0, changedAt = 0;     // the control, and its words
    double tappedAt = 0, answeredAt = 0;  // the last tap, and the latest write, also when that is yet to come
  } finger;
};

}  // namespace gallery
