#pragma once

#include "GameWorld.h"
#include "app/popups/UINewLevel.h"
#include "fight/screen/table/UIFight.h"
#include "practice/Game.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/controls/BlockScreen.h"

/// A game with the ways that the tests of adventures keep going.
struct Adventurer : GameWorld {
  using GameWorld::GameWorld;

  Adventurer& Tap(Path path) {
    GameWorld::Tap(path);
    return *this;
  }
  Adventurer& Settle(double longest = 10) {
    GameWorld::Settle(longest);
    return *this;
  }
  /// Taps, and waits for the screen that this leads to.
  Adventurer& Go(Path path, GameState state) {
    Tap(path);
    RunUntilState(state, 30, path.where);
    Settle(2);
    return *this;
  }
  Adventurer& OpenMap() { return Go("UIMainMenu/exploration", GameState::Exploration); }
  Adventurer& OpenQuests() { return Go("UIMainMenu/quest_btn", GameState::QuestDaily); }

  /// Plays the rest of a boss fight on auto, and taps whatever waits for the player on the way back.
  void FightOnToTheMap() {
    for (int turn = 0; turn < 400 && StateMachine::State() != GameState::Exploration; ++turn) {
      Run(1);
      if (IsShown("UISpellSelection/choose")) Tap("UISpellSelection/choose");
      else if (UINewLevel::IsShown()) Back();
      else if (IsShown("chests_unlock_splash/take")) Run(1).Tap("chests_unlock_splash/take");
      else if (auto reward = ShownPanelOf<UIReward_v03>()) reward->OnChest();
      else if (IsShown("autofightButton/sprite_off") && !PanelOf<UIFight>()->waiting_starting)
        Tap("autofightButton/button");
    }
    EXPECT_EQ(StateMachine::State(), GameState::Exploration);
    Settle(3).Run(1);
  }

  /// Waits for a reward, and taps through it to the screen behind it.
  RewardData WatchReward(GameState next) {
    RunUntil([] { return UIReward_v03::panel_data && !UIReward_v03::panel_data->ToString().empty(); });
    RewardData shown = UIReward_v03::panel_data ? *UIReward_v03::panel_data : RewardData();
    for (int taps = 0; taps < 200 && !HappensWithin(0.4, [next] { return StateMachine::State() == next; }); ++taps)
      if (IsShown("footer_gacha_ok")) Run(1).Tap("footer_gacha_ok");
      else if (auto screen = ShownPanelOf<UIReward_v03>()) screen->OnChest();
    EXPECT_EQ(StateMachine::State(), next);
    Settle(3).RunUntil([] { return !BlockScreenTimed::Is_blocked(); });
    UIReward_v03::panel_data = nullptr;
    return shown;
  }
};
