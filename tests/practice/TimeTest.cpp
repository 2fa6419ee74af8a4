/*
 * Runs a practice server whose clock stands still, so that time passes only where a test moves it,
 * and checks what depends on it: energy, premium, fights, arena tokens, event prizes, shop prices
 * and the calendar of occasions. A Visitor sends the requests, while the player's fields are read
 * or set directly through Self(). Because the time that passes is exact, an expectation can sit a
 * second or a few on either side of a boundary.
 */
#include "Visitor.h"
#include "practice/Calendar.h"
#include "practice/fight/Fights.h"

using namespace practice;

namespace {

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

}  // namespace

TEST(PracticeTime, AfterTwoDaysEnergyIsBackPremiumHasEndedAndTheCalendarHasMoved) {
  Server server({.situation = "veteran", .clock = StandingClock, .testServer = true});
  Visitor player(server);
  JSONObject before = player.User();
  ASSERT_EQ(before.GetInt("premiumId"), 1);

  // One second short of full has to leave the energy exactly one point below its maximum.
  server.Shift(before.GetInt("energyTimeFull") - 1);
  EXPECT_EQ(player.User().GetInt("energy"), before.GetInt("energyMax") - 1);

  // Read after the first shift, so that the difference in numbers counts the two days alone: 48
  // hours and 24 wars make one every two hours.
  Occasion war = OccasionOf(server.World(), "clanWar");
  JSONObject after = player.Ask("/api/admin/timer", {{"time", std::to_string(2 * kDay)}}).GetObject("user");
  EXPECT_EQ(after.GetInt("energy"), after.GetInt("energyMax"));
  EXPECT_EQ(std::pair(after.GetInt("premiumId"), after.GetInt("premiumEnd")), std::pair(0, 0));
  EXPECT_EQ(OccasionOf(server.World(), "clanWar").number, war.number + 24);
}

