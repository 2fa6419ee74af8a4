/*
 * Starts the game from its first frame and checks what a new player, one with a stored session and
 * one with a weak device get to see.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/startup/MainScene.h"
#include "data/Conf.h"
#include "engine/system/SettingsStore.h"
#include "net/Hooks.h"
#include "platform/StandIn.h"
#include "shell/StateMachine.h"

using testing::Contains;
using testing::HasSubstr;

TEST(Start, LeadsANewPlayerFromTheFirstFrameToTheFirstFight) {
  GameWorld game("new", {.start = false});
  game.Launch();
  EXPECT_EQ(StateMachine::State(), GameState::Login);
  EXPECT_EQ(Conf::server_api, "http://game.test");
  game.Run(10);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvP);
  EXPECT_EQ(game.server.TimesAsked("/api/auth/trackInstall"), 1);
  EXPECT_FALSE(SettingsStore::GetString("token").empty());

  SettingsStore::SetInt("later", 1);
  Scene::ReportPause(true);
  game.Run(0.1);
  // Reading the settings again drops whatever was only in memory, so the value survives only if
  // the pause has written it.
  SettingsStore::Reload();
  EXPECT_TRUE(SettingsStore::Has("later")) << "the phone may end the game while it is away";
}

TEST(Start, KeepsTheSessionOfTheLastTime) {
  GameWorld game("new", {.start = false});
  // A stored token stands for an earlier session, so no install may be reported again.
  SettingsStore::SetString("token", "kept");
  game.Launch();
  game.Run(0.1);
  EXPECT_EQ(game.server.TimesAsked("/api/auth/trackInstall"), 0);
}

TEST(Start, TellsAPlayerWhoseDeviceIsTooWeak) {
  GameWorld game("new", {.start = false});
  int entered = 0;
  NetHooks::login.submit.Replace([&] { ++entered; });
  // 500 megabytes are too few: the login stays open, nothing is submitted, and the message names
  // 768.
  Conf::sources.memoryMegabytes.Replace([] { return 500; });
  MainScene::Build({.server = "https://play1.dornvale.example"});
  game.Run(1);
  EXPECT_EQ(entered, 0);
  EXPECT_TRUE(StateMachine::PanelPool()->IsShown("UILogin"));
  EXPECT_THAT(StandIn::Asked(), Contains(HasSubstr("768")));
}
