#pragma once

#include <utility>

/// What the running code follows from. The player's deeds (a tap, a drag, the back key) are counted, and a routine or a
/// queued request keeps the number of its own through every wait: so a late answer can be told from a newer wish.
/// Frames follow from the latest.
class Cause {
public:
  static int Current() { return followed ? followed : latest; }
  /// The player does something, or another screen shows. Returns the new number.
  static int Count() { return ++latest; }
  /// What follows is the game's own doing, and as new as the player's latest deed.
  static void Renew() { followed = 0; }

  /// For as long as this lives, the code follows from that deed.
  class Following {
  public:
    explicit Following(int deed) : before(std::exchange(followed, deed)) {}
    ~Following() { followed = before; }
    Following(const Following&) = delete;
    Following& operator=(const Following&) = delete;

  private:
    int before;
  };

private:
  static inline int latest = 1, followed = 0;  // 0: the latest
};
