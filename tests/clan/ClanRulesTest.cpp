/*
 * Checks the clan rules on the practice server itself, with visitors who send requests and no
 * client in between. Clanmates puts both players into clan 1, and the tests compare error codes
 * and answers with the server's own data. Each rank and each building level gets a fresh world,
 * while the requests within one world build on those before them.
 */
#include <gtest/gtest.h>

#include "Outplay.h"
#include "practice/Visitor.h"
#include "practice/clan/Clan.h"

using enum practice::ClanRank;

namespace {

/// Two players without a client, both long in the first clan: the hero as a general, the rival as a recruit.
struct Clanmates {
  // Stands before the visitors because members are initialised in the order of declaration and
  // both visitors take the server.
  practice::Server server{{.situation = "rivals", .seed = 1, .clock = StandingClock}};
  Visitor hero{server}, rival{server, "rival"};

  explicit Clanmates(practice::ClanRank rank = General) {
    Admit(Clan(), hero.Self(), rank);
    Admit(Clan(), rival.Self());
    server.World().KeepChanges();
    // An hour outlasts the probation in which a newcomer may not deposit; the rights below begin
    // with a deposit by the hero.
    server.Shift(3600);
  }
  practice::Clan& Clan() { return *server.World().Find<practice::Clan>(1); }
  // Gives the first member of that rank as the text of an id, ready for a request field, or an
  // empty text if nobody holds it.
  std::string MemberOfRank(practice::ClanRank rank) {
    for (practice::Id id : Clan().members)
      if (server.World().PlayerById(id)->State<practice::Membership>().rank == rank) return std::to_string(id);
    return "";
  }
};

}  // namespace

TEST(ClanRules, EachRankMayDoItsOwnAndNothingElse) {
  for (practice::ClanRank rank : {Recruit, Veteran, General, Marshal, Leader}) {
    Clanmates world(rank);
    // The ids are taken before the first request, since the rows change ranks and remove members:
    // the same recruit is first given another rank and then kicked by the same id.
    const std::string recruit = world.MemberOfRank(Recruit), veteran = world.MemberOfRank(Veteran),
                      general = world.MemberOfRank(General), marshal = world.MemberOfRank(Marshal);
    const struct {
      practice::ClanRank least;
      const char* operation;
      practice::Fields fields = {};
    } rights[] = {
        {Recruit, "addSilver", {{"silver", "10"}}},
        {Recruit, "treasury", {{"type", "0"}, {"sort", "gold"}}},
        {Recruit, "takeTask", {{"taskId", "1"}}},
        {Recruit, "requestTower", {{"position", "3"}}},
        {General, "build", {{"buildId", "1"}}},
        {General, "reception"},
        {General, "wantList"},
        {General, "clearReception", {{"userId", "0"}}},
        {General, "notify", {{"notify", "Hello"}}},
        {General, "changeAbout", {{"about", "Hello"}}},
        {General, "changeRank", {{"userId", recruit}, {"rankId", "3"}}},
        {General, "kickUser", {{"userId", recruit}}},
        {Marshal, "changeRank", {{"userId", veteran}, {"rankId", "2"}}},
        {Marshal, "kickUser", {{"userId", general}}},
        {Marshal, "changeName", {{"name", "Ash Watch"}}},
        {Marshal, "changeAvatar", {{"avatarId", "7"}}},
        {Marshal, "changeLang", {{"language", "DE"}}},
        {Marshal, "changeEntryType", {{"entryType", "1"}}},
        {Leader, "kickUser", {{"userId", marshal}}},
        {Recruit, "leaveClan"},
    };
    // The order of the rows matters: leaveClan comes last, because the hero has no rank in the
    // clan after it.
    for (int row = 0; const auto& [least, operation, fields] : rights) {
      int error = world.hero.ErrorOf(std::string("/api/clan/") + operation, fields);
      // Checks both directions: a general must succeed with notify and must fail with changeName,
      // which takes a marshal.
      EXPECT_EQ(error == 0, SeniorityOf(rank) >= SeniorityOf(least))
          << "rank " << static_cast<int>(rank) << ", row " << row << ": " << operation << " gave " << error;
      ++row;
    }
  }
}

TEST(ClanRules, TwoSeeOneTreasuryUntilOneIsKicked) {
  Clanmates world;
  auto seenBy = [](Visitor& visitor) { return visitor.Ask("/api/clan", {{"clanId", "1"}}).GetObject("clan"); };
  std::int64_t silver = world.Clan().silver;
  world.rival.Ask("/api/clan/addSilver", {{"silver", "1000"}});
  // Building 1 costs 65,000 silver here, so after the gift of 1000 both members must see the
  // treasury 64,000 lower.
  world.hero.Ask("/api/clan/build", {{"buildId", "1"}});
  for (Visitor* member : {&world.hero, &world.rival})
    EXPECT_EQ(seenBy(*member).GetLong("silver"), silver + 1000 - 65'000);

  world.hero.Ask("/api/clan/kickUser", {{"userId", std::to_string(world.rival.Self().id)}});
  EXPECT_FALSE(world.rival.User().ContainsKey("clanInfo"));
  EXPECT_FALSE(seenBy(world.rival).ContainsKey("silver"));
  EXPECT_EQ(world.rival.ErrorOf("/api/clan/addSilver", {{"silver", "1000"}}), 435);
  EXPECT_EQ(world.rival.ErrorOf("/api/clan/treasury", {{"type", "0"}, {"sort", "gold"}}), 435);
}

TEST(ClanRules, BuildingsAddWhatTheyPromise) {
  using enum practice::Building;
  struct Gains {
    int experience, training, items, silver;
  };
  // The same dice each time, so that only the buildings make a difference.
  auto gainsWith = [](int level) {
    Clanmates world;
    world.Clan().buildings = {{Unity, level}, {Wisdom, level}, {Altar, level}, {Mine, level}};
    world.server.World().KeepChanges();
    Visitor& hero = world.hero;
    auto fight = [&](practice::Fields fields) {
      hero.Ask("/api/pvp/join", std::move(fields));
      Outplay(hero.Self());
    };
    Gains gains{};
    gains.training = JSONObject(*hero.Ask("/api/shop").GetArray("buyCards").begin()).GetInt("exp");
    // A fight may bring no silver, so up to ten are fought until one does.
    for (int silver = hero.Self().silver, tries = 0; gains.silver == 0 && tries < 10; ++tries) {
      fight({{"bot", "1"}});
      gains.silver = hero.Self().silver - silver;
    }
    constexpr int kItem = 3;
    int experience = hero.Self().exp, items = hero.Self().ItemsOf(kItem);
    for (int i = 0; i < 12; ++i) {
      world.server.Shift(3600);
      fight({{"bossId", "7"}});
      // Experience is compared for the first boss fight alone, items over all twelve.
      if (i == 0) gains.experience = hero.Self().exp - experience;
    }
    gains.items = hero.Self().ItemsOf(kItem) - items;
    return gains;
  };
  Gains plain = gainsWith(0), raised = gainsWith(25);
  // Without this, ten unpaid fights on both sides would pass the comparison of silver below, as 0
  // equals 0 * 1.5.
  ASSERT_GT(plain.silver, 0);
  // Level 25 is worth half again the experience and silver. The tolerances take up the rounding to
  // whole numbers: 33 would become 49.5.
  EXPECT_NEAR(raised.experience, plain.experience * 1.5, 2);
  EXPECT_NEAR(raised.training, plain.training * 1.625, 1);
  EXPECT_NEAR(raised.silver, plain.silver * 1.5, 1);
  EXPECT_GT(raised.items, plain.items);
}
