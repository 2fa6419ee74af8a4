/*
 * Tests the request queue: what it sends and in which order, how long it waits, what it repeats,
 * and whose answers still count. Shop plays the feature that asks: its routines put one exchange
 * each and count the answers they get. A test queues them, runs the world, and compares the
 * server's record, the player's gold and Shop's count; gold shows a purchase made twice, the count
 * an answer heard twice. Some tests set HttpStandIn::answer to write the replies themselves.
 * Cause::Following marks what is queued during its lifetime as the work of one tap.
 */
#include <set>

#include "NetWorld.h"
#include "base/Cause.h"
#include "net/Queue.h"

using testing::ElementsAre;

namespace {

/// A few questions, as the features will put them.
struct Shop : Component {
  // Stays -1 until an answer arrives, so it can't be mistaken for a real amount.
  int gold = -1;
  int answers = 0;

  // The name is taken by value because the routine goes on after its caller has returned. Without
  // a usable answer it ends early and leaves gold and the count as they were.
  Routine BuyName(std::string name, ExchangeKind kind) {
    Answer answer = co_await Exchange(Post("/api/profile/changeName", {{"name", name}}), kind);
    if (!answer) co_return;
    gold = answer.GetObject("user").GetInt("gold");
    ++answers;
  }
  Routine Look(std::string path) {
    Answer answer = co_await Exchange(Get(path), kRead);
    if (answer) ++answers;
  }
};

// What the practice server takes for a new name once the free change is used up.
constexpr int kNamePrice = 100;

struct RequestQueueTest : testing::Test {
  NetWorld world;
  // The same Shop that the queued methods run on, so its counters can be read from here.
  Ref<Shop> shop = RequestOf<Shop>();

  // The path is also the entry's filter, by which the queue knows a second tap on the same thing.
  void Tap(const std::string& path) { Queue(path, &Shop::Look, path); }
};

}  // namespace

TEST_F(RequestQueueTest, AsksOneAfterTheOtherAndIgnoresASecondTap) {
  world.LogIn();
  // Four taps make two questions: the second and the fourth find an entry for avatars still
  // waiting or out.
  for (const char* path : {"/api/main/avatars", "/api/main/avatars", "/api/main/cardsBacks", "/api/main/avatars"})
    Tap(path);
  ASSERT_TRUE(world.RunUntilIdle());
  EXPECT_THAT(world.server.asked, ElementsAre("/api/main/avatars", "/api/main/cardsBacks"));
  EXPECT_EQ(shop->answers, 2);
}

