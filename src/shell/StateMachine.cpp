#include "shell/StateMachine.h"

#include <algorithm>

#include "base/Cause.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "engine/scene/Scene.h"
#include "shell/EventList.h"
#include "shell/StateHistory.h"

StateMachine::Hooks StateMachine::hooks;

namespace {

Ref<StateMachine> instance;

bool IsAnyOf(std::initializer_list<GameState> states, GameState state) {
  return std::ranges::find(states, state) != states.end();
}

/// What comes to the player, wherever they have gone meanwhile. A reward leaves them to the fight that they are in.
bool MustBeSeen(GameState state) {
  using enum GameState;
  if (IsAnyOf({RewardTemp, RewardFight, RewardQuest, RewardResourcesSimple}, state))
    return !Player::inFight || StateMachine::MayBeCalledAway();
  return IsAnyOf({Login, FightPvP, CardSelectionInFight, SpellSelectionInFight}, state);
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

Subscription StateMachine::NoteWindow(std::function<void()> close) {
  NoteWindow();
  // It may open while its screen is still being filled, by the same tap that leads there.
  return EventList::ChangeState.Subscribe([close = std::move(close), opener = Cause::Share()](GameState) {
    if (Cause::Current() != *opener) close();
  });
}

bool StateMachine::HasScreenChanged() {
  int cause = Cause::Current();
  return instance && cause < instance->openedAt && cause != instance->openedBy;
}

void StateMachine::SetState(GameState state) {
  if (instance) instance->Enter(state);
}

void StateMachine::OpenOver(GameState window) {
  if (instance) instance->Enter(window, window);
}

void StateMachine::CloseTo(GameState below) {
  if (instance) instance->Enter(below, State());
}

bool StateMachine::Show(GameState state, bool isSame) {
  if (!isSame && HasMovedOn()) return false;
  OpenOver(state);
  return true;
}

bool StateMachine::MayEnter(GameState state) { return state == State() || MustBeSeen(state) || !HasMovedOn(); }

void StateMachine::BeginAnew() {
  if (!instance) return;
  Cause::Renew();
  instance->openedBy = instance->openedAt = Cause::Count();
}

bool StateMachine::MayBeCalledAway() {
  using enum GameState;
  if (!instance || Lessons::IsRunning()) return false;
  if (IsAnyOf({FightPvP, CardSelectionInFight, SpellSelectionInFight, CardInfoFromFight, FightLog}, State()))
    return hooks.isFightOnlyWatched();
  // These stay when the player looks at a card or a profile from there.
  constexpr const char* kHolding[] = {"UIReward_v03",  "UIRewardResourcesSimple", "UIChampionshipMainReward",
                                      "UITowerReward", "UIFightChampionship",     "UIFightClanWar"};
  return std::ranges::none_of(kHolding, [](const char* panel) { return PanelPool()->IsShown(panel); });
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

/// `dropped` is left out of the way back.
void StateMachine::Enter(GameState state, std::optional<GameState> dropped) {
  if (state == mState) return NoteWindow();  // who is there already wants to stay
  if (MustBeSeen(state)) {
    Cause::Count();  // newer also than what the game has just asked by itself
    Cause::Renew();
  }
  if (HasMovedOn()) return;
  openedBy = Cause::Current();
  openedAt = Cause::Count();
  if (dropped) StateHistory::RemoveState(*dropped);
  StateHistory::UpdateState(state);
  mStateNext = state;
  SetNotDeactivatedPanels();
  if (hooks.configure && !hooks.configure(state)) return;
  mState = state;
  EventList::ChangeState.Raise(state);
  hooks.showLastPremium();
  hooks.showGameNotifications();
}
