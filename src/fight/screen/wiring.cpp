/*
 * Ties the fight screens to the rest of the game, which reaches them only through the queue's
 * senders and through hooks. WireFight announces the panels, gives the queue a sender for each
 * kind of fight request, and fills in the hooks that other parts call. Request objects and panels
 * are looked up when a call comes, not while wiring. Last, it starts the frame rate measurement
 * with a fight and applies its outcome at the end.
 */
#include "fight/screen/wiring.h"

#include "app/navigation/StateTable.h"
#include "app/services/FPS.h"
#include "data/Conf.h"
#include "fight/lobby/FightEnter.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/lobby/splash/FightPvPEnter_v02.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
#include "fight/screen/panels/FightEmotions.h"
#include "fight/screen/panels/UIFightResurrectCards.h"
#include "fight/screen/panels/UIFightSettings.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/spells/UISpellSelection.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"

namespace {

using Types = ActionManager::RequestTypes;
using Entry = ActionManager::RequestClass;

// For requests that need nothing from the entry. Result is left open so that senders with
// different return types fit; what they return is dropped.
template <class Request, class Result>
void Sends(Types kind, Result (Request::*send)()) {
  ActionManager::SendsWith(kind, [send](const Entry&) { (RequestOf<Request>().get()->*send)(); });
}

// The entries' numbers and texts are read by index without a check here.
// ActionManager::SendRequest compares their counts with its table first, so a sender that reads
// one more needs the table changed too.
void WireQueue() {
  Sends(Types::FightEnter, &FightEnter::Send);
  Sends(Types::FightWait, &FightPvPRequest::SendPVP);
  Sends(Types::FightWaitJoin, &FightPvPRequest::SendPVPJoin);
  Sends(Types::FightPvP_Leave, &FightPvPRequest_Leave::Send);
  for (Types kind : {Types::FightWaitBot, Types::FightWaitBotJoin})
    ActionManager::SendsWith(
        kind, [](const Entry& entry) { RequestOf<FightPvPRequest>()->SendBotJoin(entry.V_int_params[0]); });
  ActionManager::SendsWith(Types::FightPvP_EnemyMove, [](const Entry& entry) {
    RequestOf<FightPvPRequest_EnemyTurn>()->Send(entry.V_int_params[0], entry.V_int_params[1]);
  });
  ActionManager::SendsWith(Types::FightPvP_MyMove, [](const Entry& entry) {
    // The text goes between the second and the third number, in the order that Send takes them.
    const auto& numbers = entry.V_int_params;
    RequestOf<FightPvPRequest_MyTurn>()->Send(numbers[0], numbers[1], entry.V_str_params[0], numbers[2]);
  });
  ActionManager::SendsWith(Types::FightPvP_Timeout, [](const Entry& entry) {
    RequestOf<FightPvPRequest_Timeout>()->Send(entry.V_int_params[0], entry.V_int_params[1]);
  });
  ActionManager::SendsWith(Types::Admin_KillAll, [](const Entry& entry) {
    RequestOf<FightPvPRequest_MyTurn>()->SendKillAll(entry.V_bool_param_1);
  });
}

}  // namespace

void WireFight() {
  PanelPool::Announce<UIFight>();
  PanelPool::Announce<UIFightLog>();
  PanelPool::Announce<UIFightResurrectCards>();
  PanelPool::Announce<UIFightSettings>();
  PanelPool::Announce<UIFightSettingsAdmin>();
  PanelPool::Announce<UISpellSelection>();
  PanelPool::Announce<UICardSelectionCommon>();
  WireQueue();
  StateCalls::all.areCardsToSelect = [] { return PanelOf<UICardSelectionCommon>()->IsSet(); };
  StateCalls::all.areSpellsToSelect = [] { return PanelOf<UISpellSelection>()->IsSet(); };

  Conf::sources.fightBase = [] {
    // An empty text means that no fight is on. Both checks come before FightKind::Current(), which
    // is asked only when a fight type is set.
    if (!ShownPanelOf<UIFight>() || FightFacts::fight_status.fight_type < 0) return std::string();
    return FightKind::Current().traits.addressBase;
  };
  // Whatever isn't the normal view counts as watched, recordings included.
  StateMachine::hooks.isFightOnlyWatched = [] { return !FightFacts::fightView.isNormalView(); };
  NetHooks::windows.answerTimeOut = [](double seconds) {
    // The queue reports its time-out with every new entry, also far from any fight, so the table
    // may not be built yet; then the number is dropped.
    if (auto table = BuiltPanelOf<UIFight>()) table->test_interval_label->SetText(fmt::format("{:.2f}", seconds));
  };
  // CheckInFight decides by itself whether there is a fight to return to, so the caller needs no
  // check.
  NetHooks::answers.returnToFight = UIFight::CheckInFight;
  NetHooks::refusals.emoteLimit = [] { PanelOf<UIFight>()->fight_emotions->SpeachLimit(); };
  StateCalls::all.isTournamentFight = [] { return FightFacts::current_enemy_data.is_tournament; };

  // The first fight shows how much this device can move.
  FightFacts::OnTutorialFightStart.SubscribeForever(FPS::StartFPS);
  // Any first fight is measured: one that ends without a sample would switch the animations off.
  FightFacts::OnStartFight.SubscribeForever([](const FightFacts::EnemyData&) { FPS::StartFPS(); });
  // The measurement started with the fight is put to use here; a fast win by the admin panel takes
  // the same path.
  FightFacts::OnEndFight.SubscribeForever(FPS::SetAnimationSettingsInBattle);
  UIFightSettingsAdmin::OnWinFast.SubscribeForever(FPS::SetAnimationSettingsInBattle);
}
