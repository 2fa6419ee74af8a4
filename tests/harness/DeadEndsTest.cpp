// Places from which the wandering player once found no way home.

#include <gmock/gmock.h>

#include "GameWorld.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/WaysToGet.h"
#include "net/ActionManager.h"
#include "ui/toolkit/controls/BlockScreen.h"

TEST(DeadEnds, ACardOverTheChampionshipCanBeClosed) {
  GameWorld world("championship-day");
  world.Tap("UIMainMenu/championship").RunUntilShown("UIChampionship");
  UIBigCardInfo::Show({1, 0, 1});
  world.Settle().Back();
  world.RunUntilState(GameState::ChampionshipEnter);
}

TEST(DeadEnds, AnItemWithoutABossOrAskedForTwiceFreesTheScreen) {
  GameWorld world("veteran");
  world.server.Next("/api/pvp/bossItemMax", R"({"pvp": {}})");
  WaysToGet::Item(1);
  EXPECT_TRUE(BlockScreen::Is_blocked());
  while (BlockScreen::Is_blocked() && ActionManager::RequestsInList() > 0) world.Frames(1);
  ASSERT_FALSE(BlockScreen::Is_blocked());

  // The answered question is still in the queue.
  ASSERT_GT(ActionManager::RequestsInList(), 0);
  WaysToGet::Item(1);
  world.RunUntilIdle();
  EXPECT_FALSE(BlockScreen::Is_blocked());
}
