/*
 * Checks the players that CompanyOf lists in the "veteran" world. The first test examines them one
 * by one, the others reach them from outside, through the same paths that a visitor's game asks.
 * Server holds the world, Visitor asks it for one player, and the tests then compare the answers
 * with the players that the world stores.
 */
#include "practice/company/Company.h"

#include <set>

#include "Visitor.h"
#include "practice/arena/Arena.h"
#include "practice/arena/Duels.h"
#include "practice/fight/Fights.h"
#include "practice/profile/Names.h"

namespace practice {

TEST(Company, FillsEveryLeagueWithPlayersWhoCanFight) {
  Server server({.situation = "veteran"}), other({.situation = "veteran", .seed = 2});
  Game& game = server.World();
  ASSERT_EQ(CompanyOf(game).size(), 140u);
  std::set<int> leagues;
  for (Id id : CompanyOf(game)) {
    const Player& member = game.Players().at(id);
    leagues.insert(member.State<Standing>().league);
    EXPECT_FALSE(CheckName(member, member.name)) << member.name;
    EXPECT_EQ(AsFighter(member).cards.Length(), 4) << member.name;
    // The two servers differ only in their seed, so ids and names must not depend on it. An id
    // unknown to the other world makes at() throw.
    EXPECT_EQ(member.name, other.World().Players().at(id).name);
  }
  EXPECT_EQ(leagues.size(), 26u);
  EXPECT_EQ(Visitor(server).Ask("/api/pvp/enter").GetArray("pvpRating").Length(), 100);
}

TEST(Company, AnOpponentIsOneOfThemFromAboutThePlayersLeague) {
  Server server({.situation = "veteran"});
  Visitor hero(server);
  JSONObject pvp = hero.Ask("/api/pvp/join", {{"bot", "1"}}).GetObject("pvp");
  const Player& opponent = server.World().Players().at(pvp.GetLong("enemyId"));
  EXPECT_TRUE(IsInCompany(opponent));
  EXPECT_EQ(pvp.GetString("enemyName"), opponent.name);
  EXPECT_NEAR(pvp.GetObject("enemyLeague").GetInt("leagueId"), pvp.GetObject("league").GetInt("leagueId"), 1);
  auto level = [&](const char* side) { return JSONObject(pvp.GetArray(side).First()).GetInt("level"); };
  EXPECT_EQ(level("target"), level("me"));
}

TEST(Company, ChallengesAlsoWhoReadsTheChatWithAnEmptyPlaceInTheSquad) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor hero(server);
  hero.Self().SquadById(hero.Self().squad).cards[1] = 0;
  server.World().KeepChanges();
  hero.Ask("/api/chat");
  server.Shift(3600);
  hero.Ask("/api/chat");
  // Two reads of the chat an hour apart must leave exactly one duel, even with the second place
  // empty.
  EXPECT_EQ(server.World().All<Duel>().size(), 1u);
}

}  // namespace practice
