#pragma once

#include <string_view>

#include "practice/Area.h"
#include "practice/fight/Terms.h"

namespace practice {

class Referee;

/// How a fight has ended for one side.
struct Result {
  const Terms& terms;
  const Fighter &own, &other;
  bool won = false, isDraw = false, gaveUp = false;
  int standing = 0;  // own cards that are alive
};

/// A way of fighting: the arena, a boss, a duel. It begins its fights and decides what they bring; all between is the
/// same for every mode. A constant in the mode's own file announces it:
///
///   const Mode duels{"duel", {.reward = RewardDuel, .onEnd = CloseDuel}};
///   BeginFight(game, AsFighter(host), AsFighter(guest), {.mode = "duel", .type = Terms::Duel, .isRecorded = true});
class Mode {
public:
  struct Calls {
    /// For modes that are entered by "/api/pvp/join": whether the request means this one, and what it then does:
    /// `BeginFight`, `LookForOpponent`, or a refusal. The player is in no fight and has a full squad.
    bool (*isAskedFor)(const Question&) = nullptr;
    void (*join)(Call&) = nullptr;

    /// Once for each player at the end: grants what they get, and gives the "reward" of their answers.
    JSONObject (*reward)(Player&, const Result&) = nullptr;
    /// Once at the end, after the rewards, also when no player took part. It must not remove the fight.
    void (*onEnd)(Referee&) = nullptr;
    /// Every answer that tells of the fight, to a player or a watcher, once its "pvp" is there.
    void (*toAnswer)(Call&, Referee&) = nullptr;
  };

  /// Throws std::logic_error when the name is taken.
  Mode(std::string_view name, Calls calls);
  ~Mode();
  Mode(const Mode&) = delete;

  /// A mode that nobody announces does nothing.
  static const Calls& Named(std::string_view name);
  /// None when no mode is meant.
  static const Calls* AskedFor(const Question& question);

private:
  std::string_view name;
};

}  // namespace practice
