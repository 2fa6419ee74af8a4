#include "competitions/common/CompetitionRequest.h"

#include "data/Player.h"
#include "shell/StateMachine.h"

void CompetitionRequest::CallIn() {
  if (calling.IsDone()) calling = Call();
}

Routine CompetitionRequest::Call() {
  constexpr float kLook = 5;  // who has just gone elsewhere sees something of it
  auto isElsewhere = [this] {
    return StateMachine::State() != hall && StateMachine::MayBeCalledAway() && !Player::IgnoreTempUserFight;
  };
  co_await Afresh(RealSeconds{0.5});  // the answer that calls may be the one that leads elsewhere
  if (!isElsewhere()) co_return;
  co_await Afresh(RealSeconds{kLook});
  if (isElsewhere()) Ask();
}
