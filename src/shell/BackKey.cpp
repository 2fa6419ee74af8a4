/*
 * Turns a press of the back key into the newest close action that still applies. Close buttons put
 * their action into one shared list when enabled and take it out when disabled or destroyed. Each
 * frame the controller looks for a press and runs the last entry whose button is not on its way
 * out; if there is none, the current state decides.
 */
#include "shell/BackKey.h"

#include <algorithm>

#include "base/Cause.h"
#include "data/Lessons.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Touch.h"
#include "shell/MainMenu.h"
#include "shell/StateMachine.h"

HardButtonsController::Hooks HardButtonsController::hooks;

LAYOUT_COMPONENT(HardButtonsController)
LAYOUT_COMPONENT(HardButtonsCloseButton)

namespace {
std::vector<HardButtonsController::BackAction*> BackActionsPool;  // the newest last
}

void HardButtonsController::RegisterBackAction(BackAction& action) { BackActionsPool.push_back(&action); }

void HardButtonsController::RemoveCurrentButtonFromPool(BackAction& action) {
  // An action that is not in the pool is passed over, since the destructor calls this even after
  // OnDisabled has removed it.
  auto found = std::ranges::find(BackActionsPool, &action);
  if (found != BackActionsPool.end()) BackActionsPool.erase(found);
}

bool HardButtonsController::HasWindowToClose() { return !BackActionsPool.empty(); }

void HardButtonsController::OnFrame() {
  if (!Touch::BackKey()) return;
  Cause::Following deed(Touch::KeyDeed());
  BackButtonEvent();
}

void HardButtonsController::BackButtonEvent() {
  if (hooks.isBlocked() || Lessons::IsRunning() || !Lessons::IsComplete(Lesson::MainMenu)) return;
  // What is on its way out has been closed: another press is meant for what lies below it.
  auto newest = std::find_if(BackActionsPool.rbegin(), BackActionsPool.rend(), [](const BackAction* action) {
    return !action->button || !hooks.isLeaving(action->button->object());
  });
  if (newest == BackActionsPool.rend()) return BackWithoutCloseButton();
  const Actions* toDo = (*newest)->ToDo();
  // An action with nothing to run leaves the pool, so that the next press reaches the one below.
  // The base of a reverse iterator lies one element further on, hence the step before erasing.
  if (toDo->IsEmpty()) BackActionsPool.erase(std::next(newest).base());
  else toDo->Run();
}

void HardButtonsController::BackWithoutCloseButton() {
  if (SeesMainMenu()) return hooks.showExitDialog();
  switch (StateMachine::State()) {
    case GameState::FightPvPWait_v02:
    case GameState::FightTournament:
    case GameState::Exploration:
    case GameState::ClanWar:
    case GameState::ChampionshipEnter: return StateMachine::SetState(GameState::MainMenu);
    default: return;
  }
}

// The pool keeps a bare pointer to my_action, which must not outlive this component.
HardButtonsCloseButton::~HardButtonsCloseButton() { HardButtonsController::RemoveCurrentButtonFromPool(my_action); }

void HardButtonsCloseButton::OnEnabled() {
  my_action.button = object().Get<Button>();
  if (my_action.button) my_action.button->isWayOut = true;
  HardButtonsController::RegisterBackAction(my_action);
}

void HardButtonsCloseButton::OnDisabled() { HardButtonsController::RemoveCurrentButtonFromPool(my_action); }
