#include "events/common/EventReward.h"

#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"

void EventReward::Play(const JSONObject& reward, RewardSource source, Chest chest, Options options) {
  if (!reward) return;
  Ref<UIReward_v03> screen = PanelOf<UIReward_v03>();
  if (!options.title.empty())
    screen->AddCustomSet([title = options.title](RewardData& data) { data.customTitle = title; });
  UIReward_v03::Show(reward, source, chest);
  if (options.returnTo) screen->SetCloseAction([state = *options.returnTo] { StateMachine::SetState(state); });
}
