/*
 * Takes a player from the Login state into the main menu against the practice server and breaks
 * that way at different points: no network, a forgotten session, refused or dropped answers.
 * LoginScreen and CollectionStandIn play the rooms that start-up reaches through NetHooks. Tests
 * of the way in begin at login->Submit or, once logged in, at the BaseData question, and run the
 * world until the main menu is reached. The others look at renewing the card tables, at error
 * reports and at the log.
 */
#include <thread>

#include "NetWorld.h"
#include "data/CardDataCollection.h"
#include "data/DataPool.h"
#include "data/ItemData.h"
#include "engine/system/SettingsStore.h"
#include "net/LoginState.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/Reports.h"
#include "net/session/Session.h"
#include "net/session/StartUp.h"
#include "practice/company/Company.h"

using testing::Contains;
using testing::ElementsAre;

namespace {

/// Loads the collection, as the cards' own room does.
struct CollectionStandIn : Component {
  bool isLoading = false;
  Routine Load() {
    // Start-up reads this flag through isCollectionLoading, so it goes down after a failed
    // question too; left up, the loading would seem to go on for ever.
    isLoading = true;
    Answer answer = co_await Exchange(Get("/api/main/user_cards"), kRead,
                                      {.answered = Frees::Nothing, .unanswered = Frees::Nothing});
    if (answer) DataPool::UpdateCollection(answer.GetArray("userCards"));
    isLoading = false;
  }
};

/// The way into the game as the login screen walks it, without a phone account.
struct LoginScreen : Component {
  Routine Submit() {
    // The submit hook reads this flag and skips a second walk while one is under way.
    LoginState::loading_in_process = true;
    while (SettingsStore::GetString("token").empty()) co_await NextFrame();
    // Cleared first, since a 1 left from an earlier login would skip the loop and with it the
    // MainMenu question, which is put again every two seconds until the code is 1.
    LoginState::action_code = 0;
    while (LoginState::action_code != 1) {
      Queue(RequestTypes::MainMenu);
      co_await RealSeconds{2};
    }
    Queue(RequestTypes::BaseData);
    LoginState::loading_in_process = false;
  }
};

struct SessionTest : testing::Test {
  NetWorld world;
  Ref<LoginScreen> login = RequestOf<LoginScreen>();

  SessionTest() {
    NetHooks::login.submit = [this] {
      if (!LoginState::loading_in_process) login->Submit();
    };
    // Both hooks ask RequestOf anew and rely on getting the same component, or the flag would be
    // read from another one.
    NetHooks::start.loadCollection = [] { RequestOf<CollectionStandIn>()->Load(); };
    NetHooks::start.isCollectionLoading = [] { return RequestOf<CollectionStandIn>()->isLoading; };
    StateMachine::SetState(GameState::Login);
  }
  bool IsInTheGame() const { return StateMachine::State() == GameState::MainMenu; }
};

}  // namespace

/// Over real sockets; the set clock runs a few times faster than a real one, so that answers find their time.
TEST_F(SessionTest, WaitsForTheNetworkAtTheFirstStart) {
  practice::Server& server = world.server.Practice();
  HttpStandIn::answer = nullptr;
  // Started once just to learn a port, then stopped, so the client holds the right address while
  // nobody answers there. The number after the last colon is kept because the server has to come
  // back on that same port.
  Conf::server_api = server.Start();
  int port = std::stoi(server.Address().substr(server.Address().rfind(':') + 1));
  server.Stop();
  world.afterFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(2)); };
  RequestOf<TrackInstallRequest>()->Send();
  login->Submit();
  ASSERT_TRUE(world.RunUntil([&] { return world.isDialogOpen; }, 5));
  EXPECT_EQ(world.dialog.type, "BadConnection");
  world.Run(60);  // longer than any series of tries
  EXPECT_TRUE(Player::token.empty());

  server.Start(port);
  ASSERT_TRUE(world.RunUntil([&] { return IsInTheGame(); }, 60));
  EXPECT_FALSE(world.isDialogOpen);
  EXPECT_FALSE(Player::token.empty());
  EXPECT_EQ(SettingsStore::GetString("token"), Player::token);
  EXPECT_TRUE(CardDataCollection::IsLoaded());
  EXPECT_FALSE(DataPool::MyCards.cards.empty());
  // One player beyond the company means that all the tries together have made a single account.
  EXPECT_EQ(world.server.Practice().World().Players().size(), CompanyOf(world.server.Practice().World()).size() + 1);
}

TEST_F(SessionTest, BeginsAnewWhenTheServerForgotTheSession) {
  Session::AdoptToken("forgotten");
  login->Submit();
  ASSERT_TRUE(world.RunUntil([&] { return IsInTheGame(); }, 60));
  EXPECT_NE(Player::token, "forgotten");
  EXPECT_EQ(world.server.Practice().World().Players().size(), CompanyOf(world.server.Practice().World()).size() + 1);
}

