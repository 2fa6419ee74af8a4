#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "competitions/common/CompetitionRequest.h"
#include "net/Exchange.h"

/// Asks how the clan war stands, and leads the player where the answer says: to its screen, its lobby or a result.
class ClanWarRequest : public CompetitionRequest {
public:
  ClanWarRequest() : CompetitionRequest(GameState::ClanWar) {}

  /// What an answer is for: to lead the player on, to refresh the open camp, only to be kept, or to open the history.
  enum RequestType { BASE, UPDATE, ONLY_DATA, MAIN_LOG };

  /// Queues `Send`.
  static void Open(std::string filter = "ClanWar_main");

  void Send();
  void SendUpdate();
  void SendWithLog();
  void SendOnlyLog();
  void SendOnlyData();
  /// Signs up with the squad that the server holds already; with this one.
  void SendBattleEnter();
  void SendBattleEnter(int deckId, const std::string& deck_json);
  void SendTimeout();
  void SendCancel();
  void SendGiveCard(std::int64_t user_id, int card_id);

  // In a fight, and after it.
  void SendSetDeadCard(int position);
  void SendChooseCard(int cardId, int round, int count_step);
  Routine SendChooseGem_Notify(int slotId, OnAnswer onAnswer);

  void SendAdminStartWar(int time_to_start1, int time_to_start2, int type, bool reward, bool clanReward);
  void SendAdminWarStop();

private:
  void Ask() override { Open(); }
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, RequestType type);
  Routine ADMINProcessRequest(ApiCall call);
  static void ProcessJSON(const JSONObject& response, const std::string& url, bool isUpdate);
  static void OnlyDataJson(const JSONObject& response);
  static void MainLogJson(const JSONObject& response);
};
