/*
 * Wages clan wars on a practice server from three seats, the hero, a mate of the same clan and a
 * rival, and checks signing up, gifts, rounds, time limits and pay. A Campaign holds the clock,
 * the server and the three visitors; a test moves `now` and then asks something, so that the
 * server acts on the new time. The usual order is Enlist, one Attend that leads to the
 * preparation, and another before each round. Fights are mostly decided through their Referee
 * instead of being played, and the outcome is read back from the server's answers.
 */
#include <set>

#include "Visitor.h"
#include "practice/clan/Clan.h"
#include "practice/fight/Fights.h"
#include "practice/war/War.h"

using namespace practice;

namespace {

// The gift test depends on these cards: 40 is refused as a gift because it fights, while 2, 4, 5
// and 6 are free to be given.
constexpr const char* kWarSquad = R"([{"position": 1, "cardId": 40}, {"position": 2, "cardId": 1},
                                      {"position": 3, "cardId": 3}, {"position": 4, "cardId": 7}])";

struct Campaign {
  // The order of the members matters: the server's clock reads `now`, and the visitors ask the
  // server for their tokens while they are built. The clock holds `this`, so a Campaign has to
  // stay where it was made; a copy's server would go on reading the old one's time.
  double now = StandingClock();
  Server server{{.situation = "clan-war", .clock = [this] { return now; }}};
  Visitor hero{server}, mate{server, "mate"}, rival{server, "rival"};

  static JSONObject StateOf(Visitor& who, const char* path = "/api/clanWar") {
    return who.Ask(path).GetObject("clanWar");
  }
  static int Enlist(Visitor& who, const char* squad = kWarSquad) {
    return who.ErrorOf("/api/clanWar/request", {{"cards", squad}});
  }
  int Give(Visitor& giver, Id to, int cardId) {
    return giver.ErrorOf("/api/clanWar/giveCard", {{"userId", std::to_string(to)}, {"cardId", std::to_string(cardId)}});
  }
  /// To the start that the hero is told of; those named are there.
  void Attend(std::vector<Visitor*> present) {
    // Those named ask one second before the start, so that the server sees them there in time, and
    // the hero asks at the start itself, so that the next step is taken. With an empty list nobody
    // asks in that last second.
    now = StateOf(hero).GetInt("start") - 1;
    for (Visitor* who : present) StateOf(*who);
    now += 1;
    StateOf(hero);
  }
  void LetHeroWin() {
    // The hero has to be in a fight already, as the pointer is used unchecked; an Attend that
    // leads to a round comes first.
    Referee& fight = *FightOf(hero.Self());
    fight.Win(fight.SideOf(hero.Self()));
  }
};

}  // namespace

TEST(PracticeWar, OnlyWhoMayAndComesInTimeIsSignedUp) {
  Campaign war;
  EXPECT_EQ(war.Enlist(war.hero, R"([{"position": 1, "cardId": 40}])"), 411);
  // With only fifteen cards left the mate is told of the obstacle in the state and gets a refusal
  // of its own kind, 403 instead of the 411 for an incomplete squad.
  war.mate.Self().cards.resize(15);
  EXPECT_EQ(war.StateOf(war.mate).GetInt("cantRequest"), 1);
  EXPECT_EQ(war.Enlist(war.mate), 403);

  int mates = war.StateOf(war.hero).GetInt("clanMembers");
  EXPECT_GT(mates, 0);
  EXPECT_EQ(war.Enlist(war.hero), 0);
  EXPECT_EQ(war.StateOf(war.hero).GetInt("clanMembers"), mates + 1);
  EXPECT_FALSE(war.hero.User().GetBoolean("inClanWar")) << "there is time for something else";
  // The start is asked for at the old time, before the exchange puts the clock 20 seconds ahead of
  // it. The old time is kept because the cancelling below has to happen while signing up is still
  // open.
  double now = std::exchange(war.now, war.StateOf(war.hero).GetInt("start") - 20);
  EXPECT_TRUE(war.hero.User().GetBoolean("inClanWar"));
  war.now = now;
  JSONObject cancelled = war.StateOf(war.hero, "/api/clanWar/cancel");
  EXPECT_EQ(cancelled.GetInt("status"), 0);
  EXPECT_EQ(cancelled.GetInt("clanMembers"), mates) << "the others still go";
  war.now += 5 * 60;
  EXPECT_EQ(war.Enlist(war.rival), 462);
}

