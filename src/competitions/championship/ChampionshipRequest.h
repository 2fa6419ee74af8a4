#pragma once

#include <string>

#include "competitions/common/CompetitionRequest.h"
#include "net/Exchange.h"

/// The championship's state, its sign-up and the choice of cards. Every answer leads to the screen, the lobby, or the
/// result of a fight that the opponent missed.
class ChampionshipRequest : public CompetitionRequest {
public:
  ChampionshipRequest() : CompetitionRequest(GameState::ChampionshipEnter) {}

  /// Queues `Send`.
  static void Open();

  void Send();
  /// Doesn't open the championship's screen.
  void SendUpdate();
  void SendBattleEnter();
  void SendCardChoose(int id);
  void SendTimeout();
  void SendCancel();

  void ProcessJSON(const JSONObject& response, const std::string& url, bool isUpdate);

private:
  void Ask() override { Open(); }
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, bool isUpdate = false);
  bool ShowNoShow(const JSONObject& response);

  int round_skipped = 0;  // the count of fights in the last answer: a no-show is told once
};
