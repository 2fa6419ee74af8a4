/*
 * Lays out a row of reward items, plays it in, and on a tap sends the items flying before it
 * closes. `Set` must come before `Show`, since it fills `activeList`, which both `ShowProcess` and
 * `TakeResources` walk through. Closing waits in `EndProcess` until nothing flies from this object
 * any more.
 */
#include "app/popups/UIRewardResourcesSimple.h"

#include <utility>

#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

void UIRewardResourcesSimple::OnCreated() { backgroundAlpha->from = resContainer->from = 0; }

void UIRewardResourcesSimple::OnEnabled() {
  RewardCommon reward;
  reward.gold = 5;
  Set(reward, nullptr);
  if (StateMachine::StateNext() != GameState::RewardResourcesSimple)
    StateMachine::SetState(GameState::RewardResourcesSimple);
  Show();
}

void UIRewardResourcesSimple::Set(const RewardCommon& reward, std::function<void()> after_close) {
  constexpr int kStep = 50;  // the row is shown larger
  constexpr float kItemScale = 0.3f;
  afterClose = std::move(after_close);
  GameTools::SetTweensToNull(true, {backgroundAlpha, resContainer});
  for (const auto& [type, item] : itemsDict) item->SetActive(false);

  activeList.clear();
  for (auto [prefab, count] : {std::pair{UISharedPrefabs::resGold, reward.gold},
                               {UISharedPrefabs::resSilver, reward.silver},
                               {UISharedPrefabs::resExp, reward.exp}}) {
    if (count <= 0) continue;
    // The first look-up of a prefab name adds an empty entry, and the reference lets the lines
    // below fill it. Later rewards find the same item again and do not build a second one.
    Ref<UIRewardItemCommon>& item = itemsDict[std::string(prefab.name)];
    if (!item) {
      item = prefab.Make<UIRewardItemCommon>(resContainer->object());
      item->object().scale = {kItemScale, kItemScale};
    }
    item->Set(count);
    item->SetActive(true);
    activeList.push_back(item);
  }
  int left = -(kStep * static_cast<int>(activeList.size()) - 1) / 2;
  for (std::size_t i = 0; i < activeList.size(); ++i)
    activeList[i]->object().position = {static_cast<float>(left + kStep * static_cast<int>(i)), 0};
}

Routine UIRewardResourcesSimple::ShowProcess() {
  GameTools::JustPlayTweenAnimationForward({backgroundAlpha, resContainer});
  co_await Seconds{0.4};
  for (const auto& item : activeList) item->Show();
}

void UIRewardResourcesSimple::TakeResources() {
  // This must precede `EndProcess`: it ends a `ShowProcess` that is still waiting, while a later
  // stop would also end the closing routine.
  StopRoutines();
  for (const auto& item : activeList) item->Fly();
  EndProcess();
}

Routine UIRewardResourcesSimple::EndProcess() {
  while (FlyingResource::FliesFrom(object())) co_await NextFrame();
  Close();
}

void UIRewardResourcesSimple::Close() {
  // The action is taken out before it is called, so it runs once, and an action that calls `Set`
  // again does not lose its new one.
  if (auto close = std::exchange(afterClose, nullptr)) close();
  else StateMachine::SetState(StateHistory::GetLastState());
}
