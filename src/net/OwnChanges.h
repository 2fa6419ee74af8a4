#pragma once

#include "engine/scene/Clock.h"
#include "net/Exchange.h"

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
    explicit Saving(OwnChanges& changes) : changes(changes) { ++changes.unsaved; }
    ~Saving() {
      --changes.unsaved;
      changes.Note();
    }
    Saving(const Saving&) = delete;
    Saving& operator=(const Saving&) = delete;

  private:
    OwnChanges& changes;
  };

  /// For a change that is saved only a moment later.
  void Note() { latest = Clock::Real(); }
  bool AreNewerThan(const Answer& answer) const { return unsaved > 0 || answer.asked <= latest; }

private:
  int unsaved = 0;
  double latest = -1;
};
