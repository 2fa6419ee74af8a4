#pragma once

#include <functional>
#include <string>

#include "base/Json.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "fight/screen/table/FightFacts.h"
#include "net/Exchange.h"

/// Every way into a fight: the answer carries the whole of it, and the fight screen opens.
class FightPvPRequest : public Component {
public:
  enum RequestType { BASE, DUEL_LOG, DUEL_VIEW_ONLINE };  // an own fight, a recorded one, one of others

  /// The fight that the player has running.
  void SendPVP();
  void SendBot(int id);
  void SendPVPJoin();
  void SendPVPIceArenaJoin();
  void SendTournamentJoin(bool training);
  /// `action` runs once when this fight begins.
  void SendBotJoin(int id, std::function<void()> action = nullptr);
  void SendOpenTowerStage(int towerId, int stage);
  void SendPVPWithBot();
  void SendAdminTournament();
  void SendFightView(const std::string& action, int fight_id, RequestType req_type);
  void SendGoblinsFight(int multiply, bool payWithGold);

  /// Puts the fight of a whole answer in the place of the one on the screen. The player reads the reason, if any.
  static void RestoreFight(const JSONObject& answer, const std::string& reason);
  static std::vector<FightFacts::MoveData> CookLastMove(const JSONArray& last_move);
  /// An answer that carries a reward fills the reward screen.
  static void CheckRewardScreen(const JSONObject& answer, const JSONObject& pvp);

private:
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, RequestType req_type = BASE);
  void Begin(const JSONObject& answer, RequestType req_type);
  FightFacts::Record ReadFacts(const JSONObject& pvp, RequestType req_type);
  static FightFacts::EnemyData ReadBottom(const JSONObject& pvp);
  FightFacts::EnemyData ReadEnemy(const JSONObject& pvp, RequestType req_type);
  Routine Replay(JSONObject pvp);

  std::function<void()> sendAction;
  int fightId = 0;
};
