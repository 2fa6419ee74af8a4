#include "shell/StateMachine.h"

#include <algorithm>

#include "base/Cause.h"
#include "engine/scene/Scene.h"
#include "shell/EventList.h"
#include "shell/StateHistory.h"

StateMachine::Hooks StateMachine::hooks;

namespace {

Ref<StateMachine> instance;

/// What comes to the player, wherever they have gone meanwhile.
bool MustBeSeen(GameState state) {
  using enum GameState;
  constexpr GameState kStates[] = {Login,      FightPvP,    CardSelectionInFight, SpellSelectionInFight,
                                   RewardTemp, RewardFight, RewardQuest,          RewardResourcesSimple};
  return std::ranges::find(kStates, state) != std::end(kStates);
}

}  // namespace

Ref<StateMachine> StateMachine::Instance() { return instance; }
GameState StateMachine::State() { return instance ? instance->mState : GameState::Error; }
GameState StateMachine::StateNext() { return instance ? instance->mStateNext : GameState::Error; }
Ref<PanelPool> StateMachine::PanelPool() { return instance ? instance->panel_pool : nullptr; }

bool StateMachine::HasMovedOn() {
  // What the game has asked by itself is meant for the screen of that moment.
  return Cause::IsPlayers(Cause::Current()) ? instance && Cause::Current() < instance->openedBy : HasScreenChanged();
}

void StateMachine::NoteWindow() {
  if (instance && Cause::IsPlayers(Cause::Current()))
    instance->openedBy = std::max(instance->openedBy, Cause::Current());
}

bool StateMachine::HasScreenChanged() {
  int cause = Cause::Current();
  return instance && cause < instance->openedAt && cause != instance->openedBy;
}

void StateMachine::SetState(GameState state) {
  if (instance) instance->Enter(state);
}

StateMachine& StateMachine::Create(Object& panelRoot) {
  if (instance) return *instance;
  StateMachine& machine = Scene::Root().AddChild("StateMachine").Add<StateMachine>();
  machine.panel_pool->SetRoot(panelRoot);
  return machine;
}

void StateMachine::OnCreated() {
  instance = this;
  panel_pool = object().GetOrAdd<::PanelPool>();
}

void StateMachine::OnDestroyed() {
  if (instance == this) instance = nullptr;
}

void StateMachine::SetNotDeactivatedPanels() {
  panel_pool->DoNotDeactivate({"UISceneFrame", "UINewLevel", "CommonGameNotification", "BlockScreenTimed"});
  panel_pool->DoNotDeactivate(::PanelPool::not_deactivate);
}

void StateMachine::DeactivateAllPanels() { panel_pool->DeactivateAll(); }

void StateMachine::Enter(GameState state) {
  if (state == mState) return;
  if (MustBeSeen(state)) Cause::Renew();
  if (HasMovedOn()) return;
  openedBy = Cause::Current();
  openedAt = Cause::Count();
  StateHistory::UpdateState(state);
  mStateNext = state;
  SetNotDeactivatedPanels();
  if (hooks.configure && !hooks.configure(state)) return;
  mState = state;
  EventList::ChangeState.Raise(state);
  hooks.showLastPremium();
  hooks.showGameNotifications();
}
