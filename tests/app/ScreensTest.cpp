#include <gmock/gmock.h>

#include "GameWorld.h"
#include "engine/layout/Layout.h"
#include "harness/Wanderer.h"
#include "shell/StateMachine.h"

using testing::IsEmpty;

TEST(Screens, AllHaveTheirLayoutsTextsAndWorkingButtons) {
  GameWorld world;
  for (const std::string& name : PanelPool::AnnouncedNames()) EXPECT_TRUE(StateMachine::PanelPool()->GetByName(name));
  for (int number = 0; number < kGameStateCount; ++number) {
    auto state = static_cast<GameState>(number);
    if (state == GameState::Login) continue;
    StateMachine::SetState(state);
    world.Frames(10);
    EXPECT_THAT(UnboundButtons(), IsEmpty()) << NameOf(state);
  }
  EXPECT_THAT(Layout::Unplaced(), IsEmpty());
}
