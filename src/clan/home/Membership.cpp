#include "clan/home/Membership.h"

#include "base/Format.h"
#include "clan/economy/UIClanCitadel.h"
#include "clan/home/NoClan.h"
#include "clan/home/UIClan.h"
#include "clan/home/UIClanSettings.h"
#include "clan/requests/ManagementRequests.h"
#include "clan/requests/MembershipRequests.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

bool IsClanScreen(GameState state) { return state >= GameState::Clan && state <= GameState::ClanTasksChestReward; }

/// No way back leads into the former clan. A fight or a reward is seen to its end first.
Routine LeaveClanScreens(Component& host, bool wasRemoved) {
  for (GameState passed : std::vector(StateHistory::All()))
    if (IsClanScreen(passed)) StateHistory::RemoveState(passed);
  co_await Afresh(Until(&StateMachine::MayBeCalledAway));
  if (Player::inClan()) co_return;
  if (IsClanScreen(StateMachine::State())) StateMachine::SetState(GameState::MainMenu);
  if (wasRemoved) UICommonDialog::Tell(Loc::Get("Вас исключили из клана"));
}

bool SeesOwnClan() { return StateMachine::State() == GameState::Clan && UIClan::IsMyClan(); }

/// Who founds or joins a clan sees it at once, and the search leads there while it is open. Anybody else is told as
/// soon as no fight, reward or other message is in the way.
Routine Welcome(Component& host) {
  co_await Afresh(Until([] {
    GameState state = StateMachine::State();
    bool isLedThere = state == GameState::ClanYouAreNotIn || state == GameState::ClanCreate;
    bool isBusy = !StateMachine::MayBeCalledAway() || UICommonDialog::instance()->IsShown();
    return SeesOwnClan() || (!isLedThere && !isBusy);
  }));
  if (Player::inClan() && !SeesOwnClan())
    UICommonDialog::Tell(Format(Loc::Get("Вы были приняты в клан 0"), Player::clanUser.clan_name));
}

void Refill() {
  if (auto valley = BuiltPanelOf<UIClan>()) valley->FollowMembership();
  if (auto settings = ShownPanelOf<UIClanSettings>()) settings->Set();
  if (Player::inClan() && ShownPanelOf<UIClanCitadel>()) Queue("CLAN_CITADEL_REQUEST", &ClanTowerRequest::Send);
}

}  // namespace

void FollowMembership(const ClanUser& before) {
  const ClanUser& now = Player::clanUser;
  Refill();
  if (now.inClan() && !before.inClan()) {
    if (auto search = BuiltPanelOf<UIClanYouAreNotIn>()) search->WasTakenIn();
    Welcome(*StateMachine::Instance());
  }
  if (before.inClan() && !now.inClan()) LeaveClanScreens(*StateMachine::Instance(), !ClanLeaveRequest::isLeaving);
}