TEST(PracticeWar, NobodyTakesTheChallengeOfWhoIsCalledIn) {
  Campaign war;
  war.Enlist(war.hero);
  // The challenge is made while the hero is signed up but still free; it is the approaching start
  // that closes it to the rival.
  Fields challenge{{"msgId", std::to_string(war.hero.Ask("/api/fight/addChatFight").GetLong("msgId"))}};
  war.now = war.StateOf(war.hero).GetInt("start") - 20;
  EXPECT_TRUE(war.hero.User().GetBoolean("inClanWar"));
  EXPECT_EQ(war.rival.ErrorOf("/api/fight/joinChatFight", challenge), 456);
}

TEST(PracticeWar, GiftsHaveTheirLimits) {
  Campaign war;
  for (Visitor* who : {&war.hero, &war.mate, &war.rival}) war.Enlist(*who);
  Id hero = war.hero.Self().id, mate = war.mate.Self().id;
  EXPECT_NE(war.Give(war.hero, mate, 2), 0) << "before the preparation";
  // Leads from signing up to the preparation, in which gifts are allowed.
  war.Attend({});
  EXPECT_NE(war.Give(war.hero, hero, 2), 0);
  EXPECT_NE(war.Give(war.hero, war.rival.Self().id, 2), 0);
  EXPECT_NE(war.Give(war.hero, mate, 40), 0) << "it fights";
  EXPECT_EQ(war.Give(war.hero, mate, 2), 0);
  EXPECT_NE(war.Give(war.hero, mate, 2), 0) << "twice";
  EXPECT_EQ(war.Give(war.hero, mate, 4), 0);
  EXPECT_NE(war.Give(war.hero, mate, 5), 0) << "two a day";
  // Five extra gifts would allow more than the one that follows, so the refusal of card 6 shows a
  // limit of three that they don't lift.
  war.hero.Self().State<war::Veteran>().extraGifts = 5;
  EXPECT_EQ(war.Give(war.hero, mate, 5), 0);
  EXPECT_NE(war.Give(war.hero, mate, 6), 0) << "three at most";
  EXPECT_EQ(war.StateOf(war.mate).GetArray("myCards").Length(), 3);

  // The clock counts seconds, so this is 22 minutes, enough to reach the second day's signing up.
  // Both enlist anew, and card 2, refused as a repetition before, can be given again.
  war.now += 22 * 60;
  for (Visitor* who : {&war.hero, &war.mate}) war.Enlist(*who);
  war.Attend({});
  EXPECT_EQ(war.Give(war.hero, mate, 2), 0) << "the second day";
}

