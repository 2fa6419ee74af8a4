#include "fight/screen/wiring.h"

#include "data/Conf.h"
#include "fight/lobby/FightEnter.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/FightEmotions.h"
#include "fight/screen/UIFight.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/requests/TurnRequests.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "shell/StateMachine.h"

namespace {

using Types = ActionManager::RequestTypes;
using Entry = ActionManager::RequestClass;

template <class Request>
void Sends(Types kind, void (Request::*send)()) {
  ActionManager::SendsWith(kind, [send](const Entry&) { (ActionManager::GetRequest<Request>().get()->*send)(); });
}

void WireQueue() {
  Sends(Types::FightEnter, &FightEnter::Send);
  Sends(Types::FightWait, &FightPvPRequest::SendPVP);
  Sends(Types::FightWaitJoin, &FightPvPRequest::SendPVPJoin);
  Sends(Types::FightPvP_Leave, &FightPvPRequest_Leave::Send);
  for (Types kind : {Types::FightWaitBot, Types::FightWaitBotJoin})
    ActionManager::SendsWith(kind, [](const Entry& entry) {
      ActionManager::GetRequest<FightPvPRequest>()->SendBotJoin(entry.V_int_params[0]);
    });
  ActionManager::SendsWith(Types::FightPvP_EnemyMove, [](const Entry& entry) {
    ActionManager::GetRequest<FightPvPRequest_EnemyTurn>()->Send(entry.V_int_params[0], entry.V_int_params[1]);
  });
  ActionManager::SendsWith(Types::FightPvP_MyMove, [](const Entry& entry) {
    const auto& numbers = entry.V_int_params;
    ActionManager::GetRequest<FightPvPRequest_MyTurn>()->Send(numbers[0], numbers[1], entry.V_str_params[0],
                                                              numbers[2]);
  });
  ActionManager::SendsWith(Types::FightPvP_Timeout, [](const Entry& entry) {
    ActionManager::GetRequest<FightPvPRequest_Timeout>()->Send(entry.V_int_params[0], entry.V_int_params[1]);
  });
  ActionManager::SendsWith(Types::Admin_KillAll, [](const Entry& entry) {
    ActionManager::GetRequest<FightPvPRequest_MyTurn>()->SendKillAll(entry.V_bool_param_1);
  });
}

}  // namespace

void WireFight() {
  PanelPool::Announce<UIFight>();
  PanelPool::Announce<UIFightLog>();
  PanelPool::Announce<UIFightWait_v02>();
  WireQueue();

  Conf::sources.fightIsChampionship = [] { return FightFacts::fight_status.isChampionship(); };
  Conf::sources.fightIsClanWar = [] { return FightFacts::fight_status.isClanWar(); };
  NetHooks::answers.returnToFight = UIFight::CheckInFight;
  NetHooks::answers.joinArenaQueue = [] { ActionManager::GetRequest<FightEnter>()->Send(); };
  NetHooks::refusals.stopArenaSearch = [] {
    if (auto lobby = PanelOf<UIFightWait_v02>()) lobby->StopFightLocal();
  };
  NetHooks::refusals.emoteLimit = [] {
    if (auto fight = PanelOf<UIFight>()) fight->fight_emotions->SpeachLimit();
  };
}
