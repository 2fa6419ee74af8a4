#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/popups/UIRateGame.h"
#include "data/Player.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

using testing::ElementsAre;
using testing::HasSubstr;

TEST(RateGame, ComesBackAtBetterLeaguesUntilItIsAnswered) {
  GameWorld game("beginner");
  Player::id = 2620302;
  UIRateGame::Set();
  EXPECT_FALSE(PanelOf<UIRateGame>()->IsOpen());  // a player of old
  Player::id = 2620303;

  for (auto [from, to] : {std::pair{20, 16}, {17, 16}, {16, 11}, {15, 15}, {11, 100}}) {
    UIRateGame::SaveValue(from);
    UIRateGame::Set();
    EXPECT_TRUE(PanelOf<UIRateGame>()->IsOpen());
    UIRateGame::instance()->OnLater();
    EXPECT_EQ(SaveManager::GetSaveInt(SaveManager::Keys::ShowRateGame, 0), to) << from;
  }
}

TEST(RateGame, FewStarsAskForAReview) {
  GameWorld game("beginner");
  std::vector<std::string> sent;
  UIRateGameReview::sendByMail.Replace([&](int, const std::string& text) { sent.push_back(text); });
  UIRateGame::instance()->Open();
  UIRateGame::instance()->OnRate2();
  game.Run(0.5).Type("UIRateGameReview/inputField", "Долго");
  EXPECT_THAT(game.Text("UIRateGameReview/symbolsLabel"), HasSubstr("295"));
  game.Tap("UIRateGameReview/send");
  EXPECT_THAT(sent, ElementsAre(testing::AllOf(testing::StartsWith("** "), testing::EndsWith(" - Долго"))));
  EXPECT_EQ(UIRateGame::currentLeagueWhenShow, UIRateGame::kNever);
}