TEST(PracticeWar, TwoDaysEndInOneRatingOneRewardAndASignForThoseWhoFought) {
  Campaign war;
  std::set<Id> opponents;
  for (int day : {1, 2}) {
    ASSERT_EQ(war.StateOf(war.hero).GetInt("type"), day);
    if (day == 1) war.Enlist(war.hero);
    else EXPECT_EQ(war.hero.ErrorOf("/api/clanWar/request"), 0) << "with the same squad";
    // This one leads to the preparation; those inside the loop lead to the three rounds.
    war.Attend({&war.hero});
    for (int round = 1; round <= 3; ++round) {
      war.Attend({&war.hero});
      ASSERT_EQ(war.StateOf(war.hero).GetInt("status"), 4);
      Referee& fight = *FightOf(war.hero.Self());
      // The set outlives the day, so six different opponents are needed over both. The hero is
      // taken to be on the first side, which makes the other one the opponent.
      EXPECT_TRUE(opponents.insert(fight.Other(fight.First()).fighter.userId).second) << "nobody is met twice";
      war.LetHeroWin();
    }
    EXPECT_EQ(war.StateOf(war.hero).GetInt("status"), 5);
    // After the first day the clock stops 30 seconds short of the next start, which still leaves
    // time for the second day's request at the top of the loop.
    war.now = war.StateOf(war.hero).GetInt("start") - (day == 1 ? 30 : 0);
    EXPECT_EQ(war.hero.ErrorOf("/api/clanWar/rewardFight", {{"gemId", "2"}}), 0) << "the gem waits beyond the day";
  }

  // The same prestige is added up in two ways, by log lines and by members, and both sums have to
  // match the clan's line in the rating.
  int logged = 0, ofMembers = 0;
  for (const JSONValue& line : war.StateOf(war.hero, "/api/clanWar/logs").GetArray("logs"))
    logged += JSONObject(line).GetInt("prestige");
  JSONObject results =
      war.hero.Ask("/api/clanWar/rating", {{"from", "1"}, {"limit", "30"}, {"way", "1"}}).GetObject("clanWar");
  for (const JSONValue& member : results.GetArray("ratingUsers")) ofMembers += JSONObject(member).GetInt("prestige");
  int place = results.GetObject("clanReward").GetInt("place");
  // Places count from 1 and the lines from 0.
  EXPECT_EQ(JSONObject(results.GetArray("rating").begin()[place - 1]).GetInt("prestige"), ofMembers);
  EXPECT_EQ(logged, ofMembers);

  int silver = war.hero.Self().silver;
  for (int twice = 0; twice < 2; ++twice) war.hero.Ask("/api/clanWar/reward");
  // Six wins at 3 each make 18, and 18 * 600 is 10800 silver, paid once although it is asked for
  // twice.
  EXPECT_EQ(war.hero.Self().silver, silver + 18 * 600);
  ASSERT_LE(place, 3);
  // The mate never signed up, so the clan's success gives them a smaller bonus on the same 1000
  // than the hero gets.
  EXPECT_TRUE(war.mate.Ask("/api/clan").GetObject("clan").GetObject("clanWarReward").GetBoolean("slacker"));
  EXPECT_GT(WithClanBonus(war.hero.Self(), Building::Mine, 1000), WithClanBonus(war.mate.Self(), Building::Mine, 1000));

  Dismiss(war.mate.Self());
  Admit(*ClanOf(war.hero.Self()), war.mate.Self());
  EXPECT_TRUE(war.mate.Self().State<Membership>().isSlacker) << "leaving and coming back earns no bonus";
}

TEST(PracticeWar, TheServerMovesForWhoseTimeIsUsedUpAndEndsTheFightWithItsRound) {
  Campaign war;
  war.Enlist(war.hero);
  war.Enlist(war.rival);
  war.Attend({});
  war.Attend({&war.hero, &war.rival});
  // Everything below needs the two to have met each other and not the computer.
  ASSERT_EQ(FightOf(war.hero.Self()), FightOf(war.rival.Self()));
  war::Bout& bout = *war.server.World().State<war::Wars>().running->BoutOf(war.hero.Self().id);
  bout.secondsLeft[bout.onTurn] = 0;
  // Both keep asking for 40 seconds without making a move, so the steps counted afterwards can
  // only be the server's.
  for (int asked = 0; asked < 8; ++asked, war.now += 5) {
    war.hero.Ask("/api/clanWar");
    war.rival.Ask("/api/clanWar");
  }
  JSONObject pvp = war.hero.Ask("/api/clanWar").GetObject("pvp");
  EXPECT_EQ(std::min(pvp.GetInt("moveTimeLeft"), pvp.GetInt("moveTimeLeftEnemy")), 0);
  EXPECT_GT(pvp.GetInt("countStep"), 0);
  // With the 40 seconds above this makes 386 since the round began; the fight has to be counted as
  // over though nobody finished it.
  war.now += 346;
  EXPECT_EQ(war.StateOf(war.hero).GetInt("countFight"), 1);
}

TEST(PracticeWar, WhoSignedUpAndComesLateStillHasAFight) {
  for (auto [meetsAPlayer, minutesLate] : {std::pair(false, 1), {false, 8}, {true, 1}, {true, 3}}) {
    SCOPED_TRACE(testing::Message() << minutesLate << (meetsAPlayer ? " against a player" : " against the computer"));
    Campaign war;
    war.Enlist(war.hero);
    if (meetsAPlayer) war.Enlist(war.rival);
    war::War& running = *war.server.World().State<war::Wars>().running;
    // Puts the last sight of the hero back to the day's entry, so that having just enlisted
    // doesn't pass for being there.
    running.soldiers.at(war.hero.Self().id).seenAt = running.Today().entry;
    // Worked out before the loop, because `nextAt` can move on while the rival's requests drive
    // the war.
    const double end = static_cast<double>(running.nextAt) + minutesLate * 60;
    for (; war.now < end; war.now += 5) war.rival.Ask("/api/main");
    const int status = war.StateOf(war.hero).GetInt("status");
    constexpr int kBetweenFights = 3, kFightIsReady = 4;
    // A minute late, the fight has to be ready. Later than that, the hero may also arrive between
    // two fights.
    EXPECT_TRUE(status == kFightIsReady || (minutesLate > 1 && status == kBetweenFights)) << status;
  }
}

