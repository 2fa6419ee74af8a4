/*
 * Checks when the question for a rating opens, when it comes back after being put off, and that a
 * review reaches the server.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/popups/UIRateGame.h"
#include "data/Player.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

using testing::HasSubstr;

TEST(RateGame, ComesBackAtBetterLeaguesUntilItIsAnswered) {
  GameWorld game("beginner");
  Player::id = 2620302;
  UIRateGame::Set();
  EXPECT_FALSE(PanelOf<UIRateGame>()->IsOpen());  // a player of old
  Player::id = 2620303;

  // Each pair is the stored value and the one that Later leaves behind: 20 and 17 become 16, 16
  // becomes 11, 11 becomes 100, and 15 stays.
  for (auto [from, to] : {std::pair{20, 16}, {17, 16}, {16, 11}, {15, 15}, {11, 100}}) {
    UIRateGame::SaveValue(from);
    UIRateGame::Set();
    EXPECT_TRUE(PanelOf<UIRateGame>()->IsOpen());
    UIRateGame::instance()->OnLater();
    EXPECT_EQ(SaveManager::GetSaveInt(SaveManager::Keys::ShowRateGame, 0), to) << from;
  }
}

TEST(RateGame, FewStarsAskForAReviewWhichArrives) {
  GameWorld game("beginner");
  UIRateGame::instance()->Open();
  UIRateGame::instance()->OnRate2();
  game.Run(0.5).Type("UIRateGameReview/inputField", "Долго");
  // The word has five letters but ten bytes in UTF-8, and 295 is 300 less five, so letters are
  // counted.
  EXPECT_THAT(game.Text("UIRateGameReview/symbolsLabel"), HasSubstr("295"));
  game.Tap("UIRateGameReview/send").Run(1);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Оценка и отзыв успешно отправлены");
  EXPECT_THAT(game.server.LastAsked("/api/post/sendMessage").Text("msg"), testing::MatchesRegex("\\*\\* .* - Долго"));
  EXPECT_EQ(UIRateGame::currentLeagueWhenShow, UIRateGame::kNever);
}
