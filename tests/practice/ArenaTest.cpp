// What fights have earned is still there the next time: after another fight, on the next day, in the next season.

#include "Visitor.h"
#include "practice/Calendar.h"
#include "practice/arena/Arena.h"
#include "practice/arena/Duels.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Terms.h"

using namespace practice;

namespace {

// Plays fights for one player. Join and the reads go through requests, while End and Stand change
// the world directly and must call KeepChanges themselves.
struct Challenger : Visitor {
  using Visitor::Visitor;

  // With bot set an opponent is there at once, which End relies on; the test of the closed gate
  // leaves it out and stays in the queue.
  void Join(Terms::Type type = Terms::Arena) { Ask("/api/pvp/join", {{"type", std::to_string(type)}, {"bot", "1"}}); }
  void End(bool wins) {
    Referee* fight = FightOf(Self());
    ASSERT_TRUE(fight);
    Referee::Side& own = fight->SideOf(Self());
    // The loser gives up, so for a win the other side does. Without a running fight the ASSERT
    // above leaves End alone and the test goes on.
    fight->GiveUp(wins ? fight->Other(own) : own);
    server.World().KeepChanges();
    Ask("/api/pvp/close");
  }
  void Fight(bool wins) {
    Join();
    End(wins);
  }
  // Replaces the whole standing, so fields that a caller does not name fall back to their
  // defaults.
  void Stand(const Standing& standing) {
    Self().State<Standing>() = standing;
    server.World().KeepChanges();
  }
  JSONObject Tournament() { return Ask("/api/pvp/enter", {{"type", "1"}}).GetObject("tournament"); }
  // No row for the league and rating gives false, the same as a row whose reward cannot be taken.
  bool CanTake(int league, int rating) {
    for (const JSONValue& value : Ask("/api/pvp/leagues").GetArray("leagueRewards"))
      if (JSONObject row(value); row.GetInt("leagueId") == league && row.GetInt("legendRating") == rating)
        return row.GetBoolean("reward");
    return false;
  }
};

}  // namespace