TEST(PracticeWar, AFightForWhichNobodyHasTimeIsDecidedOnPoints) {
  Campaign war;
  war.Enlist(war.hero);
  war.Enlist(war.rival);
  war.Attend({});
  war.Attend({&war.hero, &war.rival});
  // Unlike the test with one empty clock, neither side has time left here, so 40 seconds of asking
  // are enough to end the fight, long before its round would.
  war.server.World().State<war::Wars>().running->BoutOf(war.hero.Self().id)->secondsLeft = {0, 0};
  for (int asked = 0; asked < 8; ++asked, war.now += 5) war.hero.Ask("/api/clanWar");
  EXPECT_EQ(war.StateOf(war.hero).GetInt("countFight"), 1);
}

TEST(PracticeWar, TheStaffStartOneBesideTheCalendarAndStopIt) {
  Campaign war;
  war.rival.Self().rank = Rank::Administrator;
  war.rival.Ask("/api/admin/startClanWar", {{"time", "120"}, {"time2", "20"}, {"type", "2"}, {"reward", "True"}});
  war.Enlist(war.hero);
  JSONObject state = war.StateOf(war.hero);
  EXPECT_EQ(std::tuple(state.GetInt("type"), state.GetInt("status"), state.GetInt("start")),
            std::tuple(2, 1, war.now + 120));
  // The first leads to the preparation, the second into a round, so that the stop below finds the
  // hero in the middle of a war.
  war.Attend({&war.hero});
  war.Attend({&war.hero});
  war.rival.Ask("/api/moder/addPrestige", {{"clanId", "1"}, {"prestige", "500"}, {"rewardUser", "False"}});
  EXPECT_EQ(war.StateOf(war.hero).GetInt("clanPrestige"), 500);
  war.rival.Ask("/api/admin/refreshClanWar");
  JSONObject user = war.hero.User();
  EXPECT_FALSE(user.GetBoolean("inClanWar") || user.GetBoolean("inFight"));
}

TEST(PracticeWar, WhoMeetsAnotherPlayerIsPaidForTheirOwnSideAlsoAfterLeavingTheSecondDay) {
  Campaign war;
  war.Enlist(war.hero);
  war.Enlist(war.rival);
  war.Attend({});
  // A win brings 30 and a defeat 5: two wins and a defeat give the hero 65, the reverse gives the
  // rival 40.
  for (bool heroWins : {true, true, false}) {
    war.Attend({&war.hero, &war.rival});
    Referee& fight = *FightOf(war.hero.Self());
    ASSERT_EQ(&fight, FightOf(war.rival.Self()));
    fight.Win(fight.SideOf(heroWins ? war.hero.Self() : war.rival.Self()));
  }
  EXPECT_EQ(war.StateOf(war.hero).GetInt("prestige"), 30 + 30 + 5);
  EXPECT_EQ(war.StateOf(war.rival).GetInt("prestige"), 5 + 5 + 30);

  war.now = war.StateOf(war.hero).GetInt("start") - 60;
  ASSERT_EQ(war.Enlist(war.hero), 0);
  // Signing up for the second day and withdrawing must not cost the first day's pay: 65 * 60 is
  // 3900 silver.
  war.hero.Ask("/api/clanWar/cancel");
  war.now += 3600;
  const int silver = war.hero.Self().silver;
  war.hero.Ask("/api/clanWar/reward");
  EXPECT_EQ(war.hero.Self().silver, silver + 65 * 60);
}

