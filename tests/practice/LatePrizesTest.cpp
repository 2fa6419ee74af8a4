/*
 * Moves the clock past the end of events and seasons and checks that unclaimed prizes are paid at
 * the next visit to /api/main. The shop then tells of them through special_sale_reward, and the
 * same path takes the picks of cards that are still open. Direct edits to the player are kept with
 * KeepChanges before the requests that depend on them. The later tests check that choices from
 * different events and leagues stand side by side and that a pick made in one place counts in the
 * other.
 */
#include "Visitor.h"
#include "practice/arena/Arena.h"
#include "practice/reward/Grant.h"

using namespace practice;

/// Whoever earned something and wasn't there when its event ended.
TEST(PracticeLatePrizes, ArePaidAtTheNextVisitToldInTheShopAndComeOnce) {
  constexpr int kHour = 3600, kDay = 24 * kHour;
  // Each situation comes with a shift long enough to pass its end: an hour for the events, a week
  // for the veteran's season.
  for (auto [situation, later] : {std::pair{"new-year", kHour},
                                  {"goblins", kHour},
                                  {"valentine", kHour},
                                  {"halloween", kHour},
                                  {"veteran", 7 * kDay}}) {
    SCOPED_TRACE(situation);
    Server server({.situation = situation, .clock = StandingClock});
    Visitor player(server);
    player.Ask("/api/main");
    player.Ask("/api/main/putToys");
    // A copy, since gained compares it with the live player, who changes with each request.
    const Player before = player.Self();
    auto gained = [&] { return std::pair(player.Self().gold - before.gold, player.Self().silver - before.silver); };
    server.Shift(later);
    player.Ask("/api/main");
    const auto paid = gained();
    // Pairs compare gold first and silver only when gold is equal, so a prize of silver alone
    // passes too.
    EXPECT_GT(paid, std::pair(0, 0));

    ASSERT_TRUE(player.Ask("/api/shop").GetBoolean("specialSaleReward"));
    JSONObject told = player.Ask("/api/shop/special_sale_reward").GetObject("reward");
    // The money was already paid by /api/main. The shop only tells of it, and the last check shows
    // that neither telling nor picking pays it again.
    EXPECT_EQ(std::pair(told.GetInt("gold"), told.GetInt("silver")), paid);
    // Each set is a separate choice, closed by sending one of its cards as a list, such as [9].
    // The flag in the shop must be gone once all are picked.
    for (const JSONValue& set : told.GetArray("chooseDropCards")) {
      const JSONObject first(std::get<std::shared_ptr<JSONList>>(set.data)->front());
      player.Ask("/api/shop/special_sale_reward", {{"cardsIds", "[" + std::to_string(first.GetInt("cardId")) + "]"}});
    }
    EXPECT_FALSE(player.Ask("/api/shop").GetBoolean("specialSaleReward"));
    EXPECT_EQ(gained(), paid);
  }
}

TEST(PracticeLatePrizes, WhoAsksForOneAfterTheEndHearsThatItIsOverButMayStillPickACard) {
  constexpr int kEventOver = 463;
  const struct {
    const char *situation, *path;
    Fields prize;
    int hoursLater;
  } cases[] = {{"new-year", "/api/main/getNewYearReward", {}, 1},
               {"veteran", "/api/pvp/rewardLeague", {{"leagueId", "15"}, {"rating", "0"}}, 7 * 24}};
  for (const auto& [situation, path, prize, hoursLater] : cases) {
    SCOPED_TRACE(path);
    Server server({.situation = situation, .clock = StandingClock});
    Visitor player(server);
    // Only the league case needs this; the new year's request doesn't name a league.
    player.Self().State<Standing>().seasonLeague = 15;
    server.World().KeepChanges();
    player.Ask("/api/main/putToys");
    // After these forty minutes the prize can still be claimed, which opens the choice of cards.
    // The later shift ends the event with that choice unanswered.
    server.Shift(40 * 60);
    const JSONObject reward = player.Ask(path, prize).GetObject("reward");
    ASSERT_TRUE(reward.ContainsKey("chooseDropCards")) << reward.ToString();
    server.Shift(hoursLater * 3600);
    // The very same request that worked before is now refused. With only a cardId added it
    // succeeds below, so an open choice outlives its event while the prize itself does not.
    EXPECT_EQ(player.ErrorOf(path, prize), kEventOver);
    const JSONObject first(
        std::get<std::shared_ptr<JSONList>>((*reward.GetArray("chooseDropCards").begin()).data)->front());
    Fields pick = prize;
    pick.push_back({"cardId", std::to_string(first.GetInt("cardId"))});
    EXPECT_EQ(player.ErrorOf(path, pick), 0);
  }
}

TEST(PracticeLatePrizes, ACardLeftUnpickedInTheIceChestComesBesideThatOfTheTrack) {
  Server server({.situation = "new-year", .clock = StandingClock});
  Visitor player(server);
  // Enough to open the chest 500 times. The card choice this brings is left unanswered on purpose,
  // and nothing is claimed before the hour is over.
  player.Self().tokens["snowflake"] = 10'000;
  server.World().KeepChanges();
  player.Ask("/api/main/openIceChest", {{"count", "500"}});
  server.Shift(3600);
  player.Ask("/api/main");
  const JSONObject late = player.Ask("/api/shop/special_sale_reward").GetObject("reward");
  // One set from the chest and one from the track. A count of 1 would mean that one had replaced
  // the other.
  EXPECT_EQ(late.GetArray("chooseDropCards").Length(), 2);
}

