#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Hook.h"
#include "fight/lobby/TournamentRatingPlayer.h"

/// What the arena's lobby asks of the features around it.
struct LobbyHooks {
  Hook<bool()> isBotTutorial;  // the player learns: the opponent is the computer, and the search can't be left
  Hook<bool()> isIceArenaOn;   // open, and chosen by the player
  Hook<void(bool open, int rewardType)> setIceArena;
  Hook<void(bool shown)> showIceArena;

  Hook<void()> openRewards, openRating;
  Hook<void(const std::vector<TournamentRatingPlayer>&)> openTopRating;
  /// Won resources fly from the lobby's counters into the header.
  Hook<void(int gold, int silver)> flyRewards;

  static LobbyHooks calls;
};

inline LobbyHooks LobbyHooks::calls;
