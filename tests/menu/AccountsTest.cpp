/*
 * Plays through naming a character, linking it to outside accounts and switching to another
 * character that such an account already belongs to. The tests act mainly by taps and compare the
 * screen, the client's state in Player and SettingsStore, and the players that the practice server
 * holds. StandIn decides how an outside login ends, while the server's Next, DelayNext and trouble
 * shape its answers. Where an account has another owner, a dialog offers that character. Many
 * tests depend on timing: an answer has to arrive after the player has moved on or while other
 * requests still wait.
 */
#include <gmock/gmock.h>

#include "Phone.h"
#include "data/Bosses.h"
#include "data/DataPool.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "net/session/Session.h"
#include "platform/Accounts.h"
#include "practice/company/Company.h"
#include "practice/fight/Fights.h"
#include "practice/tutorial/Tutorial.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/accounts/UISocialPlatform.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "screens/menu/settings/UISwitchLang.h"
#include "text/StringTools.h"
#include "ui/toolkit/controls/BlockScreen.h"

using StandIn::Outcome;

namespace {

/// A new player who looks for a way to keep the character.
struct NewPlayer : Phone {
  // Kept apart from the client's own token, so that a test can tell whether the device still holds
  // this character after an offer was declined or went wrong.
  std::string token;

  // The phone's game account fails from the outset, so a test that needs it must first set the
  // outcome to Success. The token has to be stored before the settings open, as it decides which
  // character the device plays.
  NewPlayer() {
    StandIn::SetOutcome("game_services", Outcome::Failure);
    practice::Player& player = Practice().NewPlayer();
    player.language = "RU";
    token = player.token;
    SettingsStore::SetString("token", token);
    OpenSettings();
    Tap("UIMainMenuSettings/buttons2").Run(0.5);
  }
  void OpenRegistration() { Tap("name_btn").Run(1); }
  // An empty text stands for no open dialog, so comparing with "" checks that nothing popped up.
  std::string Message() { return IsDialogOpen() ? Text("UICommonDialog/text") : ""; }
  // In the offers of another character button_1 accepts and button_2 declines. The three seconds
  // leave time for the requests that follow.
  void Answer(const char* button) { Tap(std::string("UICommonDialog/") + button).Run(3); }

  /// Another character that belongs to an outside account.
  std::string CharacterOf(const std::string& kind, const std::string& account) {
    // Name and level are what the offer shows, "Старик (9 уровень)", so the tests that look for
    // this text depend on both values. The returned token tells whether the device has changed
    // over to this character.
    practice::Player& other = Practice().NewPlayer("veteran");
    other.name = "Старик";
    other.level = 9;
    other.language = "RU";
    other.saved = true;
    other.accounts[kind] = account;
    return other.token;
  }
  /// This device's, also before it is logged in to it.
  static std::string FacebookAccount() {
    return "desktop-facebook-" + StringTools::CalculateMD5Hash(StandIn::AccountAt("access"));
  }
};

/// By the settings, a character that was saved on another device.
practice::Player& LoadOnTheMap(GameWorld& world, const std::string& situation) {
  // The character belongs to the server of this world, so the reference is good only as long as
  // the world. The function returns right after the tap that accepts the offer: the loading has
  // yet to happen, and the caller must let time pass before checking anything.
  practice::Player& other = world.Practice().NewPlayer(situation);
  other.saved = true;
  other.accounts["googleId"] = StandIn::AccountAt("player");
  StandIn::SetOutcome("game_services", Outcome::Success);
  // The way to the settings leads over the map on purpose, so that the character changes while the
  // map is the screen beneath them.
  world.Go("UIMainMenu/exploration").Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/buttons2");
  world.Tap("already_played_btn_sprite").RunUntilShown("UICommonDialog/button_1");
  world.Tap("UICommonDialog/button_1");
  return other;
}

}  // namespace

