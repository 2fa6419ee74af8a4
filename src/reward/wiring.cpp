/*
 * Registers the reward panel and fills the hooks through which the new-level window asks whether
 * it is open, waits for its closing and opens it.
 */
#include "reward/wiring.h"

#include "app/popups/UINewLevel.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "shell/StateMachine.h"

void WireReward() {
  PanelPool::Announce<UIReward_v03>();

  UINewLevel::hooks.isRewardOpen = [] { return bool(ShownPanelOf<UIReward_v03>()); };
  UINewLevel::hooks.whenRewardCloses = [](std::function<void()> then) {
    PanelOf<UIReward_v03>()->SetNewLevelAction(std::move(then));
  };
  UINewLevel::hooks.openReward = [](const JSONObject& reward, int oldLevel, int newLevel) {
    // Both levels are captured by copy, since `adjust` may run after this hook has returned.
    auto adjust = [=](RewardData& data) { UIReward_v03::SetNewLevel(data, oldLevel, newLevel); };
    UIReward_v03::Show({.json = reward, .source = RewardSource::NewLevel, .adjust = adjust});
  };
}
