#pragma once

#include <utility>

/// What the running code follows from. The player's deeds (a tap, a drag, the back key) are counted, and a routine or a
/// queued request keeps the number of its own through every wait: so a late answer can be told from a newer wish. A
/// deed has an even number. What the game does by itself after it, as in a frame, has the next one.
class Cause {
public:
  static int Current() { return followed ? followed : latest + 1; }
  static bool IsPlayers(int cause) { return cause % 2 == 0; }
  /// The player does something, or another screen shows. Returns the new number.
  static int Count() { return latest += 2; }
  /// What follows is the game's own doing, and newer than all that the player has done.
  static void Renew() { followed = 0; }

  /// For as long as this lives, the code follows from that.
  class Following {
  public:
    explicit Following(int cause) : before(std::exchange(followed, cause)) {}
    ~Following() { followed = before; }
    Following(const Following&) = delete;
    Following& operator=(const Following&) = delete;

  private:
    int before;
  };

private:
  static inline int latest = 0, followed = 0;  // 0: nothing but the present frame
};
