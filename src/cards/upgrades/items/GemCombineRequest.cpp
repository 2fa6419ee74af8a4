/*
 * Decides which screen a gem opens, and handles the answer that brings a newly combined one. Both
 * requests pass their answers to `ShowGemReward`, which refreshes the inventory and then either
 * animates the timer screen or opens the gem's details.
 */
#include "cards/upgrades/items/GemCombineRequest.h"

#include "cards/upgrades/UpgradeRequests.h"
#include "cards/upgrades/items/GemScreens.h"
#include "cards/upgrades/items/UIItems.h"
#include "data/Player.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

namespace {

void OpenGem(const GemData& gem, bool isNew) {
  PanelOf<UIItemGemDetailed>()->Set(gem, isNew);
  StateMachine::SetState(GameState::ItemGemDetailed);
}

}  // namespace

Routine GemCombineRequest::SendViewGem(GemData data) {
  Answer answer = co_await Exchange(Get("/api/main"), kRead);
  // The answer may already carry a finished gem; that is shown in place of the one that was asked
  // for.
  if (!answer || ShowGemReward(answer)) co_return;
  const UpgradeTimerData& timer = Player::UpgradeTimer();
  // A gem counts as being combined by its own flag, or by matching the timer: with a timer for
  // type 2 and size 3, any stack of type 2 and size 3 leads to the timer.
  bool isCombined = data.isUpgrading || (data.type == timer.gemType && data.size == timer.gemSize);
  if (!timer.IsActive || !isCombined) OpenGem(data, false);
  else if (timer.isComplete) UpgradeTimerHelper::Send(timer, true, false);
  else UpgradeTimerRequest::ShowTimerScreen(timer, 0, false);
}

Routine GemCombineRequest::SendFinish(bool is_buy) {
  HttpForm query;
  // The field is sent only when gold is being paid.
  if (is_buy) query.AddField("gold", 1);
  ShowGemReward(co_await Exchange(Get("/api/shop/getUpgradeCard", query), kPaid));
}

bool GemCombineRequest::ShowGemReward(const JSONObject& answer) {
  JSONObject gem = answer.GetObject("reward").GetObject("gem");
  if (!gem) return false;
  PanelOf<UIItems>()->Set({}, {}, ReadList<GemData>(answer.GetArray("userGems")), UIItems::kStoredTab);
  if (auto timerScreen = ShownPanelOf<UIItemGemCombineTimer>()) timerScreen->AnimateCombineProcess();
  else OpenGem(GemData(gem), true);
  return true;
}
