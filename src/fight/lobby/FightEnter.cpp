#include "fight/lobby/FightEnter.h"

#include "data/Player.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/requests/FightAnswer.h"
#include "net/Exchange.h"
#include "shell/StateMachine.h"

void FightEnter::Send() { ProcessRequest({}); }

void FightEnter::SendAfterFight(bool victory) { ProcessRequest(victory); }

Routine FightEnter::ProcessRequest(std::optional<bool> victory) {
  Answer answer = co_await Exchange(Get(FightPath("/enter"), {{"type", "0"}}), kReadResend);
  if (!answer) co_return;
  LeagueData::League before = Player::league;
  if (answer.ContainsKey("league")) LeagueData::SetPlayerLeagueFromJSON(answer.GetObject("league"));
  if (auto lobby = PanelOf<UIFightWait_v02>()) {
    if (victory) lobby->SetLeagueChanging(*victory, before, Player::league);
    lobby->Set(UIFightWait_v02::PanelData(answer));
  }
  StateMachine::SetState(GameState::FightPvPWait_v02);
}
