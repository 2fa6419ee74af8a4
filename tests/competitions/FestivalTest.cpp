/*
 * Takes a player through a card festival, from the choice of a side to the results and on to the
 * next festival, and checks how the sides' shares are rounded. Victories are announced straight to
 * the practice server, and the screen is reopened after each wait to show the new state.
 */
#include "competitions/card_festival/CardFestScreens.h"
#include "practice/Deed.h"
#include "practice/Game.h"
#include "practice/fight/Terms.h"
#include "tests/GameWorld.h"

namespace {

TEST(Festival, ASideIsChosenOnceGainsByVictoriesAndHasItsResults) {
  GameWorld world("festival");
  auto win = [&](practice::Terms::Type type) {
    // No fight is played: the deed alone earns the points, once the changes are kept.
    Announce(world.Me(), {practice::Deed::WonFight, type});
    world.Practice().KeepChanges();
  };
  auto reopenAfter = [&](int seconds, GameState state) {
    world.Back();
    world.Settle().Sleep(seconds).Settle().Tap("UIMainMenu/cardFest");
    world.RunUntilState(state);
    world.Settle();
  };
  world.Tap("UIMainMenu/cardFest").Run(1).Tap("UICardFestChooseSide/sides2/buttonSelect").Run(1);
  EXPECT_EQ(world.Text("UICardFestChooseSide/sides2/sideSubTitle"), "Выбор сделан");
  EXPECT_FALSE(world.IsShown("UICardFestChooseSide/sides1/buttonSelect"));
  // Asking for side 1 must still answer 2, since the choice is final.
  EXPECT_EQ(world.Other("hero").Ask("/api/main/setFestSide", {{"side", "1"}}).GetObject("fest").GetInt("side"), 2);
  win(practice::Terms::Arena);  // too early

  reopenAfter(120, GameState::CardFest);
  EXPECT_EQ(world.Text("UICardFest/cups"), "0");
  win(practice::Terms::Arena);
  win(practice::Terms::Championship);
  reopenAfter(0, GameState::CardFest);
  EXPECT_EQ(world.Text("UICardFest/cups"), "30");
  EXPECT_EQ(world.Text("UICardFest/rankProgressPoints"), "10/40");

  reopenAfter(3600, GameState::CardFestResult);
  EXPECT_EQ(world.Text("header_fest_title"), "Ваш титул: Болельщик");

  world.Practice().Shift(2 * 3600);
  const JSONObject next = world.Other("hero").Ask("/api/main/setFestSide", {{"side", "1"}}).GetObject("fest");
  EXPECT_EQ(std::pair(next.GetInt("side"), next.GetInt("festPoint")), std::pair(1, 0)) << "the next festival";
}

TEST(Festival, UnequalSidesNeverGetEqualShares) {
  EXPECT_EQ(UICardFestResults::Shares(3, 1), std::pair(75, 25));
  // 101 of 201 is 50.2 percent, which plain rounding would show as 50 to 50.
  EXPECT_EQ(UICardFestResults::Shares(101, 100), std::pair(51, 49));
  EXPECT_EQ(UICardFestResults::Shares(100, 101), std::pair(49, 51));
  EXPECT_EQ(UICardFestResults::Shares(0, 0), std::pair(0, 0));
}

}  // namespace
