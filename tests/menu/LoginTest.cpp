/*
 * Starts the game against a server that loses, refuses or delays requests, and checks which
 * session the player ends up with. Most tests prepare a Phone first, with a stored token, a saved
 * character or a fault of the server, and call Launch() afterwards, because the login meets these
 * things as it runs. The token is compared in the settings, in Player and on the practice side,
 * since the running game and the next start have to agree on it. The last two tests look at the
 * login screen alone: its bar and its hints.
 */
#include <gmock/gmock.h>

#include <set>

#include "Phone.h"
#include "data/DataPool.h"
#include "data/Player.h"
#include "engine/system/Files.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "platform/Billing.h"
#include "practice/company/Company.h"
#include "practice/fight/Fights.h"
#include "screens/menu/login/UILogin.h"
#include "shell/LoadingProgress.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

TEST(Login, ANewPlayerWaitsForTheNetworkAndIsThenInTheGameWithoutAQuestion) {
  Phone phone;
  phone.server.LoseNextRequest("/api/auth/trackInstall", 12);
  phone.Launch();
  phone.Run(5);
  EXPECT_EQ(phone.Hint(), "Добро пожаловать в Dornvale");
  EXPECT_TRUE(phone.IsShown("UILogin/progress_bar"));
  // The install request was lost, so there is no session yet and the main state must not be asked
  // for.
  EXPECT_EQ(phone.server.TimesAsked("/api/main"), 0);

  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 120));
  EXPECT_EQ(phone.server.TimesAsked("/api/auth/login"), 0);
  // The practice game has a company of its own; the one player beyond it is the new one. A
  // repeated install request must not create a second.
  EXPECT_EQ(phone.Practice().Players().size(), CompanyOf(phone.Practice()).size() + 1);
  EXPECT_EQ(SettingsStore::GetString("token"), Player::token);
  EXPECT_FALSE(phone.IsDialogOpen());
}

TEST(Login, AKnownPlayerIsAskedNothingAndKeepsTheSession) {
  Phone phone;
  std::string token = phone.Practice().NewPlayer().token;
  SettingsStore::SetString("token", token);
  phone.SavedCharacter();  // the phone's account belongs to another one
  // The cut line holds the login at its hints, so there is time to read them.
  phone.server.isLineCut = true;
  phone.Launch();
  phone.Run(0.2);
  std::string hint = phone.Hint();
  EXPECT_THAT(hint, testing::Not(testing::AnyOf("", "Добро пожаловать в Dornvale")));
  phone.Run(21);
  EXPECT_NE(phone.Hint(), hint) << "who waits long reads on";
  phone.server.isLineCut = false;
  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 60));
  EXPECT_EQ(Player::token, token);
  // The stored token is enough: neither the linked account nor a new install is asked for. A sum
  // of zero means that both counts are zero.
  EXPECT_EQ(phone.server.TimesAsked("/api/auth/login") + phone.server.TimesAsked("/api/auth/trackInstall"), 0);
}

TEST(Login, APlayerIsToldWhenTheDeviceKeepsNothing) {
  Problems::Expect("Not a directory");
  Phone phone;
  // /dev/null is no directory, so nothing can be written below it. The complaint this causes is
  // announced at the top of the test.
  Files::SetDataFolder("/dev/null/full");
  phone.Launch();
  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 60));
  EXPECT_TRUE(phone.IsDialogOpen());
  EXPECT_THAT(UICommonDialog::instance()->Request().text, testing::HasSubstr("Освободите место"));
}

TEST(Login, ANewPlayerIsToldWhileTheServerTakesNobodyIn) {
  Phone phone;
  phone.server.RefuseNext("/api/auth/trackInstall", 500, 2);
  phone.Launch();
  ASSERT_TRUE(phone.RunUntil([&] { return phone.IsDialogOpen(); }, 10));
  EXPECT_THAT(UICommonDialog::instance()->Request().text, testing::HasSubstr("Переподключение"));
  // Nobody taps here: the dialog has to close by itself once the server accepts the player.
  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 60));
  EXPECT_FALSE(phone.IsDialogOpen());
}

TEST(Login, ASlowLineIsNoError) {
  Phone phone;
  SettingsStore::SetString("token", phone.Practice().NewPlayer().token);
  phone.server.delay = 4;
  phone.Launch();
  bool wasTold = false;
  // The flag collects over all steps, so a dialog that opened for just a moment is caught too. The
  // value after the comma is what ends the run.
  phone.RunUntil([&] { return wasTold |= phone.IsDialogOpen(), StateMachine::State() == GameState::MainMenu; }, 90);
  EXPECT_FALSE(wasTold);
}

