#include <gmock/gmock.h>

#include <set>

#include "Phone.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "practice/company/Company.h"
#include "screens/menu/login/UILogin.h"
#include "shell/LoadingProgress.h"

TEST(Login, ANewPlayerWaitsForTheNetworkAndIsThenInTheGameWithoutAQuestion) {
  Phone phone;
  for (int i = 0; i < 12; ++i) phone.server.NextIsLost("/api/auth/trackInstall");
  phone.StartGame();
  phone.Run(5);
  EXPECT_EQ(phone.Hint(), "Добро пожаловать в Dornvale");
  EXPECT_TRUE(phone.IsShown("UILogin/progress_bar"));
  EXPECT_EQ(phone.Asked("/api/main"), 0);

  ASSERT_TRUE(phone.IsInTheGameWithin(120));
  EXPECT_EQ(phone.Asked("/api/auth/login"), 0);
  EXPECT_EQ(phone.game.Players().size(), CompanyOf(phone.game).size() + 1);
  EXPECT_EQ(SettingsStore::GetString("token"), Player::token);
  EXPECT_FALSE(phone.IsDialogOpen());
}

TEST(Login, AKnownPlayerIsAskedNothingAndKeepsTheSession) {
  Phone phone;
  std::string token = phone.game.NewPlayer().token;
  SettingsStore::SetString("token", token);
  for (int i = 0; i < 3; ++i) phone.server.NextIsLost("/api/main");
  phone.StartGame();
  phone.Run(0.2);
  EXPECT_THAT(phone.Hint(), testing::Not(testing::AnyOf("", "Добро пожаловать в Dornvale")));
  ASSERT_TRUE(phone.IsInTheGameWithin(60));
  EXPECT_EQ(Player::token, token);
  EXPECT_EQ(phone.Asked("/api/auth/login") + phone.Asked("/api/auth/trackInstall"), 0);
}

TEST(Login, ALostSessionBeginsAnewOnce) {
  Phone phone;
  SettingsStore::SetString("token", "forgotten");
  phone.server.delay = 0.3;  // several questions are on their way when the first one is refused
  phone.StartGame();
  ASSERT_TRUE(phone.IsInTheGameWithin(60));
  EXPECT_EQ(phone.Asked("/api/auth/trackInstall"), 1);
  EXPECT_EQ(phone.game.Players().size(), CompanyOf(phone.game).size() + 1);
  EXPECT_EQ(SettingsStore::GetString("token"), phone.game.Hero().token);
}

TEST(Login, ASavedCharacterIsOfferedAndLoaded) {
  Phone phone;
  std::string saved = phone.SavedCharacter().token;
  phone.server.NextIsLost("/api/auth/login");
  phone.server.Next("/api/auth/login", R"({"error": 500})");
  phone.StartGame();
  phone.WaitForQuestion();
  EXPECT_EQ(phone.Text("UICommonDialog/text"), "Найден сохраненный персонаж Кирион (7 уровень)");
  long logins = phone.Asked("/api/auth/login");
  phone.Run(15);
  EXPECT_EQ(phone.Asked("/api/auth/login"), logins);  // the player has all the time

  EXPECT_NE(SettingsStore::GetString("token"), saved);
  phone.Tap("UICommonDialog/button_1");
  ASSERT_TRUE(phone.IsInTheGameWithin(20));
  EXPECT_EQ(SettingsStore::GetString("token"), saved);
  EXPECT_EQ(Player::token, saved);
}

TEST(Login, ASavedCharacterCanBeDeclined) {
  Phone phone;
  std::string saved = phone.SavedCharacter().token;
  phone.StartGame();
  phone.WaitForQuestion();
  std::string own = SettingsStore::GetString("token");
  phone.Tap("UICommonDialog/button_2");
  ASSERT_TRUE(phone.IsInTheGameWithin(20));
  EXPECT_TRUE(UILogin::deniedOldCharacter);
  EXPECT_EQ(SettingsStore::GetInt("use_google_play_games", 1), 0);
  EXPECT_EQ(Player::token, own);
  EXPECT_EQ(SettingsStore::GetString("token"), own);
  EXPECT_NE(own, saved);
}

TEST(Login, TheBarCreepsOnAndNeverGoesBack) {
  Phone phone;
  StateMachine::SetState(GameState::Login);
  UILogin& login = *PanelOf<UILogin>();
  login.loading_bar->object().SetActive(true);
  login.loading_bar->ProcessLoadIndicator();
  LoadingProgress::SetLoadProgress(0.5f, 0.6f);
  phone.Run(1);
  float reached = login.loading_bar->Fill();
  EXPECT_GE(reached, 0.5f);
  phone.Run(2);
  EXPECT_GT(login.loading_bar->Fill(), reached);  // while nothing is reported
  phone.Run(20);
  EXPECT_FLOAT_EQ(login.loading_bar->Fill(), 0.6f);

  LoadingProgress::SetLoadProgress(0.2f, 0.1f);
  LoadingProgress::SetForcedRealValue();
  phone.Run(1);
  EXPECT_FLOAT_EQ(login.loading_bar->Fill(), 0.6f);
  login.loading_bar->Set_fill_sv(0.999f);
  EXPECT_EQ(phone.Text("UILogin/progress_label"), "99%");
}

TEST(Login, EveryHintComesOnceBeforeAnyComesAgain) {
  Phone phone;
  Player::token = "known";
  StateMachine::SetState(GameState::Login);
  std::set<std::string> seen;
  for (int i = 0; i < UILoginHelpText::kHints; ++i) {
    seen.insert(phone.Hint());
    phone.Tap("help_text");
  }
  EXPECT_EQ(seen.size(), UILoginHelpText::kHints);
  std::string now = phone.Hint();
  phone.Run(21);
  EXPECT_NE(phone.Hint(), now);
}
