#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

// Who belongs to a clan, and with which rank.

/// Joins an open clan, applies to any other.
class ClanJoinRequest : public Component {
public:
  Routine Send(int id);
};

class ClanLeaveRequest : public Component {
public:
  static inline bool isLeaving = false;  // the player goes by himself

  Routine Send();
  Routine SendKick(std::int64_t id);
};

class ClanInviteRequest : public Component {
public:
  Routine Send(std::int64_t id);
};

class ClanAcceptDeclineInviteRequest : public Component {
public:
  void SendAccept() { Process(Get("/api/clan/acceptInvite")); }
  void SendDecline() { Process(Get("/api/clan/declineInvite")); }

private:
  Routine Process(ApiCall call);
};

/// The players who look for a clan, and those online without one. `data_only`: the screen stays as it is.
class ClanWantListRequest : public Component {
public:
  Routine Send(bool data_only);
};

/// 0 puts the player on that list, 1 takes them off it.
class ClanWantRequest : public Component {
public:
  Routine Send(int wantId);
};

/// The applications to the player's clan.
class ClanReceptionRequest : public Component {
public:
  Routine Send(bool data_only);
};

class ClanRecruitAcceptRequest : public Component {
public:
  static constexpr std::int64_t kEverybody = 0;  // for `ClearReception`

  void SendReception(std::int64_t id) { Process("/api/clan/acceptInReception", id); }
  void ClearReception(std::int64_t id) { Process("/api/clan/clearReception", id); }
  void SendInWant(std::int64_t id) { Process("/api/clan/acceptInWant", id); }

private:
  Routine Process(const char* path, std::int64_t id);
};

class ClanChangeRankRequest : public Component {
public:
  static inline bool in_process = false;

  Routine Send(std::int64_t id, int rank_id);
};

class ClanMembersRequest : public Component {
public:
  Routine Send(int id);
};
