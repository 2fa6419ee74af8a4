#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"
#include "profile/ProfileData.h"

/// Asks for a player's profile, and changes how the player appears to others. An answer with a profile opens it.
class ProfileRequest : public Component {
public:
  static ProfileData CookProfileData(const JSONObject& profile) { return ProfileData(profile); }
  /// Queues `Send(id)`; nothing for 0.
  static void Open(std::int64_t id, std::string filter = "Player_Profile");
  /// For a tap on somebody: the same with the click, and nothing for who has no profile.
  static void OnTap(std::int64_t id);

  Routine Send(std::int64_t id);
  Routine SendName(std::string name);
  Routine SendAvatar(int avatarId);
  Routine SendCardBack(int backId);
  Routine SendStatus(std::string status);

private:
  /// Tells the player when nothing came.
  Task<Answer> Ask(ApiCall call, ExchangeKind kind);
};

/// Asks for all of a player's cards, and shows them.
class ProfileCollectionRequest : public Component {
public:
  Routine Send(std::int64_t id, std::string name);
};
