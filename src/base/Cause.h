#pragma once

#include <memory>
#include <utility>

/// What the running code follows from. The player's deeds (a tap, a drag, the back key) are counted, and a routine or a
/// queued request keeps the number of its own through every wait: so a late answer can be told from a newer wish. A
/// deed has an even number. What the game does by itself after it, as in a frame, has the next one.
class Cause {
public:
  /// A number that all share who follow from the same wish: tapped for once more, it is as new as that tap.
  using Shared = std::shared_ptr<int>;

  static int Current() { return followed ? *followed : latest + 1; }
  static Shared Share() { return followed ? followed : std::make_shared<int>(Current()); }
  static bool IsPlayers(int cause) { return cause % 2 == 0; }
  /// The player does something, or another screen shows. Returns the new number.
  static int Count() { return latest += 2; }
  /// What follows is the game's own doing, and newer than all that the player has done.
  static void Renew() { followed = nullptr; }

  /// For as long as this lives, the code follows from that.
  class Following {
  public:
    explicit Following(Shared cause) : before(std::exchange(followed, std::move(cause))) {}
    explicit Following(int cause) : Following(std::make_shared<int>(cause)) {}
    ~Following() { followed = std::move(before); }
    Following(const Following&) = delete;
    Following& operator=(const Following&) = delete;

  private:
    Shared before;
  };

private:
  static inline int latest = 0;
  static inline Shared followed;  // none: nothing but the present frame
};