TEST(PracticeArena, WhatCanBeWonComesBackInTimeForOneWhoFightsOnAndALossTakesNoneOfIt) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Challenger player(server);
  const int gold = player.User().GetInt("goldLimit"), silver = player.User().GetInt("silverLimit");
  const int seconds = player.User().GetInt("pvpLimitTime");
  for (int fight = 0; fight < 3; ++fight) {
    player.Fight(false);
    // Three steps of seconds / 3 + 1 outlast the limit's time in spite of integer division: 100
    // would give 3 * 34 = 102. So one refill of 20 gold falls due although fights lie in between.
    server.Shift(seconds / 3 + 1);
  }
  const JSONObject user = player.User();
  EXPECT_EQ(user.GetInt("goldLimit"), gold + 20);
  EXPECT_GT(user.GetInt("silverLimit"), silver);

  player.Stand({.goldLimit = 60, .silverLimit = 10'000, .tokenLimit = 0});  // who fights on the ice alone
  player.User();
  // Moves on by exactly the time the server gives, so the ice limit must be 20 the moment it is
  // due.
  server.Shift(player.User().GetInt("iceArenaLimitTime"));
  EXPECT_EQ(player.User().GetInt("iceArenaLimit"), 20);
}

TEST(PracticeArena, TheBestOfTheSeasonCountsThoughThePlayerHasFallenSince) {
  // A smaller league number is the higher place. The first player has fallen from 10 to 12 and
  // wins, the second stands at 1500 in league 0 and loses; both must still be able to take the
  // reward for their season's best.
  const struct {
    Standing standing;
    bool wins;
    int league, rating;
  } cases[] = {
      {{.league = 12, .stars = 4, .maxLeague = 10, .seasonLeague = 10}, true, 10, 0},  // and rises again
      {{.league = 0, .rating = 1500, .maxLeague = 0, .seasonLeague = 0, .seasonRating = 1500}, false, 0, 1500},
  };
  for (const auto& [standing, wins, league, rating] : cases) {
    SCOPED_TRACE(standing.league);
    Server server({.situation = "veteran", .clock = StandingClock});
    Challenger player(server);
    player.Stand(standing);
    player.Fight(wins);
    EXPECT_TRUE(player.CanTake(league, rating));
    EXPECT_EQ(player.User().GetInt("maxLeague"), standing.maxLeague) << "by which summons are allowed";
  }
}

TEST(PracticeArena, ANewSeasonGivesItsRewardsAnewAndKeepsWhatTheLastOwes) {
  constexpr int kSeason = 7 * 24 * 3600;
  Server server({.situation = "veteran", .clock = StandingClock});
  Challenger player(server);
  int waiting = 0, prize = 0;
  for (auto [league, reward] : {std::pair{"13", 40}, {"21", 20}}) {  // the second was taken in the first season too
    const int gold = player.Self().gold;
    player.Ask("/api/pvp/rewardLeague", {{"leagueId", league}, {"rating", "0"}});
    EXPECT_EQ(player.Self().gold, gold + reward) << league;
    // Read before the season ends, as this is the promise that the single rewardSeason request
    // below has to keep for both seasons together.
    prize += player.Ask("/api/main").GetObject("arenaRewardNotify").GetInt("gold");
    server.Shift(kSeason);
    const int keys = player.Ask("/api/pvp/leagues").GetObject("seasonReward").GetInt("keys");
    // exchange hands back the previous count and stores the new one: the first round checks keys >
    // 0, the second that another season has added to them. After the loop, waiting holds what both
    // seasons owe.
    EXPECT_GT(keys, std::exchange(waiting, keys));
  }
  const int keys = player.Self().keys, gold = player.Self().gold;
  player.Ask("/api/pvp/rewardSeason");
  EXPECT_EQ(player.Self().keys, keys + waiting);
  EXPECT_GT(prize, 0);
  EXPECT_EQ(player.Self().gold, gold + prize);
}

TEST(PracticeArena, ASeasonsPrizeIsThatOfItsLastPlaceWhoeverComesForTheirsFirst) {
  Server server({.situation = "rivals", .clock = StandingClock});
  Challenger best(server), second(server, "rival");
  best.Stand({.league = 0, .rating = 5000, .seasonLeague = 0, .seasonRating = 5000});
  second.Stand({.league = 0, .rating = 4900, .seasonLeague = 0, .seasonRating = 4900});
  auto promisedTo = [](Challenger& player) {
    return player.Ask("/api/main").GetObject("arenaRewardNotify").GetInt("gold");
  };
  const int promised = promisedTo(second);
  // Were the two prizes equal, the last check could not tell whose was paid.
  ASSERT_GT(promisedTo(best), promised);
  server.Shift(7 * 24 * 3600);
  // The better player comes first and drops in the new season, which must not lift the second to
  // the first place of the old one.
  best.User();  // begins the next season some leagues lower
  second.User();
  const int gold = second.Self().gold;
  second.Ask("/api/pvp/rewardSeason");
  EXPECT_EQ(second.Self().gold, gold + promised);
}

/// A day's end, or that of the whole tournament.
TEST(PracticeTournament, AFightThatOutlastsItCountsForItAndNotForTheNext) {
  Server server({.situation = "tournament", .clock = StandingClock});
  Challenger player(server);
  auto shiftTo = [&](std::int64_t moment) { server.Shift(server.World().SecondsUntil(moment)); };

  player.Join(Terms::Tournament);
  // One second past the day's end, so the loss falls outside the day the fight was begun in; the
  // next day must still start with full lives.
  shiftTo(player.Tournament().GetLong("endToday") + 1);
  player.End(false);
  shiftTo(player.Tournament().GetLong("startToday"));
  EXPECT_EQ(player.Tournament().GetInt("live"), player.Tournament().GetInt("liveMax"));

  player.Join(Terms::Tournament);
  shiftTo(player.Tournament().GetLong("end") + 1);
  player.Ask("/api/pvp");
  player.End(true);
  EXPECT_EQ(player.Tournament().GetObject("reward").GetInt("factor"), 2) << "the win has doubled the chest";
  EXPECT_EQ(player.Tournament().GetInt("honor"), 0);
}

TEST(PracticeTournament, AFightOfYesterdayCostsNoLifeOfToday) {
  Server server({.situation = "tournament", .clock = StandingClock});
  Challenger player(server);
  player.Join(Terms::Tournament);
  for (const char* moment : {"endToday", "startToday"})  // in the night, "today" is the next day
    server.Shift(server.World().SecondsUntil(player.Tournament().GetLong(moment)));
  // This loss comes after the new day has begun, whereas the test above loses in the night
  // between.
  player.End(false);
  EXPECT_EQ(player.Tournament().GetInt("live"), player.Tournament().GetInt("liveMax"));
}

TEST(PracticeTournament, AChestThatWaitsLosesNothingToTheNext) {
  Server server({.situation = "tournament-won", .clock = StandingClock});
  Challenger player(server);
  // Moves to a moment of the tournament that is on at the time of the call and tells how many
  // picks its reward holds then.
  auto goTo = [&](const char* moment) {
    server.Shift(server.World().SecondsUntil(player.Tournament().GetLong(moment)));
    return player.Tournament().GetObject("reward").GetInt("countRewards");
  };
  const int picks = goTo("end");
  goTo("start");
  for (int wins = 0; wins < 2; ++wins) {
    player.Join(Terms::Tournament);
    player.End(true);
  }
  EXPECT_EQ(goTo("end"), picks + 2);
  // The two further wins add two picks to those that waited. The cards on offer are asked for anew
  // before each pick.
  for (int pick = 0; pick < picks + 2; ++pick) {
    const JSONObject card(player.Tournament().GetObject("reward").GetArray("dropCards").First());
    EXPECT_EQ(player.ErrorOf("/api/pvp/rewardTournament", {{"cardId", std::to_string(card.GetInt("cardId"))}}), 0);
  }
  EXPECT_TRUE(player.Self().cardsBacks.contains(4)) << "that of the first tournament's winner";
}

TEST(PracticeTournament, AClosedGateEndsTheSearchThatARestartGoesOnWith) {
  Server server({.situation = "tournament", .clock = StandingClock});
  Challenger player(server);
  const Fields join{{"type", std::to_string(Terms::Tournament)}};
  player.Ask("/api/pvp/join", join);
  player.Ask("/api/main", {{"start", "1"}});
  ASSERT_EQ(player.User().GetInt("inQueue"), 2);
  server.Shift(server.World().SecondsUntil(player.Tournament().GetLong("endToday")));
  EXPECT_EQ(player.ErrorOf("/api/pvp/join", join), static_cast<int>(Error::TournamentClosed));
  EXPECT_EQ(player.User().GetInt("inQueue"), 0) << "it would lead the player back to the gate";
}

TEST(PracticeDuels, AChallengeWaitsWhileItsPlayerFightsAndIsKeptOnceItIsTaken) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Challenger player(server), reader(server);
  // Built like player, reader would speak for the same player; the token of a new one makes them
  // two.
  reader.token = server.World().NewPlayer("veteran").token;
  const std::string message = std::to_string(player.Ask("/api/fight/addChatFight").GetLong("msgId"));
  player.Join();
  EXPECT_NE(reader.ErrorOf("/api/fight/joinChatFight", {{"msgId", message}}), 0);
  server.Shift(25);  // by now one of the computer's players would take it
  player.Ask("/api/pvp");
  reader.Ask("/api/chat");
  EXPECT_EQ(FightOf(player.Self())->What().type, Terms::Arena);

  player.End(true);
  EXPECT_EQ(reader.ErrorOf("/api/fight/joinChatFight", {{"msgId", message}}), 0);
  server.Shift(3600);  // a challenge that still waited would have lapsed
  player.Ask("/api/main");
  player.End(true);
  // Takes the first duel in the world, which is there because the challenge was fought to its end.
  const std::string duel = std::to_string(server.World().All<Duel>().begin()->first);
  EXPECT_TRUE(reader.Ask("/api/fight/getDuelInfo", {{"fightId", duel}}).ContainsKey("fight"));
}