TEST(Registration, GivesTheCharacterANameAndAFace) {
  NewPlayer phone;
  phone.OpenRegistration();
  phone.Tap("UISavePlayer/save").Run(1);
  EXPECT_THAT(phone.Message(), testing::HasSubstr("от 3 до 12 символов"));
  phone.Run(6);
  // The name is taken simply because another player on the server bears it; the refusal then shows
  // in the form's own label and not in a dialog.
  phone.Practice().NewPlayer("beginner").name = "Занято";
  phone.Type("input_name", "Занято").Tap("UISavePlayer/save").Run(2);
  EXPECT_EQ(phone.Text("UISavePlayer/error_label"), "Такое имя уже существует");

  phone.Write("input_name", "Ворон").Tap("wAvatar").Tap("UISavePlayer/save").Run(2);
  EXPECT_EQ(phone.Message(), "Сохранение прошло успешно");
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_EQ(Player::name(), "Ворон");
  EXPECT_NE(PanelData::current.avatarId, 0);
  EXPECT_TRUE(PanelData::current.player_saved);
}

TEST(Registration, ABoundAccountLeadsToItsCharacterOnlyWhenThePlayerAgrees) {
  NewPlayer phone;
  std::string other = phone.CharacterOf("googleId", StandIn::AccountAt("player"));
  phone.OpenRegistration();
  phone.Type("input_name", "Ворон").Tap("GPG_toggle").Tap("UISavePlayer/save").Run(3);
  EXPECT_TRUE(phone.IsShown("toggle_radiance"));  // the phone's account could not be had
  EXPECT_FALSE(BlockScreen::Is_blocked());
  // The character must not be saved without the account that the player chose, so a failed login
  // ends before the server is asked at all.
  EXPECT_EQ(phone.server.TimesAsked("/api/auth/save"), 0);

  StandIn::SetOutcome("game_services", Outcome::Success);
  phone.Tap("UISavePlayer/save").Run(3);
  EXPECT_THAT(phone.Message(), testing::HasSubstr("Старик (9 уровень)"));
  // Declining must leave both copies of the token alone: the one in memory, which the running
  // session uses, and the stored one, which outlasts it.
  phone.Answer("button_2");
  EXPECT_EQ(Player::token, phone.token);
  EXPECT_EQ(SettingsStore::GetString("token"), phone.token);

  phone.Tap("GPG_toggle").Tap("UISavePlayer/save").Run(3);
  phone.Answer("button_1");
  EXPECT_EQ(SettingsStore::GetString("token"), other);
  EXPECT_EQ(Player::name(), "Старик");
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

TEST(Accounts, AnAnswerWithoutATokenCostsNobodyTheSession) {
  NewPlayer phone;
  StandIn::SetOutcome("game_services", Outcome::Success);
  // The answer names a character but brings no token for it. The offer still appears, yet
  // accepting it must not overwrite the stored token with nothing, or the device would lose its
  // own character.
  phone.server.Next("/api/auth/save", R"({"user": {"id": 77, "name": "Старик", "level": 9}})");
  phone.Tap("already_played_btn_sprite").Run(3);
  EXPECT_THAT(phone.Message(), testing::HasSubstr("Старик (9 уровень)"));
  phone.Answer("button_1");
  EXPECT_EQ(SettingsStore::GetString("token"), phone.token);
  EXPECT_EQ(Player::id, phone.player().id);  // the server said again who plays
}

TEST(Accounts, TheGameAccountIsLinkedOrSaysWhyNot) {
  NewPlayer phone;
  // With Never the login gives no answer at all, so only a time limit can free the screen. It is
  // still blocked 5 seconds after the tap and must be free after 11, with the login button back
  // for another try.
  StandIn::SetOutcome("game_services", Outcome::Never);
  phone.Tap("game_platform_btn_sprite").Run(5);
  EXPECT_TRUE(BlockScreen::Is_blocked());
  phone.Run(6);
  EXPECT_FALSE(BlockScreen::Is_blocked());
  EXPECT_TRUE(phone.IsShown("bubble_sprite"));
  EXPECT_TRUE(phone.IsShown("buttonLogin"));

  StandIn::SetOutcome("game_services", Outcome::Success);
  phone.Tap("game_platform_btn_sprite").Run(3);
  EXPECT_EQ(phone.player().accounts["googleId"], StandIn::AccountAt("player"));
  EXPECT_EQ(phone.Text("GPGLoginButton/nickname"), "Desktop");
  phone.Tap("buttonLogout/button").Run(1);
  EXPECT_TRUE(phone.IsShown("buttonLogin"));
}

TEST(Accounts, AGameAccountOfAnotherCharacterOffersThatOne) {
  NewPlayer phone;
  phone.CharacterOf("googleId", StandIn::AccountAt("player"));
  StandIn::SetOutcome("game_services", Outcome::Success);
  // The main answer is held back for 30 seconds and the test looks after 10, so it cannot be what
  // puts the player's own id right again.
  phone.server.DelayNext("/api/main", 30);  // by which the player is themselves again
  phone.Tap("game_platform_btn_sprite").Run(10);
  EXPECT_THAT(phone.Message(), testing::HasSubstr("Старик (9 уровень)"));
  EXPECT_EQ(Player::id, phone.player().id);
}

TEST(Accounts, ARefusalIsNoLink) {
  NewPlayer phone;
  StandIn::SetOutcome("game_services", Outcome::Success);
  // The two refusals differ in what the player sees: 462 leaves no dialog, while 408 opens one
  // whose first button begins a new game. Neither may leave the account shown as linked.
  phone.server.Next("/api/auth/saveGoogleId", R"({"error": 462})");
  phone.Tap("game_platform_btn_sprite").Run(3);
  EXPECT_FALSE(UIMainMenuSettings::use_GPG());
  EXPECT_FALSE(phone.IsShown("GPGLoginButton/nickname")) << "it says that nobody is linked";
  EXPECT_EQ(phone.Message(), "");
  phone.server.Next("/api/auth/saveGoogleId", R"({"error": 408})");
  phone.Tap("game_platform_btn_sprite").Run(3);
  EXPECT_EQ(phone.Text("UICommonDialog/button_1"), "Новая игра");
}

TEST(Accounts, SavingTellsItsCallerHowItEnded) {
  NewPlayer phone;
  auto save = [&](const std::string& name) {
    // The start value -1 is none of the expected results, so a callback that never runs cannot
    // pass for success, which is 0. The callback writes to this local by reference and therefore
    // has to run within the five seconds below, before the lambda returns.
    int code = -1;
    Queue("save",
          [&] { RequestOf<SavePlayerRequest>()->Send({.name = name, .responseAction = [&](int c) { code = c; }}); });
    phone.Run(5);
    return code;
  };
  phone.CharacterOf("googleId", "somebody");
  // "Старик" is the name that CharacterOf has just given to the other character, so it is refused
  // as a duplicate.
  EXPECT_EQ(save("Старик"), 406);
  EXPECT_EQ(save("!"), 423);
  phone.server.Next("/api/auth/save", R"({"error": 501})");  // the server is still at it: that's no refusal
  EXPECT_EQ(save("Anna"), 0);
}

TEST(Accounts, FacebookIsLinkedForItsRewardAndLeftAgain) {
  NewPlayer phone;
  EXPECT_EQ(phone.Text("socialLoginButton/reward_text"), "Награда: 50");
  phone.Tap("socialLoginButton/loginButton").Run(4);
  EXPECT_EQ(Player::fb_id, Facebook::UserId());
  // The 50 that the button announced are part of these 150 on the server; the header is then
  // checked as well, since the client has to learn of the new gold.
  EXPECT_EQ(phone.player().gold, 150);
  phone.CheckHeader();
  EXPECT_EQ(phone.Text("socialLoginButton/nickname"), "Desktop");

  phone.Tap("socialLoginButton/logoutButton").Run(1);
  EXPECT_EQ(phone.Message(), "Выйти из Facebook?");
  phone.Answer("button_1");
  EXPECT_EQ(Player::fb_id, "");
  EXPECT_TRUE(phone.IsShown("socialLoginButton/loginButton"));
  EXPECT_EQ(phone.Text("socialLoginButton/notAuthorized"), "Не привязан");  // the reward comes once
}

TEST(Accounts, LinksFromBeforeEachDesktopHadItsOwnStillLeadToTheirPlayer) {
  // A plain Phone is used because the old, shared account names must be in place before the
  // settings open for the first time; NewPlayer opens them in its constructor.
  Phone phone;
  practice::Player& player = phone.Practice().NewPlayer();
  player.accounts = {{"googleId", "desktop-player"}, {"facebookId", "desktop-facebook"}};
  SettingsStore::SetString("token", player.token);
  phone.OpenSettings();
  phone.Tap("UIMainMenuSettings/buttons2").Run(0.5);
  SettingsStore::SetString("token", "another");  // the accounts stay as they were at the first start
  // The player is stored under "desktop-player" but looked up by this device's own account, and
  // must still be the very same object, not a copy or a new character.
  EXPECT_EQ(phone.Practice().PlayerByAccount("googleId", StandIn::AccountAt("player")), &player);
  phone.Tap("socialLoginButton/loginButton").Run(4);
  // Logging in replaces the old name: from here on the server knows the link by the device's own
  // id.
  EXPECT_EQ(player.accounts.at("facebookId"), Facebook::UserId());
  EXPECT_EQ(Player::fb_id, Facebook::UserId());
}

TEST(Accounts, TheFriendsScreenLinksFacebookAndThenListsWhoPlays) {
  NewPlayer phone;
  StateMachine::SetState(GameState::CommunicationPanel);
  phone.Run(2).Tap("UICommunicationPanel/friends").Run(3);
  EXPECT_EQ(phone.Text("UISocialPlatform/reward_text"), "Награда: 50");
  phone.Tap("UISocialPlatform/loginButton/button").Run(5);
  EXPECT_EQ(phone.Text("UISocialPlatform/title"), "Desktop");
  EXPECT_FALSE(phone.IsShown("UISocialPlatform/nobody"));
  EXPECT_EQ(phone.server.TimesAsked("/api/auth/facebookFriends"), 1);
  // The list counts from 0 and the rows on the screen from 1, so entry 1 of the company is
  // friend2.
  const practice::Player& second = *phone.Practice().PlayerById(CompanyOf(phone.Practice())[1]);
  EXPECT_EQ(phone.Text("friend2/player_name"), "Boris Lund");
  EXPECT_EQ(phone.Text("friend2/level"), "Игрок: " + second.name);
  EXPECT_EQ(SocialFriendCache::GetData().size(), 5u);
  phone.Tap("friend2").Run(3);
  EXPECT_EQ(phone.Text("UIProfile/Name"), second.name);
  StateMachine::SetState(GameState::CommunicationPanel);
  phone.Run(2).Tap("UICommunicationPanel/friends").Run(3);
  // Raising the id for a moment makes the client look like another character. The cached friends
  // belong to the one who loaded them and must not be handed to anybody else; the id is put back
  // because the logout below needs the real player.
  ++Player::id;
  EXPECT_THAT(SocialFriendCache::GetData(), testing::IsEmpty()) << "another character on this device";
  --Player::id;

  phone.Tap("UISocialPlatform/logout").Run(1);
  phone.Answer("button_1");
  EXPECT_TRUE(phone.IsShown("UISocialPlatform/loginButton"));
}

TEST(Accounts, TheFriendsThatOpenAgainLeaveTheHeaderAsItIs) {
  NewPlayer phone;
  phone.Tap("socialLoginButton/loginButton").Run(4);
  auto openFriends = [&] {
    StateMachine::SetState(GameState::CommunicationPanel);
    phone.Run(1).Tap("UICommunicationPanel/friends").Run(1);
  };
  // The friends' answer takes 3 seconds, so the main menu is asked for while it is still under
  // way, and both have come by the end of the 4 seconds below.
  phone.server.DelayNext("/api/auth/facebookFriends", 3);
  openFriends();
  Queue(RequestTypes::MainMenu);  // the player goes on before the answer
  phone.Run(4);
  // The gold changes on the server alone and reaches the client with the next main answer. Opening
  // the friends once more must not bring back the amount from before these 7.
  phone.player().gold += 7;
  Queue(RequestTypes::MainMenu);
  phone.Run(1);
  openFriends();
  phone.CheckHeader();
}

TEST(Accounts, ALinkThatThisDeviceIsNotLoggedInToOffersTheLogin) {
  NewPlayer phone;
  // Sets the link without any login, as when the character was linked on another device. The
  // button then has a third state: linked, but with nothing here to log out of.
  Player::fb_id = "somebody";
  PanelOf<UIMainMenuSettings>()->socialLoginButton->Set();
  EXPECT_EQ(phone.Text("socialLoginButton/linked"), "Привязан");
  EXPECT_FALSE(phone.IsShown("socialLoginButton/notAuthorized"));
  EXPECT_FALSE(phone.IsShown("socialLoginButton/logoutButton"));
}

TEST(Language, TheQuickChooserMarksWhatTheServerConfirmed) {
  NewPlayer phone;
  std::string line;
  Subscription updates = UISwitchLang::Updated.Subscribe([&](const std::string& text) { line = text; });
  UISwitchLang::inst()->Show();
  phone.Run(1).Tap("UISwitchLang/english").Run(3);
  EXPECT_EQ(line, "Language: English");
  // The mark is not on the label EN itself but on the sprite above it, so the test climbs to the
  // parent and compares its art.
  EXPECT_EQ(phone.Find("UISwitchLang/EN")->Parent()->Get<Sprite>()->Art(), "frames/button-green");
}

TEST(Accounts, AppleLinksTheCharacterOrLoadsTheOneThatItKnows) {
  NewPlayer phone;
  EXPECT_FALSE(phone.IsShown("AppleSignInButton")) << "it is for those who debug it";
  // The button is hidden by default. Once it is shown the column has to be laid out again, so that
  // each button has its own place to be tapped.
  UIMainMenuSettings::inst()->AppleSignInButton->SetActive(true);
  UIMainMenuSettings::inst()->accounts->Reposition();
  phone.Tap("AppleSignInButton/button").Run(2);
  EXPECT_EQ(phone.Message(), "Не удалось войти через Apple");
  phone.Tap("UICommonDialog/button_close").Run(1);

  std::string other = phone.CharacterOf("signInWithAppleId", StandIn::AccountAt("apple"));
  StandIn::SetOutcome("apple", Outcome::Success);
  phone.Tap("AppleSignInButton/button").Run(3);
  EXPECT_THAT(phone.Message(), testing::HasSubstr("Старик (9 уровень)"));
  phone.Answer("button_1");
  EXPECT_EQ(SettingsStore::GetString("token"), other);
  EXPECT_EQ(Player::name(), "Старик");
}

TEST(Accounts, ALateAnswerOffersTheOtherCharacterWhereverThePlayerIs) {
  NewPlayer phone;
  StandIn::SetOutcome("game_services", Outcome::Success);
  StandIn::SetOutcome("apple", Outcome::Success);
  struct Case {
    const char *kind, *button, *path;
    std::string account;
  };
  // Each service goes through the same steps with an account of its own. The player has to end
  // each round as themselves and back in the settings, because the next round starts from there.
  for (const Case& c :
       {Case{"googleId", "game_platform_btn_sprite", "/api/auth/saveGoogleId", StandIn::AccountAt("player")},
        Case{"signInWithAppleId", "AppleSignInButton/button", "/api/auth/saveSignInWithAppleId",
             StandIn::AccountAt("apple")},
        Case{"facebookId", "socialLoginButton/loginButton", "/api/auth/attachFB", NewPlayer::FacebookAccount()}}) {
    SCOPED_TRACE(c.kind);
    phone.CharacterOf(c.kind, c.account);
    UIMainMenuSettings::inst()->AppleSignInButton->SetActive(true);
    UIMainMenuSettings::inst()->accounts->Reposition();
    phone.server.DelayNext(c.path, 2);
    // Half a second lets the request go out before the panel closes; its answer, delayed by 2
    // seconds, then finds the player in the main menu.
    phone.Tap(c.button).Run(0.5).Tap("UIMainMenuSettings/frame_obj/close");
    Queue(RequestTypes::MainMenu);  // its answer says in between who plays
    phone.Run(5);
    EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
    EXPECT_THAT(phone.Message(), testing::HasSubstr("Старик (9 уровень)"));
    // The check for a dialog keeps a failed round from tapping at nothing, so the services after
    // it are still tested.
    if (phone.IsDialogOpen()) phone.Answer("button_2");
    EXPECT_EQ(Player::id, phone.player().id);
    phone.Tap("CommonPanelHeader/button_settings").Run(1).Tap("UIMainMenuSettings/buttons2").Run(0.5);
  }
}

TEST(Accounts, ACharacterLoadedByFacebookHasAllItsCardsAndVictories) {
  NewPlayer phone;
  std::string other = phone.CharacterOf("facebookId", NewPlayer::FacebookAccount());
  phone.Tap("socialLoginButton/loginButton").Run(3);
  // Set between the login and the acceptance, so that it is the loaded character's victories that
  // come from here: two bosses are listed, hence the 2 below.
  phone.server.Answer("/api/pvp/bosses", R"({"bosses": [{"bossId": 3, "stars": 3}, {"bossId": 4, "stars": 3}]})");
  phone.Answer("button_1");
  EXPECT_EQ(Player::name(), "Старик");
  EXPECT_EQ(Bosses::beaten, 2) << "the shop opens by them";
  EXPECT_EQ(DataPool::MyCards.cards.size(), phone.Practice().PlayerByToken(other)->cards.size());
}

TEST(Accounts, ACharacterThatIsLoadedAsTheLineBreaksHasItsOwnCards) {
  NewPlayer phone;
  std::string other = phone.CharacterOf("facebookId", NewPlayer::FacebookAccount());
  phone.Tap("socialLoginButton/loginButton").Run(3);
  // The end of the trouble is fixed when the lambda is made, 5 seconds from now. Until then each
  // request is lost after 0.8 seconds. Answer and Run together take 13 seconds, which leaves about
  // 8 for the requests to be repeated on a working line.
  phone.server.trouble = [back = Clock::Real() + 5](const practice::Question&) {
    bool isAway = Clock::Real() < back;
    return TestServer::Trouble{.isRequestLost = isAway, .delay = isAway ? 0.8 : 0};
  };
  phone.Answer("button_1");
  phone.Run(10);
  EXPECT_EQ(DataPool::MyCards.cards.size(), phone.Practice().PlayerByToken(other)->cards.size());
}

TEST(Accounts, WhoIsLoadedOnTheMapFindsTheirOwnOne) {
  GameWorld world("beginner");
  LoadOnTheMap(world, "veteran");
  world.Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
  EXPECT_TRUE(world.IsShown("UIExploration/raidButton"));
  world.Tap("UIExploration/boss12");
  world.RunUntilState(GameState::BossPreview);
}

/// Else they would miss its gift with the next victory, and those of all earlier ones by the former one's victories.
TEST(Accounts, WhoIsLoadedOnTheMapBeginsTheirLessonThere) {
  GameWorld world("veteran");
  // Slow answers keep the former character's map on the screen long enough for the tap below to
  // reach it.
  world.server.delay = 2;
  practice::Player& newcomer = LoadOnTheMap(world, "lesson-9");
  world.Run(1).Tap("UIExploration/boss12");  // the former one's map still shows; the server refuses it to this one
  world.Run(20);
  EXPECT_EQ(Lessons::running, Lesson::BuyDaily);
  // The lesson has to be under way and not yet booked as learnt; had it been skipped, the newcomer
  // would count as knowing it without having done it.
  EXPECT_FALSE(practice::HasLearnt(newcomer, 9));
}

TEST(Accounts, WhoClosesTheSearchForAnotherCharacterRemainsThemselves) {
  GameWorld world("beginner");
  practice::Player& veteran = world.Practice().NewPlayer("veteran");
  veteran.saved = true;
  veteran.language = world.Me().language;
  veteran.accounts["googleId"] = StandIn::AccountAt("player");
  StandIn::SetOutcome("game_services", Outcome::Success);
  world.Go("UIMainMenu/arena_btn").Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/buttons2");
  // The answer must still be on its way when the search is closed. So the test waits until the
  // server has been asked, goes back at once, and then runs 4 seconds, long enough for the answer
  // after 2 to arrive and be ignored.
  world.server.DelayNext("/api/auth/save", 2);
  world.Tap("already_played_btn_sprite");
  world.RunUntil([&] { return world.server.TimesAsked("/api/auth/save") > 0; });
  world.Back().Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvPWait_v02);
  EXPECT_EQ(Player::id, world.Me().id);
}

