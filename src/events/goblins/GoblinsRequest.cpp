#include "events/goblins/GoblinsRequest.h"

#include "events/goblins/GoblinsController.h"
#include "shell/Log.h"

Routine GoblinsRequest::Send() { return ProcessRequest(Get("/api/goblins"), kRead, ReqType::OpenMain); }

Routine GoblinsRequest::SendOpenRewards() { return ProcessRequest(Get("/api/goblins"), kRead, ReqType::OpenRewards); }

Routine GoblinsRequest::SendGetRating(GoblinRatingPage page) {
  Answer answer =
      co_await Exchange(Get("/api/main/goblinRating",
                            {{"from", page.from}, {"way", page.way}, {"limit", page.limit}, {"stage", page.stage}}),
                        kReadResend);
  GoblinsController& controller = GoblinsController::Instance();
  if (JSONObject invasion = answer.GetObject("goblinInvasion")) controller.OnMainState(invasion);
  if (answer.ContainsKey("rating")) controller.OnRatingReceived(answer.GetArray("rating"), page);
}

Routine GoblinsRequest::SendGetReward(int rewardId, int cardId, bool isChooseCard, std::function<void(bool)> onAnswer) {
  return ProcessRequest(Post("/api/goblins/reward", {{"rewardId", rewardId}, {"cardId", cardId}}),
                        isChooseCard ? kWriteResend : kWrite, isChooseCard ? ReqType::ChooseCard : ReqType::GetReward,
                        rewardId, std::move(onAnswer));
}

Routine GoblinsRequest::SendChangeTokens(int packId) {
  return ProcessRequest(Get("/api/goblins/changeTokens", {{"packId", packId}}), kWrite, ReqType::ChangeTokens);
}

Routine GoblinsRequest::SendReceiveFinalReward() {
  return ProcessRequest(Get("/api/goblins/finalReward"), kWrite, ReqType::GetFinalReward);
}

Routine GoblinsRequest::SendRefreshFight() {
  return ProcessRequest(Post("/api/goblins/refresh"), kWrite, ReqType::Refresh);
}

Routine GoblinsRequest::ProcessRequest(ApiCall call, ExchangeKind kind, ReqType reqType, int rewardId,
                                       std::function<void(bool)> onAnswer) {
  Log::WriteToScreen(call.address);
  Answer answer = co_await Exchange(std::move(call), kind);
  if (onAnswer) onAnswer(answer && !answer.ContainsKey("error"));
  if (!answer) co_return;
  GoblinsController& controller = GoblinsController::Instance();

  if (JSONObject invasion = answer.GetObject("goblinInvasion")) {
    GoblinsController::Snapshot data = GoblinsController::Read(invasion);
    if (!data) co_return;
    switch (reqType) {
      case ReqType::OpenMain: co_return controller.OnMainScreenDataReceived(data);
      case ReqType::OpenRewards:
      case ReqType::ChooseCard: co_return controller.OnRewardScreenDataReceived(data);
      case ReqType::GetReward:
        controller.OnRewardScreenDataReceived(data);
        if (JSONObject reward = invasion.GetObject("reward"))
          controller.OnReceivedTokenCollectionReward(rewardId, reward);
        co_return;
      default: controller.Set(data);
    }
  }

  JSONObject reward = answer.GetObject("reward");
  if (reqType == ReqType::ChangeTokens && reward) controller.OnTokensExchanged(reward);
  if (reqType == ReqType::GetFinalReward && reward) controller.OnFinalRewardReceived(reward);
}

Routine GoblinsFightRequest::SendAdmin() {
  ApiCall call = Get("/api/admin/createGoblinPvp");
  Log::WriteToScreen(call.address);
  co_await Exchange(std::move(call), kWrite);
}
