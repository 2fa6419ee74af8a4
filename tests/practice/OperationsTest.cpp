/*
 * Sends requests to practice servers in the same process and checks who may call an operation,
 * which error comes back and what is left changed in the world. Visitor plays a phone with a
 * token, and Self gives the server's own player object, so tests can set and read state past the
 * requests. Extra operations are registered by a local Area, which has to be made before the
 * Server and outlive its use. Where whole worlds are compared as text, the clock stands still, so
 * that passing time cannot cause a difference.
 */
#include <gmock/gmock.h>

#include <random>

#include "Visitor.h"
#include "practice/Area.h"
#include "practice/DataFiles.h"
#include "practice/Paging.h"

using namespace practice;

namespace {

constexpr int kForbidden = 403, kBadRequest = 407;

// Defined by exclusion: whatever is neither for anybody nor for players counts, Tester included,
// so a rank added to Who later is covered without a change here.
bool IsForStaff(const Operation& operation) { return operation.who != Who::Anybody && operation.who != Who::Player; }

struct Note {
  Id id = 0;
  KEPT(id)
};

// Makes several kinds of change before it fails: to the player, to the objects, to the time and,
// by looking up the new name, to whatever the game remembers about names. With the field "throws"
// it ends in an exception, otherwise in a refusal, so one operation serves both ways of failing.
void ChangeEverything(Call& call) {
  call.player.gold = 0;
  call.player.name = "Changed";
  call.game.Add(Note{});
  call.game.Shift(100);
  call.game.PlayerByName("Changed");
  if (call.question.Flag("throws")) throw std::runtime_error("broken");
  call.Refuse(Error::ClanFull);
}

}  // namespace

TEST(PracticeRights, EveryStaffPathRefusesAPlainPlayer) {
  Server server({.situation = "veteran"});
  Visitor player(server);
  for (const auto& [path, operation] : Area::Operations()) {
    // The path is looked at besides the declared rank, so that an operation under /api/admin or
    // /api/moder that is declared for players by mistake is still expected to refuse them.
    if (!IsForStaff(operation) && !path.starts_with("/api/admin") && !path.starts_with("/api/moder")) continue;
    EXPECT_EQ(player.ErrorOf(std::string(path)), kForbidden) << path;
    // A player's own token, sent as adminToken, must not raise them either.
    EXPECT_EQ(player.ErrorOf(std::string(path), {{"adminToken", player.token}}), kForbidden) << path;
  }
}

TEST(PracticeRights, EachRankGetsWhatIsMeantForIt) {
  Area area{{{"/test/ban", Accept, Who::Moderator, Right::Ban},
             {"/test/give", Accept, Who::Moderator, Right::GiveResources},
             {"/test/support", Accept, Who::Support},
             {"/test/admin", Accept, Who::Administrator},
             {"/test/tester", Accept, Who::Tester}}};
  // Returns the names that answered without an error, in list order, each followed by a space. One
  // string thus shows what is allowed and what is not: "ban " for the moderator means that give,
  // support, admin and tester were refused.
  auto allowed = [](const char* situation, bool testServer) {
    Server server({.situation = situation, .testServer = testServer});
    std::string paths;
    for (std::string name : {"ban", "give", "support", "admin", "tester"})
      if (Visitor(server).ErrorOf("/test/" + name) == 0) paths += name + " ";
    return paths;
  };
  EXPECT_EQ(allowed("beginner", true), "tester ");
  EXPECT_EQ(allowed("moderator", false), "ban ");
  // The tester path is missing here: unlike the beginner's server, this one is not started with
  // testServer.
  EXPECT_EQ(allowed("admin", false), "ban give support admin ");
}

TEST(PracticeRights, ActingAsAnotherPlayerNeedsTheRightToIt) {
  Server server({.situation = "moderator"});
  Visitor moderator(server), offender(server, "offender");
  // The adminToken must belong to a known player, and being a moderator is not enough: both cases
  // give 403 until the right canLoginAsUser is there.
  EXPECT_EQ(offender.ErrorOf("/api/main", {{"adminToken", "invented"}}), kForbidden);
  EXPECT_EQ(offender.ErrorOf("/api/main", {{"adminToken", moderator.token}}), kForbidden);
  // Self is the live player, so the right counts from the next request on. The answer then shows
  // the player of the token, not the one of the adminToken.
  moderator.Self().rights.insert("canLoginAsUser");
  JSONObject answer = offender.Ask("/api/main", {{"adminToken", moderator.token}});
  EXPECT_FALSE(answer.ContainsKey("error"));
  EXPECT_EQ(answer.GetObject("user").GetString("name"), "Grimble");
}

TEST(PracticeAreas, APathRegisteredTwiceIsAnError) {
  // Making the Area does not throw yet; the clash with the path that is already registered comes
  // out when a Server is made.
  Area twice{{{"/api/main", Accept}}};
  EXPECT_THROW(Server{}, std::logic_error);
}