TEST_F(SessionTest, TriesAgainInPeaceWhileDefinitionsCannotBeHad) {
  world.LogIn();
  // Two refusals and the answer that follows make the three questions counted below.
  world.server.Practice().Next({.path = "/api/main/cards", .times = 2, .error = 500});
  world.Run(30);  // long after the last ordinary question
  Queue(RequestTypes::BaseData);
  ASSERT_TRUE(world.RunUntil([&] { return IsInTheGame(); }, 20));
  EXPECT_EQ(world.server.TimesAsked("/api/main/cards"), 3);
}

TEST_F(SessionTest, DoesNotBeginWithoutTheCards) {
  world.LogIn();
  world.server.Practice().Next(
      {.path = "/api/main/user_cards", .times = 4, .drop = practice::Fault::Drop::BeforeEffect});
  Queue(RequestTypes::BaseData);
  ASSERT_TRUE(world.RunUntil([&] { return IsInTheGame(); }, 60));
  EXPECT_FALSE(DataPool::MyCards.cards.empty());
}

TEST_F(SessionTest, AsksForTheCollectionUntilItHasCome) {
  world.LogIn();
  world.server.RefuseNext("/api/main/user_cards", 500, 2);
  Queue(RequestTypes::BaseData);
  ASSERT_TRUE(world.RunUntil([&] { return IsInTheGame(); }, 60));
  EXPECT_FALSE(DataPool::MyCards.cards.empty());
}

TEST_F(SessionTest, KeepsAGoodListOfCardsWhenTheServerGetsANewOne) {
  JSONObject card = JSONObject().Add("id", 1).Add("name", "one");
  // cardsSize agrees with the one card in the list. A count above 1 at the end shows that the
  // server's list has replaced this one.
  JSONObject answer = JSONObject().Add("cards", JSONArray().Add(card)).Add("cardsSize", 1);
  CardDataCollection::Init(answer, 0);
  world.LogIn();
  RequestOf<CardDataRequest>()->Send();
  ASSERT_TRUE(world.RunUntil([&] { return !CardDataRequest::is_loading; }));
  EXPECT_TRUE(CardDataCollection::IsLoaded());
  EXPECT_GT(CardDataCollection::CardList->Count(), 1);
  EXPECT_EQ(world.server.TimesAsked("/api/log/error"), 0);
}

TEST_F(SessionTest, KeepsAllTablesWhenTheirRenewalIsRefused) {
  world.LogIn();
  RequestOf<CardDataRequest>()->Send();
  ASSERT_TRUE(world.RunUntil([&] { return CardDataCollection::IsLoaded(); }));
  int cards = CardDataCollection::CardList->Count();
  auto item = ItemData::GetItemData(11);
  ASSERT_TRUE(item);
  world.server.RefuseNext("/api/main/cards", 403);
  RequestOf<CardDataRequest>()->SendForce();
  // Waits on is_loading because IsLoaded is already true from the first load and would end the
  // wait before the refusal came.
  ASSERT_TRUE(world.RunUntil([&] { return !CardDataRequest::is_loading; }));
  ASSERT_TRUE(CardDataCollection::IsLoaded());
  EXPECT_EQ(CardDataCollection::CardList->Count(), cards);
  EXPECT_EQ(ItemData::GetItemData(11), item);
}

TEST_F(SessionTest, ReportsAnErrorOnceAMinuteFromEachPlace) {
  Problems::Expect("exception: broken");
  world.LogIn();
  Scene::Root().AddChild("reports").Add<ExceptionManager>();
  // Forty exceptions from two places within twenty frames. The five seconds after the first report
  // leave room for surplus ones, and just two may arrive.
  for (int i = 0; i < 20; ++i) {
    Console::Exception("broken", "elsewhere");
    Console::Exception("broken", "here\nand there");
    world.Frames(1);
  }
  ASSERT_TRUE(world.RunUntil([&] { return world.server.TimesAsked("/api/log/error") > 0; }));
  world.Run(5);
  ASSERT_EQ(world.server.TimesAsked("/api/log/error"), 2);
  EXPECT_EQ(world.server.questions.back().Text("stackTrace"), "here and there");
  EXPECT_EQ(world.server.questions.back().Text("userId"), std::to_string(Player::id));
}

TEST_F(SessionTest, NeverTellsTheTokenToTheLog) {
  login->Submit();
  world.server.Practice().Next({.path = "/api/main", .times = 5, .drop = practice::Fault::Drop::BeforeEffect});
  RequestOf<TrackInstallRequest>()->Send();
  ASSERT_TRUE(world.RunUntil([&] { return IsInTheGame(); }, 60));
  // An empty token would be found at position 0 of a line, so a missing one fails here and does
  // not pass unnoticed.
  for (const Console::Line& line : Console::LastLines())
    EXPECT_EQ((line.text + line.stack).find(Player::token), std::string::npos) << line.text;
}
