#pragma once

#include <cstdint>
#include <string>

#include "base/Hook.h"
#include "base/Json.h"

/// What header, footer, banner and the player block ask of the features above them. Each feature fills in its own in
/// its `wiring.cpp`.
struct HudHooks {
  /// What the server knows of the tutorials.
  struct Tutorial {
    Hook<void(int step, int substep)> setProgress;
  };

  /// Requests that open the screen when they are answered.
  struct Screens {
    Hook<void()> shop;
    Hook<void()> collection;
    Hook<void()> inventory;
    Hook<void(int clanId)> clan;
    Hook<void(std::int64_t playerId)> profile;
    Hook<bool()> adminSettings;  // true: opened in place of the settings
    Hook<void()> offerGold;      // there is too little of it
    Hook<void()> buyEnergy;
    Hook<void(int tab)> questsTab;  // the one that opens next: 0 story, 1 daily, 2 missions
    Hook<void()> championship, castle;
  };

  /// Numbers and marks on screens, from the player block.
  struct Marks {
    Hook<void(int)> leagueReward;
    Hook<void(int)> quests;
    Hook<void()> news;
    Hook<void()> clanMenu;
    Hook<void(bool)> waitsForDuel;
    Hook<void(const JSONObject& user)> newYear;
    Hook<void()> linkedAccounts;  // on the settings screen
  };

  /// What holds up the banner, and what it shows.
  struct Banner {
    Hook<bool()> isPremiumEndOpen;
    Hook<bool()> areStarsFlying;  // in the arena's lobby
    struct Quest {
      int type_id = 0, goal = 0, used_id = 0, used_id2 = 0;
      bool isDaily = false;
    };
    Hook<std::string(const Quest&)> questIcon;  // the path of its picture
  };

  static Tutorial tutorial;
  static Screens screens;
  static Marks marks;
  static Banner banner;
};

inline HudHooks::Tutorial HudHooks::tutorial;
inline HudHooks::Screens HudHooks::screens;
inline HudHooks::Marks HudHooks::marks;
inline HudHooks::Banner HudHooks::banner;