TEST_F(RequestQueueTest, BuysOnceWhateverTheLineDoes) {
  world.LogIn();
  practice::Player& player = world.server.Practice().World().Hero();
  player.gold = 100'000;
  // With a free change a second purchase would leave no trace in the gold.
  player.canChangeNameFree = false;
  // The answer is lost five times, then slow, then the server is still at it.
  world.server.Practice().Next(
      {.path = "/api/profile/changeName", .times = 5, .drop = practice::Fault::Drop::AfterEffect});
  world.server.Practice().Next({.path = "/api/profile/changeName", .delay = 1});
  world.server.Practice().Next({.path = "/api/profile/changeName", .times = 2, .error = 501});

  Queue("buy", &Shop::BuyName, "Anna", kPaid);
  // A kPaid exchange blocks the screen while it is out; a kWrite, as a later test shows, does not.
  ASSERT_TRUE(world.RunUntil([&] { return world.blocked == 1; }));
  ASSERT_TRUE(world.RunUntil([&] { return world.isDialogOpen; }));
  EXPECT_EQ(world.dialog.type, "BadConnection");
  ASSERT_TRUE(world.RunUntilIdle(60));

  EXPECT_FALSE(world.isDialogOpen);
  EXPECT_EQ(world.blocked, 0);
  EXPECT_EQ(shop->answers, 1);
  EXPECT_EQ(player.name, "Anna");
  EXPECT_EQ(player.gold, 100'000 - kNamePrice);
  EXPECT_EQ(shop->gold, 100'000 - kNamePrice);
  // However often it was asked, there is one id in the server's record, by which it can tell a
  // repetition from a second purchase. 36 characters is the length of a UUID with its hyphens.
  std::set<std::string> ids;
  for (const practice::Question& question : world.server.questions) ids.insert(question.Text("reqId"));
  EXPECT_EQ(ids.size(), 1u);
  EXPECT_EQ(ids.begin()->size(), 36u);
}

TEST_F(RequestQueueTest, GivesTheScreenBackWhenAPaymentIsRefused) {
  world.LogIn();
  for (int error : {407, 500, 600}) {
    world.server.RefuseNext("/api/profile/changeName", error);
    Queue("buy", &Shop::BuyName, "Anna", kPaid);
    ASSERT_TRUE(world.RunUntil([&] { return world.blocked == 1; }));
    ASSERT_TRUE(world.RunUntilIdle());
    // The count goes up when the screen is blocked and down when it is freed, so 0 also rules out
    // that it was freed twice.
    EXPECT_EQ(world.blocked, 0) << error;
  }
}

TEST_F(RequestQueueTest, GivesEachWriteAnIdThatItKeepsWhenTheTransferBreaks) {
  std::vector<std::string> addresses;
  HttpStandIn::answer = [&](const auto& question) {
    addresses.push_back(question.address);
    // The first transfer breaks after 0.2 seconds, later ones are answered. The id is part of the
    // address, so equal addresses mean the same id.
    return addresses.size() == 1 ? HttpStandIn::Reply{.error = "the line broke", .after = 0.2}
                                 : HttpStandIn::Reply{.text = "{}"};
  };
  Queue("buy", &Shop::BuyName, "Anna", kWrite);
  ASSERT_TRUE(world.RunUntil([&] { return !addresses.empty(); }));
  EXPECT_EQ(world.blocked, 0);
  ASSERT_TRUE(world.RunUntil([&] { return shop->answers == 1; }));
  shop->BuyName("Anna", kWrite);  // past the queue, whose entry is still at its head
  ASSERT_TRUE(world.RunUntilIdle());

  ASSERT_EQ(addresses.size(), 3u);
  EXPECT_EQ(addresses[0], addresses[1]);
  EXPECT_NE(addresses[1], addresses[2]);
  EXPECT_THAT(addresses, testing::Each(testing::HasSubstr("reqId=")));
}

TEST_F(RequestQueueTest, AWriteArrivesOnceHoweverSlowlyItsTransfersBreak) {
  practice::Player& player = world.LogIn();
  player.gold = 100'000;
  player.canChangeNameFree = false;
  double back = Clock::Real() + 8;
  // For eight seconds the server carries out what it hears but its answers get lost. Each loss
  // shows after 1.1 seconds, just when the queue has stopped waiting, so the repetitions have to
  // go on without it.
  world.server.trouble = [&](const auto&) {
    return Clock::Real() < back ? TestServer::Trouble{.isAnswerLost = true, .delay = 1.1} : TestServer::Trouble{};
  };
  Queue("buy", &Shop::BuyName, "Anna", kWrite);
  ASSERT_TRUE(world.RunUntil([&] { return world.isDialogOpen; }));
  EXPECT_TRUE(ActionManager::IsIdle()) << "the queue waits for one second";
  ASSERT_TRUE(world.RunUntil([&] { return shop->answers == 1; }));
  EXPECT_EQ(player.gold, 100'000 - kNamePrice);
  EXPECT_FALSE(world.isDialogOpen);
}

TEST_F(RequestQueueTest, WhoTapsAgainBeforeTheAnswerPaysOnce) {
  practice::Player& player = world.LogIn();
  player.canChangeNameFree = false;
  struct Case {
    double delay;
    std::vector<std::string> names;
    int prices;
  };
  // The taps come 1.4 seconds apart. With a delay of 4 they fall at 0, 1.4 and 2.8, all before the
  // answer, and count as one purchase. With 0.5 the answer is there before the second tap, which
  // therefore buys again.
  for (const auto& [delay, names, prices] : {
           Case{1.5, {"Anna", "Anna"}, 1}, Case{4, {"Anna", "Anna", "Anna"}, 1},
           Case{8, {"Anna", "Anna", "Anna", "Anna", "Anna"}, 1},
           Case{4, {"Anna", "Berta", "Anna"}, 3},  // whoever goes back to the first one means it
           Case{0.5, {"Anna", "Anna"}, 2},         // after the answer it's another wish
       }) {
    // The time-out follows the latest two answer times, so two quick ones wipe out what the slow
    // case before has left.
    for (int i = 0; i < 2; ++i) ActionManager::LastRequestsTime(0.1);  // the queue waits one second
    player.gold = 100'000;
    shop->answers = 0;
    world.server.delay = delay;
    for (const std::string& name : names) {
      player.name = "Nobody";  // the present name would cost nothing
      // A new number in each round makes these separate taps rather than several questions of one
      // tap.
      Cause::Following deed(Cause::Count());
      Queue("buy", &Shop::BuyName, name, kWrite);
      world.Run(1.4);
    }
    world.Run(10);
    EXPECT_EQ(player.gold, 100'000 - prices * kNamePrice) << delay << " " << names.size();
    EXPECT_EQ(shop->answers, prices) << delay << " " << names.size();
  }
  EXPECT_EQ(player.name, "Anna");
}

TEST_F(RequestQueueTest, WhoLogsInMeanwhileAndAsksForTheSameGetsItAndNoAnswerOfAnother) {
  auto buy = [&](practice::Player& player) {
    player.gold = 100'000;
    player.canChangeNameFree = false;
    Cause::Following tap(Cause::Count());
    Queue("buy", &Shop::BuyName, "Anna", kWrite);
    world.Run(2);
  };
  // Only the first purchase is slow. Its answer comes after six seconds, when the second player
  // has been logged in for about four.
  world.server.DelayNext("/api/profile/changeName", 6);
  practice::Player& first = world.LogIn();
  buy(first);
  practice::Player& second = world.LogIn();
  buy(second);
  EXPECT_EQ(second.gold, 100'000 - kNamePrice);
  world.Run(10);
  EXPECT_EQ(first.gold, 100'000 - kNamePrice);
  // Both have paid, but only the second player's answer is heard: the first one's belongs to a
  // session that is no longer the current one.
  EXPECT_EQ(shop->answers, 1);
}

TEST_F(RequestQueueTest, ATransferThatHangsLeavesNoDumbButton) {
  practice::Player& player = world.LogIn();
  player.gold = 100'000;
  player.canChangeNameFree = false;
  // The four taps are over after 4 × 1.4 = 5.6 seconds, long before this transfer would end. So
  // the answer that is heard comes from a later question, and still the price is taken once.
  world.server.DelayNext("/api/profile/changeName", 100);
  for (int i = 0; i < 4; ++i) {
    Cause::Following deed(Cause::Count());
    Queue("buy", &Shop::BuyName, "Anna", kWrite);
    world.Run(1.4);
  }
  EXPECT_EQ(shop->answers, 1);
  EXPECT_EQ(player.gold, 100'000 - kNamePrice);
}

TEST_F(RequestQueueTest, WhoTapsAgainHearsTheAnswerThoughTheServerIsStillAtTheFirstOne) {
  practice::Player& player = world.LogIn();
  player.gold = 100'000;
  player.canChangeNameFree = false;
  world.server.trouble = [first = true](const auto&) mutable {
    // The flag lives in the lambda and is true for one call: the first question takes six seconds,
    // the later ones get 501. The gold can therefore only come from the first answer, which the
    // repeated taps must not shut out.
    return std::exchange(first, false) ? TestServer::Trouble{.delay = 6} : TestServer::Trouble{.refusal = 501};
  };
  for (int i = 0; i < 4; ++i) {
    Cause::Following tap(Cause::Count());
    Queue("buy", &Shop::BuyName, "Anna", kWrite);
    world.Run(1.4);
  }
  world.Run(3);
  EXPECT_EQ(shop->gold, 100'000 - kNamePrice);
  EXPECT_GT(world.server.TimesAsked("/api/profile/changeName"), 1);
}

TEST_F(RequestQueueTest, ALateRefusalTakesNoAnswerFromThePaymentThatIsOnItsWay) {
  practice::Player& player = world.LogIn();
  player.gold = 100'000;
  player.canChangeNameFree = false;
  world.server.trouble = [](const auto& question) {
    // Only the purchase has a name. The avatars go out at 0 and are refused at 2, while the
    // purchase, sent at about 1.4, is answered at about 4.4. So the refusal arrives in the middle
    // of the payment's wait.
    return question.Has("name") ? TestServer::Trouble{.delay = 3} : TestServer::Trouble{.refusal = 500, .delay = 2};
  };
  Cause::Following tap(Cause::Count());
  Tap("/api/main/avatars");
  world.Run(1.4);  // the queue waits for one second
  Queue("buy", &Shop::BuyName, "Anna", kPaid);
  Tap("/api/main/cardsBacks");
  world.Run(6);
  EXPECT_EQ(shop->gold, 100'000 - kNamePrice);
}

TEST_F(RequestQueueTest, HearsEachAnswerOnceThoughAllTakeLongerThanTheQueueWaits) {
  world.LogIn();
  world.server.delay = 8;
  for (ExchangeKind kind : {kReadResend, kWriteResend, kPaid}) {
    shop->answers = 0;
    Queue("buy", &Shop::BuyName, "Anna", kind);
    EXPECT_TRUE(world.RunUntil([&] { return shop->answers == 1; }, 10)) << kind;
    EXPECT_TRUE(world.RunUntilIdle(2)) << kind;
    // Longer than the delay of eight seconds, so the answer to a repetition would have come in by
    // now and would be counted.
    world.Run(10);
    EXPECT_EQ(shop->answers, 1) << kind;
  }
}

TEST_F(RequestQueueTest, TheLatestOfTwoChangesArrivesLastThoughTheLineWasAway) {
  practice::Player& player = world.LogIn();
  player.gold = 100'000;
  double back = Clock::Real() + 4;
  world.server.trouble = [&](const auto&) {
    // Here the requests themselves get lost, so the server knows nothing of either name until the
    // line is back. Both are queued before that, at 0 and at 2 seconds, and "Anna" arriving after
    // "Berta" would undo the later wish.
    return TestServer::Trouble{.isRequestLost = Clock::Real() < back, .delay = 1.1};
  };
  for (const char* name : {"Anna", "Berta"}) {
    Queue(name, &Shop::BuyName, name, kWrite);
    world.Run(2);
  }
  ASSERT_TRUE(world.RunUntil([&] { return shop->answers == 2; }));
  EXPECT_EQ(player.name, "Berta");
}

TEST_F(RequestQueueTest, AWriteThatCannotArriveIsToldAndHoldsUpTheNextForAWhileOnly) {
  practice::Player& player = world.LogIn();
  player.gold = 100'000;
  world.server.trouble = [](const auto& question) {
    // "Anna" never reaches the server, while "Berta" gets through in three seconds. So the name
    // can only change once the queue stops holding the second write back for the first.
    bool isLost = question.Text("name") == "Anna";
    return TestServer::Trouble{.isRequestLost = isLost, .delay = isLost ? 0.5 : 3};
  };
  {
    Cause::Following tap(Cause::Count());
    Queue("buy", &Shop::BuyName, "Anna", kWrite);
  }
  world.Run(5);
  Queue("buy again", &Shop::BuyName, "Berta", kWrite);
  ASSERT_TRUE(world.RunUntil([&] { return player.name == "Berta"; }));
  ASSERT_TRUE(world.RunUntil([&] { return world.isDialogOpen && world.dialog.text == Loc::Get("invalid_id"); }));
  int asked = world.server.TimesAsked("/api/profile/changeName");
  // Once the player has been told, the write is given up: ten more seconds bring no further
  // question.
  world.Run(10);
  EXPECT_EQ(world.server.TimesAsked("/api/profile/changeName"), asked);
}

TEST_F(RequestQueueTest, WhoIsToldToTryAgainPaysOnceThoughTheServerHadHeard) {
  practice::Player& player = world.LogIn();
  player.gold = 100'000;
  player.canChangeNameFree = false;
  bool isWell = false;
  world.server.trouble = [&](const auto& question) {
    // The server changes the name and takes the price, but the player never hears of it. Reads are
    // answered, so the line as a whole doesn't count as broken.
    return isWell || !question.Has("name") ? TestServer::Trouble{}
                                           : TestServer::Trouble{.isAnswerLost = true, .delay = 1.1};
  };
  auto buy = [&](const char* name) {
    Cause::Following tap(Cause::Count());
    Queue("buy", &Shop::BuyName, name, kWrite);
  };
  buy("Anna");
  auto isTold = [&] { return world.isDialogOpen && world.dialog.text == Loc::Get("invalid_id"); };
  // At most 100 × 0.6 seconds, one minute, for the game to give the write up and say so.
  for (int i = 0; i < 100 && !isTold(); ++i) {
    Tap("/api/main/avatars");  // others get through
    world.Run(0.6);
  }
  ASSERT_TRUE(isTold());
  isWell = true;
  int prices = 0;
  // The first "Anna" is the wish that the server had already fulfilled, so the total is one price
  // and not two. The three after it are new wishes and cost one price each, the repeated "Anna"
  // included.
  for (const char* name : {"Anna", "Berta", "Anna", "Anna"}) {
    buy(name);
    world.Run(3);
    EXPECT_EQ(player.name, name);
    EXPECT_EQ(player.gold, 100'000 - ++prices * kNamePrice);
    player.name = "Nobody";  // the present name would cost nothing
  }
}

TEST_F(RequestQueueTest, AnAnswerThatWasOvertakenLeavesThePlayerAsTheNewerOneHasIt) {
  int gold = 0, news = 0;
  NetHooks::answers.player.Replace([&](const JSONObject& user) { gold = user.GetInt("gold"); });
  NetHooks::answers.news.Replace([&](const JSONObject&) { ++news; });
  HttpStandIn::answer = [](const auto& question) -> HttpStandIn::Reply {
    auto isFor = [&](const char* path) { return question.address.find(path) != std::string::npos; };
    // Answers carry the server's time, and the older one must not overwrite the player. This one,
    // from 100, arrives after two seconds; the quick one, from 101, is tapped at 1.3 and is there
    // before it.
    if (isFor("/slow")) return {.text = R"({"time":100,"user":{"gold":500}})", .after = 2};
    if (isFor("/late")) return {.text = R"({"time":100,"user":{"gold":500}})", .after = 3};
    if (isFor("/upgrade")) return {.text = R"({"time":60,"cardInfo":{},"user":{"gold":400}})"};  // it takes a minute
    if (isFor("/wrong")) return {.text = R"({"time":9000000000,"user":{"gold":7}})"};
    return {.text = R"({"time":101,"user":{"gold":400}})"};
  };
  auto tap = [&](const char* path) {
    Cause::Following deed(Cause::Count());
    Tap(path);
    world.Run(1.3);
  };
  tap("/slow");
  tap("/quick");
  EXPECT_EQ(gold, 400);
  EXPECT_EQ(news, 1);
  // The upgrade's 60 is a duration and not a moment. Taken for the newest time, it could let the
  // late answer from 100 bring the 500 gold back. Of the three only the quick answer brings news.
  for (const char* path : {"/late", "/quick", "/upgrade"}) tap(path);
  EXPECT_EQ(gold, 400);
  EXPECT_EQ(news, 2);
  // A time far in the future is not kept as the newest one, or the next answer, from 101, would
  // count as old and the gold would stay at 7.
  tap("/wrong");
  EXPECT_EQ(gold, 7);
  tap("/after");
  EXPECT_EQ(gold, 400);
}

TEST_F(RequestQueueTest, DoesNotReadAnAnswerThatWouldStopTheGame) {
  std::string text = "{\"cards\":[";
  while (text.size() < 5 << 20) text += "[],";
  // The text is sound JSON of more than 5 × 2^20 = 5,242,880 characters, about 1.7 million empty
  // lists, so it is not a syntax error that keeps the answer from being heard.
  HttpStandIn::answer = [&](const auto&) { return HttpStandIn::Reply{.text = text + "[]]}"}; };
  Tap("/api/main/cards");
  ASSERT_TRUE(world.RunUntilIdle());
  EXPECT_EQ(shop->answers, 0);
}

TEST_F(RequestQueueTest, DoesNotWaitForWorkThatAsksNothing) {
  int done = 0;
  // Work that sends no question gives the queue free at once. If each entry were waited for, only
  // one would be done in this time.
  for (const char* filter : {"a", "b", "c"}) Queue(filter, [&] { ++done; });
  world.Run(0.9);  // less than one time-out
  EXPECT_EQ(done, 3);
}

TEST_F(RequestQueueTest, DoesNotAskAgainForWhatCameLate) {
  int asked = 0;
  HttpStandIn::answer = [&](const auto&) {
    ++asked;
    return HttpStandIn::Reply{.text = R"({"user":{"gold":5}})", .after = 2};  // the queue waits one second
  };
  Queue("buy", &Shop::BuyName, "Anna", kPaid);
  ASSERT_TRUE(world.RunUntilIdle());
  // The answer takes twice as long as the queue waits, and still it is taken instead of being
  // asked for again.
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(shop->answers, 1);
}

/// A second answer would count for what the repetition asks by then, as for an automatic fight's next step.
TEST_F(RequestQueueTest, HearsOneAnswerHoweverCloseItComesToTheRepetition) {
  double after = 0;
  HttpStandIn::answer = [&](const auto&) {
    return HttpStandIn::Reply{.text = R"({"user":{"gold":5}})", .after = after};
  };
  auto buy = [&](double seconds) {
    after = seconds;
    shop->answers = 0;
    Queue("buy", &Shop::BuyName, "Anna", kWriteResend);
    world.RunUntilIdle();
    // The queue may be idle while a repetition is still out. Running for the length of one more
    // answer lets a second one come in and be counted.
    world.Run(seconds);
    return shop->answers;
  };
  // Goes forward frame by frame, so that the answer falls just before, upon and just after the
  // moment of the repetition.
  for (double seconds = 2.4; seconds < 3; seconds += Driver::kFrame) {
    for (int i = 0; i < 2; ++i) buy(0.1);  // after quick answers the queue waits one second
    EXPECT_EQ(buy(seconds), 1) << seconds;
  }
}

TEST_F(RequestQueueTest, HearsAllThatOneTapAskedFor) {
  // 1.7 seconds is longer than the queue waits, so the second question goes out before the first
  // is answered. As both belong to one tap, neither makes the other's answer obsolete.
  HttpStandIn::answer = [](const auto&) { return HttpStandIn::Reply{.text = R"({"user":{}})", .after = 1.7}; };
  {
    Cause::Following tap(Cause::Count());
    Tap("/api/main/avatars");
    Tap("/api/main/cardsBacks");
  }
  EXPECT_TRUE(world.RunUntil([&] { return shop->answers == 2; }));
}

TEST_F(RequestQueueTest, FollowsTheLatestTapOnTheSameButton) {
  world.LogIn();
  int followed = 0, latest = 0;
  for (int tap = 0; tap < 2; ++tap) {
    Cause::Following deed(latest = Cause::Count());
    Tap("/api/main/avatars");
    // The second tap finds this entry still waiting from the first one. When it runs, it has to
    // count as the work of the later tap.
    Queue("shop", [&] { followed = Cause::Current(); });
  }
  world.Run(1);
  EXPECT_EQ(followed, latest);
}

TEST_F(RequestQueueTest, FindsOutThatTheLineIsBackWhenNobodyAsks) {
  world.LogIn();
  ActionManager::RequestFailed(10);  // by a question that the queue had given up waiting for
  ASSERT_TRUE(world.isDialogOpen);
  // No tap and no queued question follows, so the dialog can only go if the game itself tries the
  // line.
  EXPECT_TRUE(world.RunUntil([&] { return !world.isDialogOpen; }));
}

TEST_F(RequestQueueTest, KeepsATapThatComesWhileAnotherQuestionIsOut) {
  world.LogIn();
  world.server.Practice().Next({.path = "/api/main/avatars", .delay = 0.5});
  Tap("/api/main/avatars");
  Tap("/api/main/cardsBacks");
  ASSERT_TRUE(world.RunUntilIdle());
  ASSERT_TRUE(world.RunUntil([&] { return world.server.TimesAsked("/api/main/cardsBacks") == 1; }));
  ASSERT_TRUE(world.RunUntil([&] { return shop->answers >= 1; }));
}

TEST_F(RequestQueueTest, LetsAMoveOvertakeWhatWaits) {
  std::vector<std::string> sent;
  auto add = [&](const std::string& filter, bool priority = false) {
    auto send = [&sent, filter] {
      sent.push_back(filter);
      // Makes the queue wait as if a question were out. No answer ever comes, so the queue goes on
      // by its time-out.
      ActionManager::AwaitAnswer();
    };
    if (priority) QueueFirst(filter, send);
    else Queue(filter, send);
  };
  add("chat");
  world.Run(0.5);  // in flight, never answered
  add("mail");
  add("shop");
  add("move", true);
  add("second move", true);
  add("map");
  add("third move", true);
  EXPECT_EQ(ActionManager::RequestsInList(), 3);
  ASSERT_TRUE(world.RunUntilIdle());
  // The moves keep the order in which they came. Mail, shop and map are never sent: a move clears
  // away what waits.
  EXPECT_THAT(sent, ElementsAre("chat", "move", "second move", "third move"));
}

TEST_F(RequestQueueTest, ForgetsWhatPilesUpButNotWhatIsOut) {
  int sent = 0;
  auto ask = [&] {
    ++sent;
    ActionManager::AwaitAnswer();
  };
  for (int i = 0; i < 6; ++i) Queue(std::to_string(i), ask);
  world.Run(0.3);
  ASSERT_EQ(sent, 1);
  Queue("last", [&] { ++sent; });
  // Entry 0 is out and stays; 1 to 5 were only waiting and are dropped when the seventh comes,
  // which leaves 0 and "last".
  EXPECT_EQ(ActionManager::RequestsInList(), 2);
  EXPECT_TRUE(ActionManager::HasRequest("0"));
}

TEST_F(RequestQueueTest, DropsTheAnswerOfWorkThatIsNoLongerWanted) {
  world.LogIn();
  world.server.Practice().Next({.path = "/api/main/avatars", .delay = 0.1});
  Tap("/api/main/avatars");
  ASSERT_TRUE(world.RunUntil([&] { return world.server.TimesAsked("/api/main/avatars") == 1; }));
  // The question has reached the server but its answer is still 0.1 seconds away, so the work is
  // withdrawn in between.
  ActionManager::Repeat();  // it was to be sent until it is answered
  QueueChoice("/api/main/avatars", &Shop::Look, "/api/main/avatars");
  ActionManager::UnActualizeRequest({"/api/main/avatars"});
  ASSERT_TRUE(world.RunUntilIdle());
  // Time for the late answer, and for any repetition, to show up.
  world.Run(3);
  EXPECT_EQ(shop->answers, 0);
  EXPECT_EQ(world.server.TimesAsked("/api/main/avatars"), 1);
}

TEST_F(RequestQueueTest, WaitsAsLongAsRecentAnswersTook) {
  EXPECT_EQ(ActionManager::TimeOutInterval(), 1);
  struct Case {
    double first, second, timeOut;
  };
  // The numbers fit the longer of the last two times plus a quarter of a second, kept between 1
  // and 6: 2 gives 2.25, 0.3 gives 1, and 9 gives 6. The 2 of the first case no longer counts in
  // the second.
  for (auto [first, second, timeOut] : {Case{0.4, 2, 2.25}, Case{0.1, 0.3, 1}, Case{9, 1, 6}}) {
    ActionManager::LastRequestsTime(first);
    ActionManager::LastRequestsTime(second);
    EXPECT_DOUBLE_EQ(ActionManager::TimeOutInterval(), timeOut);
  }
}

TEST_F(RequestQueueTest, GoesOnAfterARequestThatFails) {
  Problems::Expect("a screen is missing");
  int sent = 0;
  Queue("broken", [] { throw std::runtime_error("a screen is missing"); });
  // Fails in another way than the throwing entry before it: one text is given where three are
  // needed. Both have to leave the queue, or "sound" would never run.
  Queue(RequestTypes::FightPvP_MyMove, 1, ActionManager::Texts{"1"});  // needs three numbers
  Queue("sound", [&] { ++sent; });
  world.Run(2);
  EXPECT_EQ(sent, 1);
}

TEST_F(RequestQueueTest, TakesAnAnswerThatCameWhileThePhoneSlept) {
  world.LogIn();
  world.server.Practice().Next({.path = "/api/main/avatars", .delay = 0.05});
  Tap("/api/main/avatars");
  ASSERT_TRUE(world.RunUntil([&] { return world.server.TimesAsked("/api/main/avatars") == 1; }));
  // An hour passes in one step while the answer is on its way. By the clock the time-out is long
  // over at the next frame, and still the answer has to count.
  Clock::Advance(3600);
  ASSERT_TRUE(world.RunUntilIdle());
  EXPECT_EQ(shop->answers, 1);
}
