#pragma once

#include "practice/Area.h"

namespace practice {

/// What a moderator has imposed on a player. In a situation: "sanctions": {"bannedUntil": {"in": 3600}, "silence":
/// true}.
struct Sanctions {
  std::int64_t bannedUntil = 0;   // may not write where everybody reads
  bool silence = false;           // nor anywhere else, while that lasts
  std::int64_t blockedUntil = 0;  // may not play at all
  std::string banReason, blockReason;
  KEPT(bannedUntil, silence, blockedUntil, banReason, blockReason)
};

enum class Audience {
  Everybody,  // the common chat and forum
  Few,        // a clan's chat and forum, letters, challenges
};

/// Whether a ban keeps the player from writing there now.
bool IsSilenced(const Player& player, Audience audience);
/// Every request of such a player is refused.
bool IsBlocked(const Player& player);

/// The "ban" of a player block or a profile; none while nothing is in force.
JSONObject BanAnswer(const Player& player);

/// An area that keeps what players write takes part in sanctions by a constant at the end of its file:
///
///   const MessageKeeper chatKeeper{{.deleteAllOf = DeleteMessagesOf}};
class MessageKeeper {
public:
  struct Duties {
    void (*deleteAllOf)(Game&, Id author, bool lettersToo) = nullptr;
    void (*announceBan)(Player& moderator, const Player& banned, int hours, const std::string& reason) = nullptr;
  };
  MessageKeeper(Duties duties) { All().push_back(duties); }
  static std::vector<Duties>& All();
};

}  // namespace practice