TEST(PracticeAreas, AnOperationThatRefusesOrFailsChangesNothing) {
  Area area{{{"/test/change", ChangeEverything}}};
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor player(server);
  // One visit goes ahead of the snapshot, so that whatever a first visit changes is already in it
  // and is not blamed on the failing operation.
  player.User();
  std::string before = server.World().Dump().ToString();

  JSONObject refusal = player.Ask("/test/change");
  EXPECT_EQ(refusal.GetInt("error"), 430);
  // The refusal still carries the player, with the gold from before the operation set it to 0.
  EXPECT_EQ(refusal.GetObject("user").GetInt("gold"), 12450);
  // Asked of the server directly, because the Reply holds the text of the failure beside the
  // answer.
  Reply failure = server.Ask({"/test/change", {{"token", player.token}, {"throws", "1"}}});
  EXPECT_EQ(JSONObject::Parse(failure.text).GetInt("error"), 500);
  EXPECT_EQ(failure.failure, "/test/change: broken");
  EXPECT_EQ(server.World().Dump().ToString(), before);
  // Checked apart from the dump, since the operation looked this name up while it was in force,
  // and no memory of that may remain.
  EXPECT_EQ(server.World().PlayerByName("Changed"), nullptr);
}

TEST(PracticeRequests, BadOnesAreRefusedAndChangeNothing) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor player(server);
  // Puts the player into a fight, so that the two /api/pvp/move cases meet a running one.
  player.Ask("/api/pvp/join", {{"bot", "1"}});
  std::string before = server.World().Dump().ToString();
  // Fields that cannot be read or are out of range give 407, while card lists that read well but
  // make no deck, such as card 3 at two positions, give 409. The avatar id 99999999999 does not
  // fit 32 bits, and countStep 2147483647 is the largest int, so one more would overflow.
  const std::tuple<const char*, Fields, int> cases[] = {
      {"/api/main/set_deck", {{"cards", R"([{"position": "first", "cardId": 1}])"}}, kBadRequest},
      {"/api/main/set_deck", {{"cards", "{"}}, kBadRequest},
      {"/api/main/set_deck", {{"cards", R"([{"position": 1, "cardId": 3}, {"position": 2, "cardId": 3}])"}}, 409},
      {"/api/main/set_deck", {{"cards", R"([{"position": 1, "cardId": 90}])"}}, 409},
      {"/api/main/autoTeam", {{"deckId", "-1"}}, kBadRequest},
      {"/api/profile/changeName", {{"name", "Ab\xFF\xFE"}}, kBadRequest},
      {"/api/profile/changeActiveCardsBack", {{"backId", "5"}}, kBadRequest},
      {"/api/profile/avatar", {{"avatarId", "99999999999"}}, kBadRequest},
      {"/api/pvp/move", {{"from", "1"}, {"action", "1"}, {"countStep", "2147483647"}}, kBadRequest},
      {"/api/pvp/move", {{"from", "1"}, {"action", "1"}, {"targets", R"(["a"])"}}, kBadRequest},
      {"/api/log/error", {{"text", std::string(3 << 20, 'x')}}, kBadRequest},
  };
  for (const auto& [path, fields, error] : cases) {
    // The message is cut to 80 characters because the last case carries a text of 3 MiB.
    EXPECT_EQ(player.ErrorOf(path, fields), error) << path << " " << fields[0].second.substr(0, 80);
    // Stops at the first change, as the later cases are compared with the same snapshot.
    ASSERT_EQ(server.World().Dump().ToString(), before) << path;
  }
}

TEST(PracticeRequests, NoOperationFailsOnNonsense) {
  const std::vector<std::string> names = {"id",     "userId", "cardId", "deckId",   "cards",   "name",     "type",
                                          "from",   "action", "count",  "position", "targets", "avatarId", "spellId",
                                          "bossId", "page",   "limit",  "itemId",   "time",    "language", "countStep"};
  const std::vector<std::string> values = {"",  "0",          "1",           "3",        "-1",
                                           "9", "2147483647", "-2147483648", "[1,9,-4]", "[1,1,1,1,1,1,1,1,1,1,1,1]"};
  Server server({.situation = "admin", .seed = 1, .clock = StandingClock, .testServer = true});
  Visitor player(server);
  // Fixed seeds here and in the server bring the same combinations in every run, so a failure can
  // be repeated.
  std::minstd_rand chance(1);
  for (const auto& [path, operation] : Area::Operations()) {
    // An operation tried earlier may have ended the fight, so joining is asked for again before
    // each path.
    player.Ask("/api/pvp/join", {{"bot", "1"}});
    for (int attempt = 0; attempt < 8; ++attempt) {
      Fields fields;
      for (const std::string& name : names)
        if (chance() % 2) fields.emplace_back(name, values[chance() % values.size()]);
      EXPECT_TRUE(player.Ask(std::string(path), fields)) << path;
    }
  }
}