TEST(Accounts, ALateLinkToFacebookTakesNothingBack) {
  NewPlayer phone;
  phone.server.DelayNext("/api/auth/attachFB", 2);
  phone.Tap("socialLoginButton/loginButton").Run(0.5).Tap("UIMainMenuSettings/frame_obj/close");
  Queue(RequestTypes::MainMenu);
  // Together with the 0.5 above this makes 1.9 seconds, just short of the 2 that the link's answer
  // takes. The gold thus changes after the server has dealt with the link but before the client
  // hears of it, and the older amount must not win.
  phone.Run(1.4);
  phone.player().gold += 7;
  Queue(RequestTypes::MainMenu);  // newer than the link's answer, which comes after it
  phone.Run(5);
  EXPECT_EQ(Player::fb_id, Facebook::UserId());
  phone.CheckHeader();
}

namespace {

/// Another character is found late, when the player has gone on, and is then loaded.
struct LateOffer : GameWorld {
  practice::Player& other;
  // When the link was asked for, by the real clock. Its answer is due 12 seconds later, so waiting
  // for linked + 11 leaves about one second to bring the game into the state that the offer is to
  // interrupt.
  double linked = 0;

  // The base class is built first, so the practice server already exists when the other character
  // is created on it.
  explicit LateOffer(const std::string& situation) : other(Practice().NewPlayer(situation)) {
    other.saved = true;
    other.language = Me().language;
    other.accounts["googleId"] = StandIn::AccountAt("player");
    StandIn::SetOutcome("game_services", StandIn::Outcome::Success);
    Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/buttons2");
    server.DelayNext("/api/auth/saveGoogleId", 12);
    linked = Clock::Real();
    Tap("game_platform_btn_sprite").Run(0.5).Tap("UIMainMenuSettings/frame_obj/close").Run(1);
  }
  // The closing 12 seconds have to cover the whole loading, also in the tests that delay each
  // answer by 3 seconds or lose some of them.
  void LoadTheOther() {
    RunUntilShown("UICommonDialog/button_1");
    Run(0.7).Tap("UICommonDialog/button_1").Run(12);
    EXPECT_EQ(Player::id, other.id);
  }
};

}  // namespace