TEST(PracticeWar, WhoLeavesTheClanIsPaidForWhatTheyWonForIt) {
  for (bool joinsAnother : {false, true}) {
    Campaign war;
    war.Enlist(war.hero);
    war.Attend({&war.hero});
    war.Attend({&war.hero});
    war.LetHeroWin();
    // Asked between the win and the leaving, so that the server has dealt with the result while
    // the hero is still a member.
    war.StateOf(war.hero);
    war.hero.Ask("/api/clan/leaveClan");
    if (joinsAnother) Admit(*ClanOf(war.rival.Self()), war.hero.Self());
    const int silver = war.hero.Self().silver;
    war.now += 3600;
    // One win against the computer, 3 * 600 or 1800 silver, comes through the shop once the war is
    // over, whether or not the hero has a new clan by then.
    EXPECT_EQ(war.hero.Ask("/api/shop/special_sale_reward").GetObject("reward").GetInt("silver"), 3 * 600);
    EXPECT_EQ(war.hero.Self().silver, silver + 3 * 600);
  }
}

TEST(PracticeWar, WhoFightsForAnotherClanOnTheSecondDayTakesNothingFromTheFirst) {
  Campaign war;
  war.Enlist(war.hero);
  war.Attend({&war.hero});
  war.Attend({&war.hero});
  war.LetHeroWin();
  // What a member's clan is told: its prestige, and how many lines of its log are the hero's.
  auto seenBy = [&](Visitor& member) {
    const JSONObject told = war.StateOf(member, "/api/clanWar/logs");
    int byHero = 0;
    for (const JSONValue& line : told.GetArray("logs"))
      byHero += JSONObject(line).GetLong("userId") == war.hero.Self().id;
    return std::pair(told.GetInt("clanPrestige"), byHero);
  };
  war.hero.Ask("/api/clan/leaveClan");
  Admit(*ClanOf(war.rival.Self()), war.hero.Self());
  war.now += 22 * 60;
  const auto former = seenBy(war.mate), other = seenBy(war.rival);
  ASSERT_EQ(former.second, 1);
  ASSERT_EQ(war.Enlist(war.hero), 0);
  // Both pairs have to stay as they were: enlisting for the new clan neither takes the hero's line
  // from the old one nor carries it along.
  EXPECT_EQ(seenBy(war.mate), former);
  EXPECT_EQ(seenBy(war.rival), other);
}

TEST(PracticeWar, APrizeThatNobodyTookOutlastsTheNextWarAndGrowsWithTheOneAfterIt) {
  Campaign war;
  war.rival.Self().rank = Rank::Administrator;
  // Wages a whole war of one day and three rounds, then returns the silver that waits for the
  // hero, without taking it.
  auto wage = [&](bool takesPart) {
    war.rival.Ask("/api/admin/startClanWar", {{"time", "120"}, {"time2", "20"}, {"type", "2"}, {"reward", "True"}});
    if (takesPart) war.Enlist(war.hero);
    war.Attend({&war.hero});
    for (int round = 0; round < 3; ++round) {
      war.Attend({&war.hero});
      if (takesPart) war.LetHeroWin();
    }
    war.now += 3600;
    return war.StateOf(war.hero, "/api/clanWar/rating").GetObject("finishReward").GetInt("silver");
  };
  const int won = wage(true);
  EXPECT_GT(won, 0);
  // The war without the hero stands between two with them: the first prize has to survive it, and
  // the third war has to add to it and not replace it.
  wage(false);
  EXPECT_EQ(wage(true), 2 * won);
  const int silver = war.hero.Self().silver;
  war.hero.Ask("/api/clanWar/reward");
  EXPECT_EQ(war.hero.Self().silver, silver + 2 * won);
}

TEST(PracticeWar, APrizeThatWaitsIsHandedOverByTheShopToWhoIsInNoClan) {
  Campaign war;
  war.Enlist(war.hero);
  war.Attend({&war.hero});
  war.Attend({&war.hero});
  war.LetHeroWin();
  war.now += 3600;
  const int prize = war.StateOf(war.hero).GetObject("finishReward").GetInt("silver"), silver = war.hero.Self().silver;
  ASSERT_GT(prize, 0);
  war.hero.Ask("/api/clan/leaveClan");
  EXPECT_EQ(war.hero.Ask("/api/shop/special_sale_reward").GetObject("reward").GetInt("silver"), prize);
  // After the shop has paid, the usual way must find nothing left; otherwise the prize would be
  // counted twice below.
  war.hero.Ask("/api/clanWar/reward");
  EXPECT_EQ(war.hero.Self().silver, silver + prize);
}
