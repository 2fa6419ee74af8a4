/*
 * Each public call pairs an address with a RequestType, and Process decides by that type what
 * follows the answer.
 */
#pragma once

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// Starts, hurries, ends and calls off the raid.
class RaidRequest : public Component {
public:
  // NONE stands for a start, the one request after which the raid screen opens if a raid runs.
  enum class RequestType { NONE, REWARD, BOOST, CANCEL };

  void Send(int boss_id, int hours, int boost, std::string deck_json);
  void SendRaidBoost() { TakeLoot("/api/pvp/raidBoost", RequestType::BOOST); }
  void SendReward() { TakeLoot("/api/pvp/raidReward", RequestType::REWARD); }
  void SendCancel() { Process(Get("/api/pvp/raidCancel"), RequestType::CANCEL); }

private:
  void TakeLoot(std::string_view path, RequestType type);
  Routine Process(ApiCall call, RequestType type);
};