TEST(Login, ALostSessionBeginsAnewOnce) {
  Phone phone;
  SettingsStore::SetString("token", "forgotten");
  phone.server.delay = 0.3;  // several questions are on their way when the first one is refused
  phone.Launch();
  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 60));
  // Each of the requests under way can be refused for the same lost session, yet one new player is
  // all that may come of it.
  EXPECT_EQ(phone.server.TimesAsked("/api/auth/trackInstall"), 1);
  EXPECT_EQ(phone.Practice().Players().size(), CompanyOf(phone.Practice()).size() + 1);
  EXPECT_EQ(SettingsStore::GetString("token"), phone.Practice().Hero().token);
}

TEST(Login, ARunningFightWaitsUntilTheGameHasLoadedAgain) {
  GameWorld world("veteran", {.start = false});
  practice::Player& me = world.Me();
  StandIn::SetOutcome("game_services", StandIn::Outcome::Success);
  // Saved and linked to the account, the player can be found again after the session is lost.
  me.saved = true;
  me.accounts["googleId"] = StandIn::AccountAt("player");
  world.Start();
  world.server.RefuseNext("/api/main", 400);  // the session is lost
  // This second refusal stops the reloading at a dialog, and the fight is begun on the server
  // while that dialog stands.
  world.server.RefuseNext("/api/main/user_cards", 600);
  Queue(RequestTypes::MainMenu);
  world.RunUntilShown("UICommonDialog/button_1");
  practice::Player& rival = world.Practice().NewPlayer("veteran");
  practice::BeginFight(world.Practice(), practice::AsFighter(me), practice::AsFighter(rival), {.mode = "arena"});
  // Slow answers widen the gap between the tap and the last loaded card. Entering the fight too
  // early would show as a shorter card list below.
  world.server.delay = 1;
  world.Run(1).Tap("UICommonDialog/button_1");
  world.RunUntilState(GameState::FightPvP);
  EXPECT_EQ(DataPool::MyCards.cards.size(), me.cards.size());
}

TEST(Login, TheFirstFightBeginsThoughTheServerRefusesItAtFirst) {
  GameWorld world("new", {.start = false});
  // No tap follows, so the game has to ask again on its own to reach the fight.
  world.server.RefuseNext("/api/pvp/join", 500, 2);
  world.Launch();
  world.RunUntilState(GameState::FightPvP, 60);
}

TEST(Login, ASavedCharacterIsOfferedAndLoaded) {
  Phone phone;
  std::string saved = phone.SavedCharacter().token;
  // The first question about the account gets lost and the second is answered with an error; the
  // offer must still come.
  phone.server.LoseNextRequest("/api/auth/login");
  phone.server.Next("/api/auth/login", R"({"error": 500})");
  phone.Launch();
  phone.WaitForQuestion();
  EXPECT_EQ(phone.Text("UICommonDialog/text"), "Найден сохранённый герой Кирион (7 уровень)");
  int logins = phone.server.TimesAsked("/api/auth/login");
  phone.Run(15);
  EXPECT_EQ(phone.server.TimesAsked("/api/auth/login"), logins);  // the player has all the time

  // Until the player accepts, the settings hold another token. The tap replaces it there and in
  // Player.
  EXPECT_NE(SettingsStore::GetString("token"), saved);
  phone.Tap("UICommonDialog/button_1");
  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 20));
  EXPECT_EQ(SettingsStore::GetString("token"), saved);
  EXPECT_EQ(Player::token, saved);
}

TEST(Login, ACharacterThatNeverGotANameIsFoundWithoutAQuestionAndForGood) {
  Phone phone;
  practice::Player& linked = phone.SavedCharacter();
  // The account still leads to this character, but without the mark it is loaded with no question.
  linked.saved = false;
  phone.Launch();
  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 60));
  EXPECT_EQ(Player::id, linked.id);
  EXPECT_EQ(SettingsStore::GetString("token"), linked.token) << "at the next start it would be lost";
}

TEST(Login, WhatWasPaidForIsNotCreditedBeforeItIsSettledWhoPlays) {
  Phone phone;
  practice::Player& saved = phone.SavedCharacter();
  int gold = saved.gold;
  std::string token = saved.token;
  Billing::Purchase("gold_6", "");  // the game is installed again because it never arrived
  phone.Run(0.5);
  phone.server.RefuseNext("/api/auth/login", 600);  // maintenance
  phone.Launch();
  // This first question is about the maintenance. The one after the retry offers the saved
  // character, and its button_1 accepts.
  phone.WaitForQuestion();
  phone.Run(10).Tap("UICommonDialog/button_1").Run(1);  // try again
  phone.WaitForQuestion();
  phone.Run(3).Tap("UICommonDialog/button_1");
  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 20));
  phone.RunUntil([] { return DesktopStore::Unconsumed().empty(); });
  // The 13,000 go to the saved character, not to the one that was playing while the question
  // stood.
  EXPECT_EQ(phone.Practice().PlayerByToken(token)->gold, gold + 13'000);
}

