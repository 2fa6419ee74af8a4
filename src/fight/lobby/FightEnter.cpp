/*
 * Asks the server for the arena's data and, once it has arrived, fills the waiting panel and
 * switches to its state; without an answer everything stays as it is.
 */
#include "fight/lobby/FightEnter.h"

#include "data/Lessons.h"
#include "data/Player.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/requests/FightAnswer.h"
#include "net/Exchange.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"

Routine FightEnter::Send() {
  Answer answer = co_await Exchange(Get(FightPath("/enter"), {{"type", "0"}}), kReadResend);
  if (!answer) co_return;
  // Only a faulty answer leads a beginner here, who would have no way back.
  if (!Lessons::IsComplete(Lesson::MainMenu) && !Lessons::IsRunning() && !Player::inFight)
    co_return Queue(RequestTypes::Exploration);
  if (answer.ContainsKey("league")) LeagueData::SetPlayerLeagueFromJSON(answer.GetObject("league"));
  // The panel gets its data before the state changes to it.
  PanelOf<UIFightWait_v02>()->Set(UIFightWait_v02::PanelData(answer));
  StateMachine::SetState(GameState::FightPvPWait_v02);
}