TEST(Accounts, WhoIsLoadedOnABusyLineHasTheirOwnCards) {
  LateOffer world("beginner");
  world.Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/buttons2").Go("avatar_btn");
  world.Tap("avatar6/avatarSprite");
  world.server.delay = 3;
  Queue(RequestTypes::MainMenu);  // as the game does every minute
  world.RunUntil([&] { return Clock::Real() > world.linked + 11; });
  // This request and the purchase below are sent about a second before the offer. With answers
  // taking 3 seconds they are still open when the character changes, and what they bring must not
  // end up among the new one's cards.
  Queue(RequestTypes::MainMenu);
  world.Run(0.3).Tap("change_avatar/buttonContainer/buy");
  world.LoadTheOther();
  EXPECT_EQ(DataPool::MyCards.cards.size(), world.other.cards.size());
}

TEST(Accounts, WhoIsLoadedAsTheLineBreaksIsNoBeginner) {
  LateOffer world("veteran");
  world.RunUntilShown("UICommonDialog/button_1");
  // Set only once the dialog shows, so the offer itself gets through. Just the bosses are lost,
  // for 6 seconds; a client that gave up on them would take the veteran for someone without
  // victories.
  world.server.trouble = [back = Clock::Real() + 6](const practice::Question& question) {
    bool isLost = question.path == "/api/pvp/bosses" && Clock::Real() < back;
    return TestServer::Trouble{.isRequestLost = isLost, .delay = isLost ? 0.8 : 0};
  };
  world.LoadTheOther();
  EXPECT_EQ(Bosses::beaten, 10) << "menu and shop go by them";
}

