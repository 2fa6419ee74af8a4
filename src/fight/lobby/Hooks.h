#pragma once

#include <cstdint>
#include <vector>

#include "base/Hook.h"
#include "fight/lobby/TournamentRatingPlayer.h"

/// The ways from the lobbies to rooms that aren't built yet. A room that comes turns its hook into a plain call.
struct LobbyHooks {
  /// Fills the list of the hundred best, whose state is set already.
  Hook<void(bool isArena, const std::vector<TournamentRatingPlayer>&)> fillTopRating = FILLED_BY("profile");
  Hook<void(std::int64_t playerId)> openProfile = FILLED_BY("profile");

  static LobbyHooks calls;
};

inline LobbyHooks LobbyHooks::calls;
