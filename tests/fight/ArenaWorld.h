#pragma once

#include "GameWorld.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/Http.h"
#include "engine/system/Window.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "practice/fight/Fights.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

/// A beginner in the arena, and the server's side of their fight.
class ArenaWorld : public GameWorld {
public:
  explicit ArenaWorld(const std::string& situation = "beginner") : GameWorld(situation) { GoToArena(); }
  /// With another server. A player who was in a fight finds it again.
  ArenaWorld(decltype(HttpStandIn::answer) answer, const std::string& token) : GameWorld("new", {.start = false}) {
    HttpStandIn::answer = std::move(answer);
    UseDeviceOf(token).Start();
    if (!HappensWithin(10, [] { return StateMachine::State() == GameState::FightPvP; })) GoToArena();
  }

  void GoToArena() {
    Queue(RequestTypes::FightEnter);
    RunUntilState(GameState::FightPvPWait_v02);
    Run(0.5);
  }

  /// A new card joins the squad.
  void Bring(int cardId, int position = 1) {
    Me().cards.push_back({.cardId = cardId});
    Me().SquadById(Me().squad).cards[position - 1] = cardId;
  }
  /// Through the gate and onto the table.
  void FindOpponent() {
    Tap("UIFightWait_v02/locker");
    RunUntilState(GameState::FightPvP);
    Run(1.5);
    RunUntil([this] { return !Table().waiting_starting; });
  }
  /// The same, until the player can move.
  UIFight& BeginFight() {
    FindOpponent();
    return AwaitTurn();
  }
  UIFight& AwaitTurn() {
    RunUntil([this] { return CanMove(); });
    return Table();
  }
  bool CanMove() {
    const UIFight& table = Table();
    return table.MyTurn() && !table.waiting_starting && !table.IsRoundFinished() && !table.fight_animation->IsPlaying();
  }

  static bool IsResultShown() { return StateMachine::State() == GameState::RewardTemp; }
  /// Taps until the reward screen has led back.
  void TakeResult() {
    for (int taps = 0; taps < 100 && !HappensWithin(0.7, [] { return !IsResultShown(); }); ++taps)
      PressAt(Window::PixelSize() * 0.5f).Release();
    EXPECT_FALSE(IsResultShown());
  }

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
};