TEST(Accounts, ASquadThatIsStillBeingSavedIsNotTheNextCharacters) {
  LateOffer world("beginner");
  world.Go("CommonPanelFooter_v05/sectors1");
  world.RunUntil([&] { return Clock::Real() > world.linked + 11; });
  world.server.delay = 3;
  // The second tab is tapped 0.3 seconds after the first, whose save takes 3, so one save is still
  // waiting when the character changes.
  world.Tap("squad_tabs1").Run(0.3).Tap("squad_tabs2");  // a second save is sent once more after the first
  world.LoadTheOther();
  EXPECT_EQ(DataPool::MyDeck.deck_current, world.other.squad);
  // Checked on the server too: the waiting save must not have changed the squad of the character
  // who is now logged in.
  EXPECT_EQ(world.other.squad, 0);
}

TEST(Accounts, AnotherCharactersMenuKeepsNothingOfTheFormerOnes) {
  LateOffer world("beginner");
  // Without the tower on the first menu its absence afterwards would prove nothing, so the test
  // stops here if it is missing.
  ASSERT_TRUE(world.IsShown("UIMainMenu/towerObject"));
  world.LoadTheOther();
  EXPECT_FALSE(world.IsShown("UIMainMenu/towerObject"));
  EXPECT_EQ(world.Text("UIMainMenu/labelChampionshipTimer"), "");
}

TEST(Accounts, AnotherCharacterIsNotThrownIntoTheFightThatTheFormerOneLookedFor) {
  LateOffer world("veteran");
  world.Go("UIMainMenu/arena_btn");
  world.RunUntil([&] { return Clock::Real() > world.linked + 11; });
  world.Tap("UIFightWait_v02/locker");
  world.LoadTheOther();
  // A null fight means that the server has not put the loaded character into any, although the
  // former one's search was running when they changed.
  EXPECT_EQ(practice::FightOf(world.other), nullptr);
}

TEST(Accounts, WhoBeginsANewGameIsTaughtThoughTheFormerHeroKnowsAll) {
  GameWorld world("veteran");
  Session::StartNewGame();
  // This wait is the whole check: a lesson has to be running within 30 seconds, though the veteran
  // before had none left to learn.
  world.RunUntil([] { return Lessons::IsRunning(); }, 30);
}
