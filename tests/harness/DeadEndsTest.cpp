// Places from which the wandering player once found no way home.

#include <gmock/gmock.h>

#include "GameWorld.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/WaysToGet.h"
#include "net/ActionManager.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/dialogs/ScreenChanger.h"

TEST(DeadEnds, ACardOverTheChampionshipCanBeClosed) {
  GameWorld world("championship-day");
  world.Tap("UIMainMenu/championship").RunUntilShown("UIChampionship");
  // Opens the card from outside the championship's own buttons; going back must lead to the
  // championship.
  UIBigCardInfo::Show({1, 0, 1});
  world.Settle().Back();
  world.RunUntilState(GameState::ChampionshipEnter);
}

TEST(DeadEnds, AnItemWithoutABossOrAskedForTwiceFreesTheScreen) {
  GameWorld world("veteran");
  // An answer without a boss gives the window nothing to show, yet the screen that was blocked for
  // the question must be freed.
  world.server.Next("/api/pvp/bossItemMax", R"({"pvp": {}})");
  WaysToGet::Item(1);
  EXPECT_TRUE(BlockScreen::Is_blocked());
  while (BlockScreen::Is_blocked() && ActionManager::RequestsInList() > 0) world.Frames(1);
  ASSERT_FALSE(BlockScreen::Is_blocked());

  // The answered question is still in the queue.
  ASSERT_GT(ActionManager::RequestsInList(), 0);
  // Asks for the same item while the first question is still listed, so the second may not wait
  // for an answer that has already been handled.
  WaysToGet::Item(1);
  world.RunUntilIdle();
  EXPECT_FALSE(BlockScreen::Is_blocked());
}

TEST(DeadEnds, AWindowWhoseClosingWasCutOffCanBeSeenAgain) {
  GameWorld world("veteran");
  UIBigCardInfo::Show({1, 0, 1});
  PanelOf<UIBigCardInfo>()->OnDetails();
  world.RunUntilShown("UICardInfoDetailed");
  Ref<Object> details = world.Find("UICardInfoDetailed");
  ScreenChanger::ScreenFadeInOut(details, nullptr);
  world.Frames(2);
  // Starts another change two frames into the first, which leaves the closing window fully
  // transparent.
  ScreenChanger::ScreenFadeInOut(nullptr, Scene::Root().AddChild("another"));
  world.Run(1);
  ASSERT_EQ(details->panel()->alpha, 0);

  world.GoTo(GameState::CardInfo).GoTo(GameState::CardInfoDetailed);
  // Opening the window again must undo what the interrupted fade left behind, in transparency and
  // in size.
  EXPECT_EQ(details->panel()->alpha, 1);
  EXPECT_EQ(details->scale.x, 1);
}
