#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

/// Duels that players offer each other in the chat. `clanId` 0 is the general chat.
class FriendlyFightRequest : public Component {
public:
  /// `startType`: who moves first; `levelRest`: 1 when the levels of the cards count as equal.
  void SendAddToChat(int clanId, int startType, int levelRest);
  void SendRemoveFromChat(int clanId, std::int64_t msgId);
  void SendApplyToFight(int clanId, std::int64_t msgId);
  /// The offer leaves the chat.
  static void DeleteMessage(std::int64_t id);

private:
  enum RequestType { NONE, DELETE, ADD, APPLY };
  Routine ProcessRequest(std::string path, HttpForm form, RequestType type, std::int64_t msgId);
};

/// How a duel ended, and who fought in it.
class DuelInfoRequest : public Component {
public:
  Routine Send(int id);
};
