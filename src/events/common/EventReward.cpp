/*
 * Packs an event's reward and options into a `GivenReward` for the reward screen; `returnTo` and
 * `pickCard` touch it only when set.
 */
#include "events/common/EventReward.h"

#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"

void EventReward::Play(const JSONObject& reward, RewardSource source, Chest chest, Options options) {
  GivenReward given{.json = reward, .source = source, .chest = chest, .title = std::move(options.title)};
  // Keeps a copy of the state, as `options` ends with this call.
  if (options.returnTo) given.then = [state = *options.returnTo] { StateMachine::SetState(state); };
  if (options.pickCard) given.adjust = [pick = std::move(options.pickCard)](RewardData& data) { data.pickCard = pick; };
  UIReward_v03::Show(std::move(given));
}
