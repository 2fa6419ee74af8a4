#include <gmock/gmock.h>

#include <algorithm>

#include "World.h"
#include "app/startup/MainScene.h"
#include "app/wiring.h"
#include "data/Conf.h"
#include "data/wiring.h"
#include "engine/scene/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/SettingsStore.h"
#include "net/Hooks.h"
#include "net/wiring.h"
#include "platform/StandIn.h"
#include "platform/wiring.h"
#include "screens/menu/login/wiring.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/wiring.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

/// The game as `main` starts it, with a practice server behind the answers.
struct Game {
  TestServer server;
  Game() {
    Files::UseScratchFolders();
    Clock::SetManual();
    server.Practice();
    WireData();
    WirePlatform();
    WireNet();
    WireToolkit();
    WireApp();
    WireLogin();
  }
  ~Game() { Scene::Reset(); }
  void Run(double seconds) {
    for (double passed = 0; passed < seconds; passed += 1.0 / 60) {
      Clock::Advance(1.0 / 60);
      Scene::Step();
      Scene::Clean();
    }
  }
  int Asked(const std::string& path) { return static_cast<int>(std::ranges::count(server.asked, path)); }
};

}  // namespace

TEST(Start, LeadsANewPlayerFromTheFirstFrameToTheMainMenu) {
  Game game;
  MainScene::Build({.server = "http://game.test"});
  EXPECT_EQ(StateMachine::State(), GameState::Login);
  EXPECT_EQ(Conf::server_api, "http://game.test");
  game.Run(10);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_EQ(game.Asked("/api/auth/trackInstall"), 1);
  EXPECT_FALSE(SettingsStore::GetString("token").empty());

  SettingsStore::SetInt("later", 1);
  Scene::ReportPause(true);
  game.Run(0.1);
  SettingsStore::Reload();
  EXPECT_TRUE(SettingsStore::Has("later")) << "the phone may end the game while it is away";
}

TEST(Start, KeepsTheSessionOfTheLastTime) {
  Game game;
  SettingsStore::SetString("token", "kept");
  MainScene::Build({.server = "http://game.test"});
  game.Run(0.1);
  EXPECT_EQ(game.Asked("/api/auth/trackInstall"), 0);
}

TEST(Start, TellsAPlayerWhoseDeviceIsTooWeak) {
  Game game;
  int entered = 0;
  NetHooks::login.submit.Replace([&] { ++entered; });
  Conf::sources.memoryMegabytes.Replace([] { return 500; });
  MainScene::Build({.server = "https://play1.dornvale.example"});
  game.Run(1);
  EXPECT_EQ(entered, 0);
  EXPECT_TRUE(StateMachine::PanelPool()->IsShown("UILogin"));
  EXPECT_THAT(StandIn::Asked(), Contains(HasSubstr("768")));
}