TEST(PracticeTime, EnergyGrowsTheSameAcrossThePremiumsEndWhetherOrNotThePlayerLooks) {
  auto energyAfter = [](int looks) {
    Server server({.situation = "veteran", .clock = StandingClock});
    Visitor player(server);
    player.Self().energy = 0;
    // A high maximum leaves room to grow; two counts that had both stopped at the cap would be
    // equal whatever their rates.
    player.Self().energyMax = 1000;
    player.Self().premiumUntil = server.World().Time() + 7200;
    player.User();
    for (int look = 0; look < looks; ++look) {
      // The number of looks has to divide 10800, or the total would fall short. One look takes
      // three hours in a single step across the premium's end at 7200; six take 1800 seconds each,
      // and the fourth falls right on that end.
      server.Shift(10'800 / looks);
      player.User();
    }
    return player.Self().energy;
  };
  EXPECT_EQ(energyAfter(1), energyAfter(6));
}

TEST(PracticeTime, AShiftLeavesARunningFightAlone) {
  Server server({.situation = "veteran", .seed = 1, .clock = StandingClock});
  Visitor player(server);
  player.Ask("/api/pvp/join", {{"bot", "1"}});
  std::string before = player.Ask("/api/pvp").Get("pvp").ToString();
  server.Shift(kDay);
  // The whole text is compared, so a countdown in it that had followed the clock would show as a
  // difference.
  EXPECT_EQ(player.Ask("/api/pvp").Get("pvp").ToString(), before);
}

TEST(PracticeTime, TheIceArenaPaysTheTokensItPromisedThoughItHasMeltedMeanwhile) {
  Server server({.situation = "ice-arena", .clock = StandingClock});
  Visitor player(server);
  // Asked while the arena is still open, since the kind of token decides which purse is counted
  // below.
  const bool hearts = player.Ask("/api/pvp/enter").GetInt("iceArenaRewardType") == 2;
  auto join = [&] { player.Ask("/api/pvp/join", {{"type", "7"}, {"bot", "1"}}); };
  auto tokensAfterAWin = [&] {
    player.Ask("/api/pvp");
    Referee& fight = *FightOf(player.Self());
    fight.Win(fight.SideOf(player.Self()));
    player.Ask("/api/pvp/close");
    return player.Self().TokensOf(hearts ? "hearts" : "snowflake");
  };
  join();
  // One second past the end: the first fight was joined before it, the second is joined after it.
  server.Shift(server.World().SecondsUntil(OccasionOf(server.World(), "iceArena").end) + 1);
  EXPECT_EQ(tokensAfterAWin(), 10);
  join();
  EXPECT_EQ(tokensAfterAWin(), 20) << "an open lobby still shows the ice: a usual fight would cost a star";
}

TEST(PracticeTime, GiftAndTrophyComeOnceEachTimeToWhoHelpedInIt) {
  const struct {
    const char *event, *prize;
    void (*help)(Visitor&);
  } cases[] = {{"newYear", "/api/main/getNewYearReward",
                [](Visitor& player) {
                  player.Self().tokens["toys"] = 1000;
                  player.Ask("/api/main/putToys");
                }},
               {"goblins", "/api/goblins/finalReward", [](Visitor& player) {
                  player.Ask("/api/goblins/join", {{"multiply", "1"}});
                  FightOf(player.Self())->PlayOut();
                }}};
  for (const auto& [event, prize, help] : cases) {
    SCOPED_TRACE(event);
    Server server({.situation = "veteran", .seed = 1, .clock = StandingClock});
    Visitor player(server);
    // Helping twice shows that the prize comes again with the next occasion, and the last turn
    // that an earlier help doesn't count for a later one.
    for (bool helps : {true, true, false}) {
      server.Shift(OccasionOf(server.World(), event, 1).start + 10 * kMinute - server.World().Time());
      if (helps) help(player);
      server.Shift(55 * kMinute);
      player.Ask("/api/main");  // pays what is left of the last time
      // Read after the late payment above, which would otherwise pass for the prize.
      const int gold = player.Self().gold;
      player.Ask(prize);
      const int paid = player.Self().gold;
      player.Ask(prize);
      // The first half says that gold came exactly when the player helped, the second that asking
      // again changed nothing.
      EXPECT_EQ(std::pair(paid > gold, player.Self().gold), std::pair(helps, paid));
    }
  }
}

TEST(PracticeTime, ADaysPriceHoldsForAMinuteLongerUnlessTheNextOneIsTold) {
  const struct {
    int seconds;  // after midnight
    bool looks;
    int price;  // of Bravery, which six tasks make cheap
  } cases[] = {{-5, false, 1}, {50, false, 1}, {50, true, 60}, {70, false, 60}};
  for (auto [seconds, looks, price] : cases) {
    Server server({.situation = "veteran", .clock = StandingClock});
    Visitor player(server);
    Game& world = server.World();
    JSONObject quests = JSONObject::Parse(R"({"daily": {"taken": [1, 2, 3, 4, 5, 6]}})");
    player.token = world.AddPlayer(JSONObject().Add("gold", 1000).Add("level", 10).Add("quests", quests)).token;
    // This look tells the player today's price. At 50 seconds past midnight it still holds, unless
    // a second look has told the new one; at 70 it is gone in any case.
    player.Ask("/api/shop");
    server.Shift(Tomorrow(world) - world.Time() + seconds);
    if (looks) player.Ask("/api/shop");
    player.Ask("/api/shop/buy_premium", {{"premiumId", "1"}, {"hours", "24"}});
    EXPECT_EQ(player.Self().gold, 1000 - price) << seconds;
  }
}

TEST(PracticeCalendar, AnEveningMeetsEverything) {
  Server server({.clock = StandingClock});
  std::set<std::string> missed = {"tournament", "championship", "clanWar",  "festival",
                                  "towers",     "halloween",    "valentine"};
  for (int time = 0; time < 2 * kHour; time += 10 * kMinute, server.Shift(10 * kMinute))
    std::erase_if(missed, [&](const std::string& name) { return OccasionOf(server.World(), name).isOn; });
  EXPECT_EQ(missed, std::set<std::string>{});
}

TEST(PracticeCalendar, BeginsWhereASituationSaysAndGoesOnToTheNextOccasion) {
  Server server({.clock = StandingClock});
  Game& game = server.World();
  BeginCalendar(game, JSONObject::Parse(R"({"at": "championship", "phase": "battle2", "minutes": 2})"));
  Occasion running = OccasionOf(game, "championship");
  EXPECT_EQ(running.phase, "battle2");
  EXPECT_EQ(running.phaseStart, game.Time() - 2 * kMinute);

  // The end itself no longer belongs to the occasion: at that very second the next number already
  // counts.
  server.Shift(game.SecondsUntil(running.end));
  Occasion next = OccasionOf(game, "championship");
  EXPECT_FALSE(next.isOn);
  EXPECT_EQ(next.number, running.number + 1);
  EXPECT_EQ(OccasionOf(game, "championship", -1).start, running.start);
}

TEST(PracticeCalendar, ATournamentBeginsAndGoesOnAtHalfHours) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor player(server);
  for (int time = 0; time < 2 * kHour; time += 10 * kMinute, server.Shift(10 * kMinute)) {
    JSONObject told = player.Ask("/api/main").GetObject("tournament");
    for (const char* key : {"start", "startToday"}) EXPECT_EQ(told.GetLong(key) % (30 * kMinute), 0) << key;
  }
}
