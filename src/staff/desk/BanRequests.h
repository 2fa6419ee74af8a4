#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// The search, sanctions and grants of the ban screen. An answer refreshes that screen and the profile below it.
class BanUserRequest : public Component {
public:
  using Id = std::int64_t;

  /// By id or name; opens the profile of who is found.
  Routine SendSearch(std::string text);

  void SendBan(Id id, int hours, std::string reason, bool silence, bool withMessage);
  void SendBlock(Id id, int hours, std::string reason);
  void SendDeleteMessages(Id id, std::string reason, bool mail);
  void SendUnBan(Id id, std::string reason);

  void SendGiveSilver(Id id, int value, std::string reason);
  void SendGiveGold(Id id, int value, std::string reason);
  void SendGiveLife(Id id, std::string reason);
  void SendGiveHeroExp(Id id, int value, std::string reason);
  void SendGiveCardsExp(Id id, int cardExp, int cardExpCount, std::string reason);
  void SendGivePremium(Id id, bool isHeroism, int days, std::string reason);

private:
  Routine Act(std::string path, HttpForm form);
};

/// Asks for past sanctions, and shows them.
class BanHistoryRequest : public Component {
public:
  /// Those on a player; those by a moderator.
  void Send(std::int64_t id);
  void SendModer(std::int64_t id);

private:
  Routine Load(ApiCall call, bool isModerActions);
};
