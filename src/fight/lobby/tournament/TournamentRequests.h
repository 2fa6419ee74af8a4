#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Component.h"
#include "fight/lobby/tournament/TournamentData.h"
#include "net/Exchange.h"

/// Opens the tournament's lobby with what the server says of it, whatever was asked.
class FightTournamentRequest : public Component {
public:
  void Send();
  /// A card of the chest, for the lobby's own choices.
  void SendTakeReward(int id, OnAnswer onAnswer = {});
  // For the staff.
  void SendStartTournir();
  void SendFinishTournir();
  void SendChangeTournament();

  static TournamentData CookTournamentData(const JSONObject& tournament);

private:
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, OnAnswer onAnswer = {});

  bool with_collection_update = false;
};

/// Takes a card of the chest for the reward screen, beside the queue, and hands it the next cards to pick from.
class TournamentCardRequest : public Component {
public:
  using Cards = std::vector<std::shared_ptr<RewardCard>>;
  /// None when anything failed.
  using OnComplete = std::function<void(std::optional<Cards>)>;

  Routine RequestCards(int id, OnComplete onComplete);
  /// For trying the choice without a server: answers with three sample cards.
  static void ProcessRequestTest(const OnComplete& onComplete);
  static void ProcessResponce(const JSONObject& answer, const OnComplete& onComplete);
};