TEST(Login, ASavedCharacterIsOfferedAlsoWhenTheGameWasClosedAtAMaintenance) {
  Phone phone;
  phone.SavedCharacter();
  phone.PlayAndKill(
      [&] {
        phone.server.RefuseNext("/api/auth/login", 600);
        phone.WaitForQuestion();
      },
      false);
  phone.Launch();
  // The maintenance settled nothing about the account, so the second start has to offer the
  // character again.
  phone.WaitForQuestion();
  EXPECT_EQ(phone.Text("UICommonDialog/text"), "Найден сохранённый герой Кирион (7 уровень)");
}

TEST(Login, ASavedCharacterIsOfferedAgainWhenTheGameWasLeftAtTheQuestion) {
  Phone phone;
  phone.SavedCharacter();
  // Closing the game at the question is not an answer to it.
  phone.PlayAndKill([&] { phone.WaitForQuestion(), phone.Sleep(1); }, false);
  phone.Launch();
  phone.WaitForQuestion();
  phone.Run(1).Tap("UICommonDialog/button_2");
  phone.RunUntilState(GameState::MainMenu);
  EXPECT_NE(Player::name(), "Кирион");
}

TEST(Login, ASavedCharacterCanBeDeclined) {
  Phone phone;
  std::string saved = phone.SavedCharacter().token;
  phone.Launch();
  phone.WaitForQuestion();
  std::string own = SettingsStore::GetString("token");
  phone.Tap("UICommonDialog/button_2");
  ASSERT_TRUE(phone.RunUntilState(GameState::MainMenu, 20));
  EXPECT_TRUE(UILogin::deniedOldCharacter);
  // The default of 1 makes sure that the 0 was really written: a key that is not there would fail
  // the check.
  EXPECT_EQ(SettingsStore::GetInt("use_google_play_games", 1), 0);
  EXPECT_EQ(Player::token, own);
  EXPECT_EQ(SettingsStore::GetString("token"), own);
  EXPECT_NE(own, saved);
}

TEST(Login, TheBarCreepsOnAndNeverGoesBack) {
  Phone phone;
  phone.Start();
  StateMachine::SetState(GameState::Login);
  PanelOf<UILogin>()->ResetScreen();
  UILogin& login = *PanelOf<UILogin>();
  login.loading_bar->object().SetActive(true);
  login.loading_bar->ProcessLoadIndicator();
  // 0.5 is what has been reached and 0.6 is how far the bar may creep until more is reported;
  // after 20 further seconds it rests there.
  LoadingProgress::SetLoadProgress(0.5f, 0.6f);
  phone.Run(1);
  float reached = login.loading_bar->Fill();
  EXPECT_GE(reached, 0.5f);
  phone.Run(2);
  EXPECT_GT(login.loading_bar->Fill(), reached);  // while nothing is reported
  phone.Run(20);
  EXPECT_FLOAT_EQ(login.loading_bar->Fill(), 0.6f);

  // Both values are now below what is shown, and even the forced update must not pull the bar
  // back.
  LoadingProgress::SetLoadProgress(0.2f, 0.1f);
  LoadingProgress::SetForcedRealValue();
  phone.Run(1);
  EXPECT_FLOAT_EQ(login.loading_bar->Fill(), 0.6f);
  // 99.9 percent is cut to 99 and not rounded, so 100 does not show too early.
  login.loading_bar->Set_fill_sv(0.999f);
  EXPECT_EQ(phone.Text("UILogin/progress_label"), "99%");
}

TEST(Login, EveryHintComesOnceBeforeAnyComesAgain) {
  Phone phone;
  Player::token = phone.Practice().NewPlayer().token;
  SettingsStore::SetString("token", Player::token);
  phone.Launch();
  PanelOf<UILogin>()->ResetScreen();  // the steps of the login bring hints of their own
  for (int shown = 2; shown <= UILoginHelpText::kHints; ++shown) phone.Tap("help_text");  // the rest of the first round
  std::set<std::string> seen;
  for (int i = 0; i < UILoginHelpText::kHints; ++i) {
    seen.insert(phone.Hint());
    phone.Tap("help_text");
  }
  // The set drops repeats, so the full size means that no hint came twice in that many showings.
  EXPECT_EQ(seen.size(), UILoginHelpText::kHints);
  std::string now = phone.Hint();
  phone.Run(21);
  EXPECT_NE(phone.Hint(), now);
}
