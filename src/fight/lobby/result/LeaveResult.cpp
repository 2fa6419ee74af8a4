/*
 * Leads away from a fight's result: a won card back goes first to the reward screen, whatever the
 * kind of fight, and otherwise the matching lobby request is queued.
 */
#include "fight/lobby/result/LeaveResult.h"

#include "fight/lobby/FightEnter.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"

void LeaveResult(bool hasCardBack, bool isTournament) {
  if (hasCardBack) {
    Ref<UIReward_v03> screen = PanelOf<UIReward_v03>();
    UIReward_v03::ResetResources();
    // The screen is filled before its state is entered and before `StartReward` begins.
    screen->Set(UIReward_v03::panel_data);
    StateMachine::SetState(GameState::RewardTemp);
    screen->StartReward();
    PanelOf<UIFight>()->victory_screen->Hide();
  } else if (isTournament) {
    Queue("BACK_TO_TOURNAMENT", &FightTournamentRequest::Send);
  } else {
    Queue("BACK_TO_FIGHTWAIT", &FightEnter::Send);
  }
}
