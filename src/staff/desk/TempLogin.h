#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Lets a member of staff act as another player, and come back. Meanwhile every request carries both tokens, and the
/// answers fill `Player` with the other one; the stored session stays the moderator's.
class TempLogin : public Component {
public:
  Routine SendLogin(std::int64_t userId);
  /// Opens the moderator's own profile.
  void Logout();
  /// What the buttons do that lead back: queues that.
  static void Leave();

private:
  static void UpdatePlayer(std::int64_t playerId);

  std::int64_t ownId = 0;
};
