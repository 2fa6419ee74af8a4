/*
 * Carries the invasion's operations to the server and brings the answers back. The goblin
 * requests, the testers' orders included, go through Ask, which hands the invasion in the answer
 * to the controller before the caller goes on; so a screen opened afterwards already has the new
 * data. The tester's fight alone bypasses Ask and leaves the invasion as it is.
 */
#include "events/goblins/GoblinsRequest.h"

#include "events/goblins/GoblinsController.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"

namespace {

/// But the reward of a pick plays on.
void OpenRewards(const JSONObject& answer) {
  if (answer.ContainsKey("goblinInvasion") && StateMachine::State() != GameState::RewardTemp)
    StateMachine::SetState(GameState::GoblinsRewards);
}

}  // namespace

// `onAnswer` is called before the invasion is read, so it hears of the server's success even if
// the reading then fails.
Task<Answer> GoblinsRequest::Ask(ApiCall call, ExchangeKind kind, std::function<void(bool)> onAnswer) {
  // Must precede the exchange, which takes the call by move.
  Log::WriteToScreen(call.address);
  Answer answer = co_await Exchange(std::move(call), kind);
  if (onAnswer) onAnswer(answer.Succeeded());
  JSONObject invasion = answer.GetObject("goblinInvasion");
  // An unreadable invasion turns the whole answer into none, so the callers' key tests fail and no
  // screen opens on stale data. An answer without an invasion passes unchanged.
  if (invasion && !GoblinsController::Instance().Take(invasion)) co_return Answer(JSONObject::None(), false);
  co_return answer;
}

Routine GoblinsRequest::Send() {
  Answer answer = co_await Ask(Get("/api/goblins"), kRead);
  if (answer.ContainsKey("goblinInvasion")) StateMachine::SetState(GameState::Goblins);
}

Routine GoblinsRequest::SendOpenRewards() { OpenRewards(co_await Ask(Get("/api/goblins"), kRead)); }

Routine GoblinsRequest::SendGetRating(GoblinRatingPage page) {
  HttpForm query{{"from", page.from}, {"way", page.way}, {"limit", page.limit}, {"stage", page.stage}};
  Answer answer = co_await Ask(Get("/api/main/goblinRating", query), kReadResend);
  // The page goes along because `isUpdate` and `wantedAt` are not sent to the server, yet decide
  // what becomes of the answer.
  if (answer.ContainsKey("rating")) GoblinsController::Instance().OnRatingReceived(answer.GetArray("rating"), page);
}

Routine GoblinsRequest::SendGetReward(int rewardId) {
  // Card 0 means that nothing is picked yet; SendChooseCard repeats the call with the chosen card.
  Answer answer = co_await Ask(Post("/api/goblins/reward", {{"rewardId", rewardId}, {"cardId", 0}}), kWrite);
  OpenRewards(answer);
  // Played after the rewards screen has been opened, since it is that screen's shop that receives
  // the reward.
  if (JSONObject reward = answer.GetObject("goblinInvasion").GetObject("reward"))
    GoblinsController::Instance().OnReceivedTokenCollectionReward(rewardId, reward);
}

Routine GoblinsRequest::SendChooseCard(int rewardId, int cardId, std::function<void(bool)> onAnswer) {
  ApiCall call = Post("/api/goblins/reward", {{"rewardId", rewardId}, {"cardId", cardId}});
  OpenRewards(co_await Ask(std::move(call), kWriteResend, std::move(onAnswer)));
}

Routine GoblinsRequest::SendChangeTokens(int packId) {
  Answer answer = co_await Ask(Get("/api/goblins/changeTokens", {{"packId", packId}}), kWrite);
  GoblinsController::Instance().OnTokensExchanged(answer.GetObject("reward"));
}

Routine GoblinsRequest::SendReceiveFinalReward() {
  Answer answer = co_await Ask(Get("/api/goblins/finalReward"), kWrite);
  GoblinsController::Instance().OnFinalRewardReceived(answer.GetObject("reward"));
}

// Needs nothing from the answer itself: Ask has already given the new number of fights to the
// screens.
Routine GoblinsRequest::SendRefreshFight() { co_await Ask(Post("/api/goblins/refresh"), kWrite); }

Routine GoblinsFightRequest::SendAdmin() {
  ApiCall call = Get("/api/admin/createGoblinPvp");
  Log::WriteToScreen(call.address);
  co_await Exchange(std::move(call), kWrite);
}
