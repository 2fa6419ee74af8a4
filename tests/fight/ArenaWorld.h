#pragma once

#include "World.h"
#include "app/wiring.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/Http.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/table/UIFight.h"
#include "fight/screen/wiring.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/StartUp.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "practice/fight/Fights.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/layout/ScreenTool.h"

/// A player in the arena of a practice server whose clock is the game's.
class ArenaWorld : public World {
public:
  ArenaWorld() {
    server.Practice({.seed = 1, .clock = [] { return 1'700'000'000 + Clock::Real(); }});
    LogIn();
    Start();
    GoToArena();
  }
  /// With another server. A player who was in a fight finds it again.
  ArenaWorld(decltype(HttpStandIn::answer) answer, const std::string& token) {
    HttpStandIn::answer = std::move(answer);
    Player::token = token;
    Start();
    RunUntil([] { return StateMachine::State() == GameState::FightPvP; }, 10);
    if (StateMachine::State() != GameState::FightPvP) GoToArena();
  }

  void GoToArena() {
    Queue(RequestTypes::FightEnter);
    RunUntil([] { return StateMachine::State() == GameState::FightPvPWait_v02; });
    Run(0.5);
  }

  template <class Condition>
  bool RunUntil(Condition condition, double seconds = 60) {
    for (double end = Clock::Real() + seconds; !condition();) {
      if (Clock::Real() >= end) return false;
      Frames(1);
    }
    return true;
  }

  /// Through the gate and onto the table.
  void FindOpponent() {
    Tap("UIFightWait_v02/locker");
    RunUntil([] { return StateMachine::State() == GameState::FightPvP; });
    Run(3);
  }

  practice::Player& Me() { return *server.Practice().World().PlayerByToken(Player::token); }
  practice::Referee& ServersFight() { return *practice::FightOf(Me()); }
  practice::Referee::Side& Side() { return ServersFight().SideOf(Me()); }
  const GameManager& ServersSide() { return ServersFight().Engine(Side()); }
  int Step() { return ServersSide().getGameRound()->getCountStep(); }
  /// The whole fight with all its moves, as the server tells it.
  JSONObject ServersAnswer() {
    Side().told = 0;
    return ServersFight().Answer(Side());
  }
  UIFight& Table() { return *PanelOf<UIFight>(); }

private:
  void Start() {
    ScreenTool::Recalculate(false);
    WireApp();
    WireFight();
    Queue("cards", &CardDataRequest::Send);
    RunUntil([] { return CardDataCollection::IsLoaded(); });
    BaseDataRequest::dataLoaded = true;
    Queue("main", &MainMenuRequest::Send);
    RunUntil([] { return ActionManager::RequestsInList() == 0; });
  }
};
