#include <gmock/gmock.h>

#include "World.h"
#include "app/startup/MainScene.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/system/Files.h"
#include "game/wiring.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

using testing::IsEmpty;

namespace {

void Frames(int frames) {
  for (; frames > 0; --frames) {
    Clock::Advance(1.0 / 60);
    Scene::Step();
    Scene::Clean();
  }
}

}  // namespace

TEST(Screens, AllHaveTheirLayoutsPicturesAndTexts) {
  Files::UseScratchFolders();
  Clock::SetManual();
  TestServer server;
  server.Practice();
  WireGame();
  MainScene::Build({.server = "http://game.test"});
  for (int second = 0; second < 20 && StateMachine::State() != GameState::MainMenu; ++second) Frames(60);
  ASSERT_EQ(StateMachine::State(), GameState::MainMenu);

  for (const std::string& name : PanelPool::AnnouncedNames()) EXPECT_TRUE(StateMachine::PanelPool()->GetByName(name));
  for (int number = 0; number < kGameStateCount; ++number) {
    auto state = static_cast<GameState>(number);
    if (state == GameState::Login) continue;
    StateMachine::SetState(state);
    Frames(10);
  }
  StateMachine::SetState(GameState::MainMenu);
  Frames(30);
  EXPECT_THAT(Layout::Mistakes(), IsEmpty());
  EXPECT_THAT(Layout::Unplaced(), IsEmpty());
  EXPECT_THAT(Loc::Missing(), IsEmpty());
  Scene::Reset();
}
