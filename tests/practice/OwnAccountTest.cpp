/*
 * Calls the operations under /api/admin and /api/moder and reads their effect from the live player
 * object instead of trusting the answer alone. The first test is a table of steps run in order on
 * one account, so a row may rest on what the rows before it left behind. The others cover logging
 * in as somebody else, taking back gem shards and ending a raid whose cards are gone.
 */
#include <functional>

#include "Visitor.h"
#include "practice/Catalog.h"
#include "practice/arena/Arena.h"

namespace practice {

TEST(OwnAccount, EachOperationChangesWhatItNames) {
  Server server({.situation = "beginner", .testServer = true});
  Visitor tester(server);
  // A reference to the server's own player, so the lambdas below see what each request changed.
  const Player& me = tester.Self();
  const int all = static_cast<int>(server.World().Cards().Collectible().size());
  const int spell = JSONObject(server.World().Data("spells").GetArray("spells").First()).GetInt("id");
  auto cards = [&] { return static_cast<int>(me.cards.size()); };
  auto league = [&] { return me.State<Standing>().league; };
  // expected is computed while the table is built, before the first request, and look runs after
  // its own request. So me.gold + 70 means the gold at the start plus 70.
  struct Step {
    std::string operation;
    Fields fields;
    std::function<int()> look;
    int expected;
  };
  // The order matters. Two cards added to the beginner's four, the last at level 6, give 6 * 100 +
  // 6 = 606. Card 40 has 7 shards from getParticles, and getAllParticles brings it to 107. A
  // league counts downwards: "up" leads from 3 to 2.
  const Step steps[] = {
      {"gold", {{"gold", "70"}}, [&] { return me.gold; }, me.gold + 70},
      {"silver", {{"silver", "-999999"}}, [&] { return me.silver; }, 0},
      {"keys", {{"keys", "2"}}, [&] { return me.keys; }, me.keys + 2},
      {"snowflakes", {{"snowflakes", "1000"}}, [&] { return me.TokensOf("snowflake"); }, 1000},
      {"toys", {{"toys", "5"}}, [&] { return me.TokensOf("toys"); }, 5},
      {"getItems", {}, [&] { return me.ItemsOf(1); }, me.ItemsOf(1) + 100},
      {"getGems", {}, [&] { return me.gems.size(); }, 6 * 4},
      {"getParticles", {{"cardId", "40"}, {"count", "7"}}, [&] { return me.ShardsOf(40); }, 7},
      {"get_cards", {{"count", "2"}, {"level", "6"}}, [&] { return cards() * 100 + me.cards.back().level; }, 606},
      {"get_cards", {}, cards, all},
      {"getAllParticles", {}, [&] { return me.ShardsOf(40); }, 107},
      {"cardBoostAll", {{"type", "2"}, {"level", "4"}}, [&] { return me.cards[0].evolution; }, 4},
      {"cardBoostAll", {}, [&] { return me.cards[0].level; }, 15},
      {"cardBoostAll", {}, [&] { return me.cards[0].quality; }, 6},
      {"cardsUnBoost", {}, [&] { return me.cards[0].level + me.cards[0].quality; }, 1},
      {"refreshCards", {}, cards, 4},
      {"getSpellAll", {}, [&] { return me.spells.size() > 1; }, true},
      {"removeSpells", {}, [&] { return me.spells.empty(); }, true},
      {"getSpell", {{"spellId", std::to_string(spell)}}, [&] { return me.spells.at(0); }, spell},
      {"setLevel", {{"level", "9"}}, [&] { return me.level; }, 9},
      {"set_league", {{"up", "false"}}, league, 25},
      {"change_league", {{"league", "3"}}, league, 3},
      {"set_league", {{"up", "true"}}, league, 2},
      {"toggleSupportRights", {}, [&] { return me.rank == Rank::Support; }, true},
      {"cardBoost", {{"cardId", "40"}, {"type", "1"}}, [&] { return me.FindCard(40)->exp; }, 10},
      {"toggleTestMode", {}, [&] { return tester.Ask("/api/main").GetBoolean("testMode"); }, true},
  };
  for (const Step& step : steps) {
    EXPECT_EQ(tester.ErrorOf("/api/admin/" + step.operation, step.fields), 0) << step.operation;
    EXPECT_EQ(step.look(), step.expected) << step.operation;
  }
}

TEST(OwnAccount, OnlyAnAdministratorLogsInAsSomebodyElse) {
  Server server({.situation = "admin", .testServer = true});
  Visitor admin(server), other(server);
  Player& player = server.World().AddPlayer(JSONObject().Add("name", "Gwen").Add("saved", true));
  other.token = player.token;
  // Gwen was added outside a request. She is kept before the refused logins, because a refusal
  // puts the world back.
  server.World().KeepChanges();
  EXPECT_EQ(other.ErrorOf("/api/admin/login", {{"name", admin.Self().name}}), 403);
  EXPECT_EQ(admin.ErrorOf("/api/admin/login", {{"name", "Nobody"}}), 407);
  JSONObject answer = admin.Ask("/api/admin/login", {{"name", "Gwen"}});
  EXPECT_EQ(answer.GetString("token"), other.token);
  EXPECT_EQ(answer.GetObject("user").GetString("name"), "Gwen");
}

TEST(OwnAccount, ShardsAreTakenBackAlsoWhenTheyHaveBecomeWholeGems) {
  Server server({.situation = "admin"});
  Visitor moderator(server);
  // The changes add up on one account: 12, then 12 - 5 = 7, then 7 - 100, which stops at 0 instead
  // of going below it.
  for (auto [change, left] : {std::pair("12", 12), {"-5", 7}, {"-100", 0}}) {
    EXPECT_EQ(moderator.ErrorOf("/api/moder/getGems", {{"type", "4"}, {"size", "0"}, {"count", change}}), 0);
    EXPECT_EQ(moderator.Self().GemShardsOf(4), left);
  }
}

TEST(OwnAccount, ARaidEndsThoughItsCardsWereTakenAway) {
  Server server({.situation = "raider", .testServer = true});
  Visitor tester(server);
  tester.Ask("/api/admin/refreshCards");
  // Without this the test could pass with the raid's card still there and would show nothing.
  ASSERT_FALSE(tester.Self().FindCard(16));
  EXPECT_TRUE(tester.Ask("/api/pvp/raidBoost").GetObject("reward"));
}

}  // namespace practice
