/*
 * Fights bosses on the practice server alone and checks the order they open in, the energy a fight
 * takes, and the stars, items and experience it gives. A Visitor joins a fight by request, as a
 * client would; FightOf then hands over its referee, which plays it out or ends it by Win or
 * GiveUp. The outcome is read from the player or from the next answer. For the long climb, the two
 * helpers do what a careful player does between fights: they buy levels and put the cards that a
 * hint names into the squad.
 */
#include <gtest/gtest.h>

#include "practice/Catalog.h"
#include "practice/Game.h"
#include "practice/Visitor.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Referee.h"
#include "practice/pve/Bosses.h"

namespace {

/// Buys every level of the squad that experience and silver allow.
void LevelUpTheSquad(practice::Player& player) {
  // Both tables are read at the card's present level: a card of level 3 needs entry 3 of the
  // experience and pays entry 3 of the prices to reach level 4. Experience is compared, not spent;
  // silver is taken, so the squad's earlier cards are served first. The bound comes from expCards,
  // so the prices must be as long.
  JSONObject tables = player.game->Data("tables");
  JSONArray experience = tables.GetArray("expCards"), prices = tables.GetArray("priceUpgradeCards");
  for (int id : player.SquadById(0).cards)
    for (practice::Card& card = *player.FindCard(id); card.level < experience.Length(); ++card.level) {
      JSONObject price(prices.begin()[card.level]);
      if (card.exp < experience.begin()[card.level].AsInt() || player.silver < price.GetInt("silver")) break;
      player.silver -= price.GetInt("silver");
    }
}

/// The cards of the boss's hint, which a player must own by then, take the places of their rows' weakest.
void FollowHint(practice::Player& player, const practice::Boss& boss) {
  std::vector<int>& squad = player.squads.front().cards;
  for (const practice::Card& helper : boss.helpers) {
    const int id = helper.cardId;
    ASSERT_TRUE(player.FindCard(id)) << boss.hint;
    // A card already in the squad stays where it is, or it would stand there twice.
    if (std::ranges::count(squad, id)) continue;
    // Places 0 and 1 are the melee row, 2 and 3 the other. With levels 5 and 3 in places 2 and 3,
    // a helper that is not melee lands in place 3; on a tie the first gives way.
    auto row = squad.begin() + (player.game->Cards().Find(id).GetString("kind") == "melee" ? 0 : 2);
    *std::min_element(row, row + 2,
                      [&](int a, int b) { return player.FindCard(a)->level < player.FindCard(b)->level; }) = id;
  }
}

}  // namespace

TEST(Climb, GoesInOrderAndForEnergy) {
  practice::Server server({.situation = "beginner", .clock = StandingClock});
  Visitor hero(server);
  EXPECT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "6"}}), 407);
  EXPECT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "5"}}), 0);
  // Read after both joins, so a refusal that took energy would show here too.
  EXPECT_EQ(hero.Self().energy, 27);
}

TEST(Climb, ABeatenBossDropsItsItemNowAndThen) {
  practice::Server server({.situation = "veteran", .seed = 1, .clock = StandingClock});
  Visitor hero(server);
  constexpr int kFights = 12, kItem = 3;
  int before = hero.Self().ItemsOf(kItem);
  for (int fight = 0; fight < kFights; ++fight) {
    server.Shift(3600);
    ASSERT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "7"}}), 0);
    FightOf(hero.Self())->PlayOut();
    server.World().KeepChanges();
  }
  EXPECT_GT(hero.Self().ItemsOf(kItem), before);
  // Both bounds are strict: the gain must lie between 1 and 11.
  EXPECT_LT(hero.Self().ItemsOf(kItem), before + kFights);
}

TEST(Climb, BoughtHeroismRaisesABossesExperienceUntilItEnds) {
  practice::Server server({.situation = "veteran", .seed = 1, .clock = StandingClock});
  Visitor hero(server);
  auto experienceOfAWin = [&] {
    int before = hero.Self().exp;
    EXPECT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "5"}}), 0);
    FightOf(hero.Self())->PlayOut();
    server.World().KeepChanges();
    return hero.Self().exp - before;
  };
  ASSERT_EQ(hero.ErrorOf("/api/shop/buy_premium", {{"premiumId", "2"}, {"hours", "24"}}), 0);
  int raised = experienceOfAWin();
  // Three days are more than the 24 hours bought, so the next win is paid at the plain rate.
  server.Shift(3 * 24 * 3600);
  EXPECT_GT(raised, 0);
  // Multiplying comes first: a plain win of 7 gives 1750 / 100 = 17, while 250 / 100 taken first
  // would give 14.
  EXPECT_EQ(raised, experienceOfAWin() * 250 / 100);
}

TEST(Climb, ANewPlayerCanMakeItWithWhatTheBossesGive) {
  practice::Server server({.situation = "new", .seed = 1, .clock = StandingClock});
  practice::Game& game = server.World();
  Visitor hero(server);
  hero.token = game.NewPlayer().token;
  game.KeepChanges();
  auto fight = [&](int bossId) {
    server.Shift(3600);
    ASSERT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", std::to_string(bossId)}}), 0);
    FightOf(hero.Self())->SideOf(hero.Self()).fighter.skill = 95;  // he thinks before he moves
    FightOf(hero.Self())->PlayOut();
    LevelUpTheSquad(hero.Self());
    game.KeepChanges();
  };
  int earlier = 0;
  for (const practice::Boss& boss : AllBosses(game)) {
    if (boss.order == 9) hero.Ask("/api/main/getTutorReward", {{"rewardId", "21"}});  // from here on spells count
    // The comma plays the fight before the stars are looked at, so the body runs only while the
    // boss has none.
    for (int tries = 1; fight(boss.bossId), StarsOn(hero.Self(), boss.bossId) == 0; ++tries) {
      // A boss of chapter 1 must fall in the first fight, since 1 < 1 fails, and a later one in
      // the tenth at the latest.
      ASSERT_LT(tries, boss.chapter == 1 ? 1 : 10) << boss.name;
      FollowHint(hero.Self(), boss);
      fight(earlier);  // for what the next try needs
    }
    earlier = boss.bossId;
  }
}