TEST(PracticeRequests, EachTapOfALongDayIsPaidOnceThoughItIsSentTwice) {
  constexpr int kPrice = 40;
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor player(server);
  int gold = player.Self().gold;
  for (int tap = 1; tap <= 50; ++tap) {
    Fields request = {{"reqId", "tap-" + std::to_string(tap)}, {"packId", "1"}};
    for (int sent = 0; sent < 2; ++sent) player.Ask("/api/shop/buyKeys", request);
    // The expectation drops by 40 inside the assertion, once per tap and not per request: after
    // tap 2 it is 80 lower, though four requests were sent.
    ASSERT_EQ(player.Self().gold, gold -= kPrice) << tap;
  }
}

TEST(PracticeRequests, ARememberedAnswerIsOnlyItsOwnPlayers) {
  Server server({.situation = "rivals"});
  Visitor hero(server), rival(server, "rival");
  Fields request = {{"reqId", "tap-1"}, {"avatarId", "8"}};
  hero.Ask("/api/profile/avatar", request);
  // Both players use the same reqId. The rival must get an answer of their own and the avatar with
  // it, and the request without a token must get error 400, not a remembered answer.
  EXPECT_EQ(rival.Ask("/api/profile/avatar", request).GetObject("user").GetString("name"), "Isolde");
  EXPECT_EQ(rival.Self().avatarId, 8);
  EXPECT_EQ(JSONObject::Parse(server.Answer("/api/profile/avatar", request)).GetInt("error"), 400);
}

TEST(PracticeRequests, ReadRepeatedFieldsAndLongNumbers) {
  // The id is beyond 32 bits, so Long reads it and Number throws. A list may come as a repeated
  // field or as one bracketed text, %5B3,4%5D being [3,4]. The plus turns into a space, and the
  // cut-off %2 at the end stays as it is.
  Question question{"", ReadFields("id=5000000000&card=1&card=2&list=%5B3,4%5D&text=a+b%2"), {}};
  EXPECT_EQ(question.Long("id"), 5'000'000'000);
  EXPECT_THROW(question.Number("id"), BadRequest);
  EXPECT_THAT(question.Numbers("card"), testing::ElementsAre(1, 2));
  EXPECT_THAT(question.Numbers("list"), testing::ElementsAre(3, 4));
  EXPECT_EQ(question.Text("text"), "a b%2");
}

TEST(PracticePaging, GivesThePartThatIsAskedFor) {
  const std::vector<Id> ids = {90, 80, 70, 60, 50};
  // With way=1 the part goes on behind "from", which need not be in the list: 75 starts at 70.
  // With way=-1 it holds the nearest ones before it, still in list order: 60 gives 80 and 70. A
  // page number far too high gives the last page.
  const std::pair<const char*, const char*> cases[] = {
      {"from=0&way=1&limit=2", "[90,80]"},     {"from=80&way=1&limit=2", "[70,60]"},
      {"from=75&way=1&limit=9", "[70,60,50]"}, {"from=60&way=-1&limit=2", "[80,70]"},
      {"from=90&way=-1&limit=2", "[]"},        {"page=1&pageCount=2", "[90,80,70,60]"},
      {"page=2147483647&pageCount=3", "[50]"}};
  for (auto [query, expected] : cases) {
    Question question{"", ReadFields(query)};
    // The last argument of ByPages is the page size: with 2, page=1&pageCount=2 covers two pages
    // and so four ids, and five ids end in a third page that holds only 50.
    Slice slice = question.Has("page") ? Slice::ByPages(question, ids.size(), 2)
                                       : Slice::ByIds(question, ids, Slice::NewestFirst);
    EXPECT_EQ(slice.Of(ids, std::identity()).ToString(), JSONArray::Parse(expected).ToString()) << query;
  }
}

TEST(PracticeSituations, EachCanBeSetUpAndEntered) {
  for (const std::string& name : SituationNames("practice/data")) {
    Server server({.situation = name, .handsOutPlayers = true});
    Visitor player(server);
    std::string hero = player.token;
    player.token = player.Ask("/api/auth/trackInstall").GetString("token");
    // A situation may come without a hero; the token is then empty and there is nothing to
    // compare.
    if (!hero.empty()) EXPECT_EQ(player.token, hero) << name;
    EXPECT_NE(player.Ask("/api/auth/trackInstall").GetString("token"), player.token) << name << ": two play one hero";
    for (const char* path : {"/api/main", "/api/main/user_cards"})
      EXPECT_TRUE(player.Ask(path).ContainsKey("user")) << name << path;
    // A rule for the data: a player who lacks a card must hold fewer shards of it than make a
    // whole card.
    for (const auto& [id, owner] : server.World().Players())
      for (auto [cardId, count] : owner.shards)
        EXPECT_TRUE(owner.FindCard(cardId) || count < Catalog::kShardsOfACard)
            << name << ": " << count << " shards have long been card " << cardId;
  }
  EXPECT_THROW(Server({.situation = "../data/cards"}), std::runtime_error);
}
