#pragma once

#include <string>

#include "engine/scene/Clock.h"
#include "net/Exchange.h"
#include "net/JSONWWW.h"

/// The player's changes of something that is saved beside the queue. What an older answer says of it is out of date,
/// and must not undo them.
///
///     OwnChanges::Saving saving(squadChanges);
///     BackgroundAnswer answer = co_await AskInBackground(...);
///
///     if (!squadChanges.AreNewerThan(answer)) DataPool::MyDeck = ...
class OwnChanges {
public:
  /// For as long as it lives, the server hasn't confirmed the change yet.
  class Saving {
  public:
    explicit Saving(OwnChanges& changes) : changes(changes), number(changes.begun++) {
      changes.session = JSONWWW::SessionToken();
    }
    ~Saving() {
      ++changes.ended;
      changes.saved = Clock::Real();
    }
    Saving(const Saving&) = delete;
    Saving& operator=(const Saving&) = delete;
    /// All older changes have arrived: two quick ones could overtake each other on their way.
    bool IsNext() const { return changes.ended >= number; }

  private:
    OwnChanges& changes;
    int number;
  };

  /// For a change that is saved only a moment later.
  void Note() {
    made = saved = Clock::Real();
    session = JSONWWW::SessionToken();
  }
  bool AreBeingSaved() const { return begun > ended; }
  /// Never what another player has changed who was logged in before.
  bool AreNewerThan(const Answer& answer) const {
    return session == JSONWWW::SessionToken() && (AreBeingSaved() || answer.asked <= saved);
  }
  /// For the answer to what is itself a change: it counts unless the player has made another one since.
  bool WereMadeSince(const Answer& answer) const { return answer.asked <= made; }

private:
  int begun = 0, ended = 0;
  double made = -1, saved = -1;
  std::string session;  // whose they are
};
