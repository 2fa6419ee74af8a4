#pragma once

#include <cstdint>
#include <string>

#include "base/Hook.h"
#include "base/Json.h"

/// What header, footer, banner and the player block ask of the features above them. Each feature fills in its own in
/// its `wiring.cpp`; an unset one does nothing.
struct HudHooks {
  /// The window that celebrates a new level.
  struct NewLevel {
    Hook<void(const JSONObject& reward, int energy)> setReward;
    Hook<int()> pendingGold;  // won with the level, but not shown yet; 0 without any
    Hook<void(int from, int to)> show;
    Hook<bool()> isShown;
  };

  /// What a tutorial keeps locked, and what it has taught.
  struct Tutorial {
    Hook<bool()> isShopBlocked, areBannersBlocked;  // the main menu's lock is one of the `StateCalls`
    Hook<bool()> isPremiumLearnt;
    Hook<void(int step, int substep)> setProgress;
  };

  /// Requests that open the screen when they are answered.
  struct Screens {
    Hook<void()> shop, collection, inventory;
    Hook<void(int clanId)> clan;
    Hook<void(std::int64_t playerId)> profile;
    Hook<bool()> adminSettings;  // true: opened in place of the settings
    Hook<void()> buyEnergy;
    Hook<void(int tab)> questsTab;  // the one that opens next: 0 story, 1 daily, 2 missions
    Hook<void()> championship, castle;
  };

  /// Numbers and marks on screens, from the player block.
  struct Marks {
    Hook<void(int)> leagueReward;
    Hook<void(int)> quests;
    Hook<void()> news, clanMenu;
    Hook<void(bool)> waitsForDuel;
    Hook<void(const JSONObject& user)> newYear;
    Hook<void(int league)> rateGameFrom;  // said once
  };

  /// What holds up the banner, and what it shows.
  struct Banner {
    Hook<bool()> isWindowOpen;    // rating the game, the end of a premium time
    Hook<bool()> areStarsFlying;  // in the arena's lobby
    struct Quest {
      int type_id = 0, goal = 0, used_id = 0, used_id2 = 0;
      bool isDaily = false;
    };
    Hook<std::string(const Quest&)> questIcon;  // the path of its picture
  };

  static inline NewLevel newLevel;
  static inline Tutorial tutorial;
  static inline Screens screens;
  static inline Marks marks;
  static inline Banner banner;
};