TEST(PracticeLatePrizes, FreeLevelsOfSeveralEventsComeInOneGo) {
  Server server({.situation = "valentine", .clock = StandingClock});
  Visitor player(server);
  // Replaces all tokens with enough for a free level in two events, neither of which is claimed
  // before both are over.
  player.Self().tokens = {{"hearts", 180}, {"goblinTokens", 400}};
  server.World().KeepChanges();
  player.Ask("/api/main");
  server.Shift(6 * 3600);
  player.Ask("/api/main");
  JSONObject reward = player.Ask("/api/shop/special_sale_reward").GetObject("reward");
  // The answer to the first free level carries the offer of the next, so the shop isn't asked
  // again. The second answer must offer none, which ends the chain.
  for (bool isLast : {false, true}) {
    const JSONObject offer = reward.GetObject("cardsUp");
    const JSONObject card(offer.GetArray("cards").First());
    reward = player
                 .Ask("/api/main/rewardCardUp", {{"upId", offer.Get("id").ToString()},
                                                 {"cardId", card.Get("cardId").ToString()},
                                                 {"upgradeType", "1"}})
                 .GetObject("reward");
    EXPECT_EQ(reward.ContainsKey("cardsUp"), !isLast);
  }
}

TEST(PracticeLatePrizes, APickThatTheShopTookIsNotOwedByTheLeague) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor player(server);
  // Answers all choices the shop currently shows with the first card of each.
  auto pickInTheShop = [&] {
    for (const JSONValue& set :
         player.Ask("/api/shop/special_sale_reward").GetObject("reward").GetArray("chooseDropCards")) {
      const JSONObject first(std::get<std::shared_ptr<JSONList>>(set.data)->front());
      player.Ask("/api/shop/special_sale_reward", {{"cardsIds", "[" + std::to_string(first.GetInt("cardId")) + "]"}});
    }
  };
  player.Ask("/api/main");
  server.Shift(7 * 24 * 3600);
  // Clears what the season just ended still owed, so that the second call deals with the choice of
  // the new season's league reward.
  pickInTheShop();

  player.Self().State<Standing>().seasonLeague = 15;
  server.World().KeepChanges();
  // Claims the reward but leaves its card unpicked. The shop then takes that pick.
  player.Ask("/api/pvp/rewardLeague", {{"leagueId", "15"}, {"rating", "0"}});
  pickInTheShop();
  const auto rows = ReadList<JSONObject>(player.Ask("/api/pvp/leagues").GetArray("leagueRewards"));
  // Refers into rows, which therefore has to be a named list that lives on. The row must exist, as
  // the result of find is used unchecked.
  const JSONObject& row = *std::ranges::find(rows, 15, [](const JSONObject& one) { return one.GetInt("leagueId"); });
  // The league must see the pick made in the shop: nothing left to claim, and the reward marked as
  // received.
  EXPECT_EQ(std::pair(row.GetBoolean("reward"), row.GetBoolean("rewarded")), std::pair(false, true));
}

TEST(PracticeLatePrizes, EachLeagueKeepsItsOwnOpenChoice) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor player(server);
  player.Self().State<Standing>().seasonLeague = 7;
  server.World().KeepChanges();
  // Without a card it sends cardId 0, which asks for the reward or its open choice and picks
  // nothing.
  auto ask = [&](const char* league, int card = 0) {
    return player.Ask("/api/pvp/rewardLeague",
                      {{"leagueId", league}, {"rating", "0"}, {"cardId", std::to_string(card)}});
  };
  const JSONObject offered = ask("15").GetObject("reward");
  // Opens a second league's choice between the two requests for league 15. If leagues shared one
  // place, the repeated answer for 15 would differ from the first.
  ask("7");
  ASSERT_TRUE(offered.ContainsKey("chooseDropCards"));
  EXPECT_EQ(ask("15").GetObject("reward").ToString(), offered.ToString());
  const JSONObject first(
      std::get<std::shared_ptr<JSONList>>((*offered.GetArray("chooseDropCards").begin()).data)->front());
  EXPECT_TRUE(ask("15", first.GetInt("cardId")).ContainsKey("reward"));
  // The pick in league 15 must close that choice alone, so league 7 still offers its own.
  EXPECT_TRUE(ask("7").GetObject("reward").ContainsKey("chooseDropCards"));
}

TEST(PracticeLatePrizes, AnOlderWorldsOpenChoiceOfALeagueIsOfferedInTheShop) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor player(server);
  // The source is plain "league", with no number to tell which league it belongs to. Such a choice
  // must still reach the shop once the season is over, as the only set there.
  Grant(player.Self(), {.choices = {{.source = "league", .cards = {1, 2, 3}}}});
  player.Self().State<Standing>().seasonLeague = 19;
  server.World().KeepChanges();
  player.Ask("/api/main");
  server.Shift(7 * 24 * 3600);
  const JSONObject late = player.Ask("/api/shop/special_sale_reward").GetObject("reward");
  EXPECT_EQ(late.GetArray("chooseDropCards").Length(), 1);
}
