#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// A page of a wave's rating, as it is asked for.
struct GoblinRatingPage {
  int from = 0, way = 1, limit = 0, stage = 0;
  bool isUpdate = false;  // the open list asks for more; otherwise the page opens the rating
  double wantedAt = 0;    // by `Clock::Real`
};

/// The operations of the goblin invasion. Every answer goes to `GoblinsController`.
class GoblinsRequest : public Component {
public:
  enum class ReqType { OpenMain, OpenRewards, ChangeTokens, Admin, GetReward, ChooseCard, GetFinalReward, Refresh };

  Routine Send();
  Routine SendOpenRewards();
  Routine SendGetRating(GoblinRatingPage page);
  /// `onAnswer` is told whether the server took it.
  Routine SendGetReward(int rewardId, int cardId, bool isChooseCard, std::function<void(bool)> onAnswer = {});
  Routine SendChangeTokens(int packId);
  Routine SendReceiveFinalReward();
  Routine SendRefreshFight();

protected:
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, ReqType reqType, int rewardId = -1,
                         std::function<void(bool)> onAnswer = {});
};

/// What testers do to the invasion.
class GoblinsAdminRequest : public GoblinsRequest {
public:
  void SendGetTokens(int count) { Ask("goblinTokens", {{"goblinTokens", count}}); }
  void SendDecreaseHealth(int amount) { Ask("decreaseGoblinHealth", {{"health", amount}}); }
  void SendSetStage(int stage, bool now) { Ask("setGoblinStage", {{"now", now ? "True" : "False"}, {"stage", stage}}); }
  void SendEndStage() { Ask("endGoblinStage"); }
  void SendSetTries(int triesLeft, int triesForPayment) {
    Ask("setGoblinLimit", {{"goblinLimit", triesLeft}, {"goblinRefreshes", triesForPayment}, {"stage", "0"}});
  }
  void SendResetRewards() { Ask("resetGoblinRewards"); }

private:
  void Ask(const std::string& operation, const HttpForm& query = {}) {
    ProcessRequest(Get("/api/admin/" + operation, query), kWrite, ReqType::Admin);
  }
};

/// A tester's fight against the goblins. The player block of its answer leads to the table.
class GoblinsFightRequest : public Component {
public:
  Routine SendAdmin();
};