TEST(Climb, AMarksmanWhoJoinsIsShownWithWhatHeHasLearnt) {
  practice::Server server({.situation = "lesson-2", .clock = StandingClock});
  Visitor hero(server);
  ASSERT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "4"}}), 0);
  FightOf(hero.Self())->Win(FightOf(hero.Self())->SideOf(hero.Self()));
  JSONArray shown = hero.Ask("/api/pvp").GetObject("pvp").GetObject("reward").GetArray("dropCards");
  JSONObject marksman(shown.begin()[shown.Length() - 1]);
  EXPECT_TRUE(marksman.GetBoolean("newCard"));
  EXPECT_EQ(marksman.GetInt("exp"), 10) << "enough for his lesson's level";
  EXPECT_EQ(hero.Self().FindCard(marksman.GetInt("cardId"))->exp, 10);
}

TEST(Climb, ADefeatTakesNoEnergyAndLeavesNothingToUnpack) {
  // Static because the lambda for onDeed captures nothing, and set anew below because it outlives
  // a run of the test.
  static int spent;
  spent = 0;
  practice::Area quests{{}, {.onDeed = [](practice::Player&, const practice::Deed& deed) {
                          if (deed.kind == practice::Deed::SpentEnergy) spent += deed.count;
                        }}};
  practice::Server server({.situation = "veteran", .seed = 1, .clock = StandingClock});
  Visitor hero(server);
  // Above the maximum, so a refund cut off at energyMax would fail below.
  const int energy = hero.Self().energy = hero.Self().energyMax + 10;  // as after a purchase
  ASSERT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "7"}}), 0);
  EXPECT_LT(hero.Self().energy, energy);
  FightOf(hero.Self())->GiveUp(FightOf(hero.Self())->SideOf(hero.Self()));
  EXPECT_EQ(hero.Self().energy, energy);
  EXPECT_EQ(hero.Ask("/api/pvp").GetObject("pvp").GetObject("reward").ToString(), R"({"stars":0})");
  EXPECT_EQ(spent, 0) << "no quest counts it";

  ASSERT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "7"}}), 0);
  FightOf(hero.Self())->Win(FightOf(hero.Self())->SideOf(hero.Self()));
  EXPECT_EQ(spent, energy - hero.Self().energy);
}

TEST(Climb, AWinWithHeavyLossesTakesNoStars) {
  practice::Server server({.situation = "veteran", .seed = 1, .clock = StandingClock});
  Visitor hero(server);
  // The win without losses comes first, so the one with places 1 to 3 dead finds three stars and
  // must leave them.
  for (int fallen : {0, 3}) {
    ASSERT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "7"}}), 0);
    practice::Referee& fight = *FightOf(hero.Self());
    practice::Referee::Side& own = fight.SideOf(hero.Self());
    for (int place = 1; place <= fallen; ++place) fight.Engine(own).getMyCard(place)->setDead(true);
    fight.Win(own);
    EXPECT_EQ(StarsOn(hero.Self(), 7), 3);
  }
}

TEST(Climb, ADefeatBringsTheBossesHintUntilTheSquadFollowsIt) {
  practice::Server server({.situation = "lesson-9", .clock = StandingClock});
  Visitor hero(server);
  constexpr int kPathfinder = 82, kBrookDryad = 27, kMarksman = 3;
  // Made from an id alone, the cards keep the default level, which the check of the weak dryad
  // depends on.
  for (int id : {kPathfinder, kBrookDryad}) hero.Self().cards.push_back({.cardId = id});
  auto bring = [&](int left, int right) {
    std::vector<int>& squad = hero.Self().squads.front().cards;
    squad[2] = left;
    squad[3] = right;
  };
  bring(kMarksman, kPathfinder);  // who has joined last
  const practice::Fields oldGrowler = {{"bossId", "10"}};
  auto hint = [&] {
    return hero.Ask("/api/pvp/boss", oldGrowler).GetObject("pvp").GetObject("bossInfo").GetString("hint");
  };
  auto fight = [&](void (practice::Referee::*end)(practice::Referee::Side&)) {
    ASSERT_EQ(hero.ErrorOf("/api/pvp/join", oldGrowler), 0);
    (FightOf(hero.Self())->*end)(FightOf(hero.Self())->SideOf(hero.Self()));
    hero.Ask("/api/pvp");
  };
  fight(&practice::Referee::Win);
  EXPECT_EQ(hint(), "");
  fight(&practice::Referee::GiveUp);
  EXPECT_NE(hint(), "");
  bring(kBrookDryad, kPathfinder);
  EXPECT_NE(hint(), "") << "she is too weak yet";
  // Having the named cards in the squad is not enough: the level counts too, and the next request
  // sees the change.
  hero.Self().FindCard(kBrookDryad)->level = 5;
  EXPECT_EQ(hint(), "");
}
