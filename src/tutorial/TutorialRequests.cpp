/*
 * Sends stages and milestones to the server and fetches the rewards of lessons. Stages and
 * milestones go out through `PostAndForget`, whose result no caller sees. Rewards go through
 * `AskForReward` and reach the lesson by callback, parsed into goods or as raw JSON.
 */
#include "tutorial/TutorialRequests.h"

#include "base/Format.h"
#include "net/Queue.h"
#include "net/QueueWWW.h"
#include "reward/parse/ParserTool.h"
#include "shell/Log.h"

namespace {

Task<> PostAndForget(ApiCall call) {
  BackgroundAnswer answer = co_await AskInBackground("", call.address, call.form);
  // A failure ends here: it goes to the log, and the caller isn't told.
  if (!answer.error.empty()) Log::WriteToScreen("{0}", answer.error);
}

Task<Answer> AskForReward(TutorialRewardID id) {
  ApiCall call = Get("/api/main/getTutorReward", {{"rewardId", static_cast<int>(id)}});
  Log::Write(call.address);
  return Exchange(call, kPaid);
}

}  // namespace

Routine TutorialHistoryRequest::Send(int step, int substep, bool skip) {
  co_await PostAndForget(
      Post("/api/main/saveTutorStep", {{"step", step}, {"substep", substep}, {"skip", TrueOrFalse(skip)}}));
}

Routine TutorialHistoryRequest::SendSkipAll(int step, int substep) {
  co_await PostAndForget(Post("/api/main/skipTutorial", {{"step", step}, {"substep", substep}}));
}

Routine TutorialTrackingRequest::Send(int step, std::string data) {
  HttpForm form{{"step", step}};
  if (!data.empty()) form.AddField("data", data);
  co_await PostAndForget(Post("/api/main/trackTutorStep", form));
}

void TutorialAnalytic::TutorialFinish(int tutorial_id, Text data) {
  // Without the component the milestone is dropped.
  if (auto request = RequestOf<TutorialTrackingRequest>()) request->Send(tutorial_id, data);
}

std::string TutorialRewardRequest::FilterOf(TutorialRewardID id) {
  // `UpgradeCard_1_5gold` is 2, which gives "tutorial_reward_2".
  return "tutorial_reward_" + std::to_string(static_cast<int>(id));
}

Routine TutorialRewardRequest::Send(TutorialRewardID id, Callback callback) {
  Answer answer = co_await AskForReward(id);
  // Leaving without the callback keeps a missing answer apart from an answer without a reward, for
  // which the callback below gets a null pointer.
  if (!answer) co_return;
  std::shared_ptr<RewardData> reward;
  if (answer.ContainsKey("reward")) {
    reward = std::make_shared<RewardData>();
    ParserTool::ApplyParsers(*reward, answer.GetObject("reward"),
                             {ParserTool::ParseCommonResources, ParserTool::ParseParticles, ParserTool::ParseItems,
                              ParserTool::ParseCards, ParserTool::ParseGems});
  }
  callback(reward);
}

Routine TutorialAbstractRewardRequest::Send(TutorialRewardID id, Callback callback) {
  Answer answer = co_await AskForReward(id);
  if (answer) callback(answer.GetObject("reward"));
}
