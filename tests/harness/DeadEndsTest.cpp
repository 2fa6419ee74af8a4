// Places from which the wandering player once found no way home.

#include <gmock/gmock.h>

#include "GameWorld.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/WaysToGet.h"
#include "ui/toolkit/controls/BlockScreen.h"

TEST(DeadEnds, ACardOverTheChampionshipCanBeClosed) {
  GameWorld world("championship-day");
  world.Tap("UIMainMenu/championship").RunUntilShown("UIChampionship");
  UIBigCardInfo::Show({1, 0, 1});
  world.Settle().Back();
  world.RunUntilState(GameState::ChampionshipEnter);
}

TEST(DeadEnds, AnItemWithoutABossFreesTheScreen) {
  GameWorld world("veteran");
  world.server.Next("/api/pvp/bossItemMax", R"({"pvp": {}})");
  WaysToGet::Item(1);
  EXPECT_TRUE(BlockScreen::Is_blocked());
  world.RunUntilIdle();
  EXPECT_FALSE(BlockScreen::Is_blocked());
}
