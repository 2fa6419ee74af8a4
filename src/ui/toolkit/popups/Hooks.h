#pragma once

#include <functional>
#include <string>

#include "base/Hook.h"

/// What the pop-ups over all screens ask of the rooms above them. Each feature fills in its own in its `wiring.cpp`; an
/// unset one does nothing.
struct PopUpHooks {
  /// The player sees what is left while an offer is open.
  struct Header {
    Hook<void(int depth)> changeDepth;
    Hook<void()> backToBaseDepth;
  };
  struct Shop {
    Hook<void()> scrollToGold;                    // loads the shop and opens it on its gold
    Hook<void(std::function<void()> then)> load;  // asks the server for its content
    Hook<void(int source)> buyEnergy;             // 1: from the main menu, 2: before a fight with a boss
    Hook<void(bool isHeroism)> showPremium;       // of a loaded shop: what that premium gives
    Hook<void(bool isHeroism)> buyPremium;        // opens the shop and buys it
  };
  struct Clan {
    Hook<void()> openTreasury;
    Hook<int()> level;
    Hook<void()> leave;
  };
  struct Players {
    Hook<void(int id, const std::string& text)> sendReview;  // by mail
    /// `cards` is a list of positions and card ids; `saved` is for an answer without an error.
    Hook<void(int squad, const std::string& cards, std::function<void()> saved)> saveSquad;
    Hook<bool()> areCritsLearnt;  // the last of the first tutorials
  };

  static inline Header header;
  static inline Shop shop;
  static inline Clan clan;
  static inline Players players;
};
