#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/navigation/StateTable.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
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

TEST(Screens, EveryStateNamesOnlyPanelsThatExistAndHaveSomethingToShow) {
  GameWorld world;
  std::vector<std::string_view> withoutScreen;
  for (int number = 0; number < kGameStateCount; ++number) {
    auto state = static_cast<GameState>(number);
    bool showsPanel = false;
    const StateRow* row = RowOf(state);
    for (const StateStep& step : row ? row->steps : std::vector<StateStep>())
      for (const std::string& name : step.panels) {
        Ref<Component> panel = StateMachine::PanelPool()->GetByName(name);
        ASSERT_TRUE(panel) << NameOf(state) << " names " << name << ", which no room announces";
        if (step.kind != StateStep::Kind::Show && step.kind != StateStep::Kind::ShowOnTop) continue;
        EXPECT_FALSE(panel->object().GetAllBelow<Widget>().empty()) << name;
        showsPanel = true;
      }
    if (!showsPanel) withoutScreen.push_back(NameOf(state));
  }
  // These only hold their numbers: entering one leaves the screen as it is.
  EXPECT_THAT(withoutScreen, testing::ElementsAre("FightPvPWait", "RewardFight", "RewardQuest", "Error", "ClanHeader",
                                                  "ValentineRating", "TestGachaReward"));
}
