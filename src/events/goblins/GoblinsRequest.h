#pragma once

#include "base/Format.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// A page of a wave's rating, as it is asked for.
struct GoblinRatingPage {
  int from = 0, way = 1, limit = 0, stage = 0;
  bool isUpdate = false;  // the open list asks for more; otherwise the page opens the rating
  double wantedAt = 0;    // by `Clock::Real`
};

/// The operations of the goblin invasion. Every answer brings it as it is then, and all its screens show that.
class GoblinsRequest : public Component {
public:
  Routine Send();
  Routine SendOpenRewards();
  Routine SendGetRating(GoblinRatingPage page);
  Routine SendGetReward(int rewardId);
  /// From what that reward offers.
  Routine SendChooseCard(int rewardId, int cardId, std::function<void(bool)> onAnswer);
  Routine SendChangeTokens(int packId);
  Routine SendReceiveFinalReward();
  Routine SendRefreshFight();

protected:
  /// No answer when its invasion can't be read. `onAnswer` is told whether the server took it.
  static Task<Answer> Ask(ApiCall call, ExchangeKind kind, std::function<void(bool)> onAnswer = {});
};

/// What testers do to the invasion.
class GoblinsAdminRequest : public GoblinsRequest {
public:
  void SendGetTokens(int count) { Order("goblinTokens", {{"goblinTokens", count}}); }
  void SendDecreaseHealth(int amount) { Order("decreaseGoblinHealth", {{"health", amount}}); }
  void SendSetStage(int stage, bool now) { Order("setGoblinStage", {{"now", TrueOrFalse(now)}, {"stage", stage}}); }
  void SendEndStage() { Order("endGoblinStage"); }
  void SendSetTries(int triesLeft, int triesForPayment) {
    Order("setGoblinLimit", {{"goblinLimit", triesLeft}, {"goblinRefreshes", triesForPayment}, {"stage", "0"}});
  }
  void SendResetRewards() { Order("resetGoblinRewards"); }

private:
  Routine Order(std::string operation, HttpForm query = {}) {
    co_await Ask(Get("/api/admin/" + operation, query), kWrite);
  }
};

/// A tester's fight against the goblins. The player block of its answer leads to the table.
class GoblinsFightRequest : public Component {
public:
  Routine SendAdmin();
};
