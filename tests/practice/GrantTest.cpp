/*
 * Checks how rewards are credited, how open choices are picked and how prices are charged, mostly
 * by calling the functions directly on the hero of a beginner's world and reading the player back.
 * Where a request takes part, a Visitor sends it to the same server, and direct edits are kept
 * with KeepChanges first. The fixture's tests share the list of noted deeds, which is emptied
 * before each of them. The last two tests build servers of their own, because they need other
 * situations.
 */
#include "practice/reward/Grant.h"

#include <gmock/gmock.h>

#include "Visitor.h"
#include "practice/upgrades/Upgrades.h"

using namespace practice;

namespace {

// Outlives the single test, since NoteDeed is a free function and has no fixture to write to.
std::vector<std::pair<Deed::Kind, int>> deeds;
void NoteDeed(Player&, const Deed& deed) { deeds.emplace_back(deed.kind, deed.count); }

struct PracticeGrant : testing::Test {
  Area listener{{}, {.onDeed = NoteDeed}};
  Server server{{.situation = "beginner", .clock = StandingClock}};
  Player& player = server.World().Hero();

  // Runs after the members are built, so deeds noted while the world was being set up are dropped
  // along with those of the previous test.
  PracticeGrant() { deeds.clear(); }
};

}  // namespace

// Compares three views of one grant: the answer, the user as a visitor sees it, and the player's
// own state. Card 9 is new, while card 1 is already owned and turns into 10 experience instead.
TEST_F(PracticeGrant, CreditsWhatItTells) {
  JSONObject told = Grant(player, Read<Reward>(JSONValue::Parse(R"({
    "gold": 5, "silver": 7, "tokens": {"snowflake": 2}, "premiumId": 1, "premiumHours": 2, "cards": [9, 1],
    "items": {"3": 4}, "gems": [{"type": 2, "size": 1, "count": 3}]})")));
  // Compared as whole text, so a field too many fails as well as one missing or wrong.
  EXPECT_EQ(told.ToString(), JSONObject::Parse(R"({
    "gold": 5, "silver": 7, "snowflake": 2, "premium": {"id": 1, "hours": 2},
    "dropCards": [{"cardId": 9, "level": 1, "exp": 0, "evolution": 0, "quality": 0, "newCard": true},
                  {"cardId": 1, "level": 1, "exp": 0, "evolution": 0, "quality": 0, "newExp": 10}],
    "items": [{"itemId": 3, "count": 4}], "gems": [{"type": 2, "size": 1, "count": 3}]})")
                                 .ToString());
  JSONObject user = Visitor(server).User();
  // The newcomer starts with 100 gold and 500 silver, hence 105 and 507. Two premium hours are
  // told as 7200 seconds.
  EXPECT_EQ(std::tuple(user.GetInt("gold"), user.GetInt("silver"), user.GetInt("premiumEnd")),
            std::tuple(105, 507, 7200));
  EXPECT_EQ(std::tuple(player.TokensOf("snowflake"), player.ItemsOf(3), player.GemsOf(2, 1)), std::tuple(2, 4, 3));
  EXPECT_TRUE(player.FindCard(9));
  EXPECT_EQ(player.FindCard(1)->exp, 10);
}

// A card costs ten shards. The first 7 are only stored; 5 more make 12, which gives the card and
// leaves 2. The answer's currParticles is the 7 held before this grant, not what remains.
TEST_F(PracticeGrant, EnoughShardsMakeTheCard) {
  EXPECT_FALSE(Grant(player, {.shards = {{9, 7}}}).ContainsKey("dropCards"));
  JSONObject card(Grant(player, {.shards = {{9, 5}}}).GetArray("dropCards").First());
  EXPECT_TRUE(card.GetBoolean("particlesDrop"));
  EXPECT_EQ(card.GetInt("currParticles"), 7);
  EXPECT_TRUE(player.FindCard(9));
  EXPECT_EQ(player.ShardsOf(9), 2);
}

TEST_F(PracticeGrant, WhatAGrownCardCannotUseIsPaidInSilver) {
  // Experience and evolution far beyond what the card can use, so both the experience and the
  // shards of the next grant have to turn into silver.
  practice::Card& grown = *player.FindCard(1);
  grown.exp = 1'000'000;
  grown.evolution = 100;
  int silver = player.silver, shards = player.ShardsOf(1);
  JSONObject told = Grant(player, {.cardExperience = {{1, 30}}, .shards = {{1, 2}}});
  // The answer names the two amounts differently: bonusSilver for experience and silverBonus for
  // shards. Both must be positive, and their sum must be exactly what the purse gained.
  int forExperience = JSONObject(told.GetArray("dropCards").First()).GetInt("bonusSilver");
  int forShards = JSONObject(told.GetArray("particles").First()).GetInt("silverBonus");
  EXPECT_GT(std::min(forExperience, forShards), 0);
  EXPECT_EQ(player.silver, silver + forExperience + forShards);
  EXPECT_EQ(std::pair(player.FindCard(1)->exp, player.ShardsOf(1)), std::pair(1'000'000, shards));
}

TEST_F(PracticeGrant, NewLevelsAreToldOnce) {
  // Energy starts above its maximum, so a level that simply set it to the maximum would take 10
  // away.
  const int energy = player.energy = player.energyMax + 10;
  Grant(player, {.experience = 65});
  EXPECT_EQ(player.energy, energy) << "a full one stays";
  Visitor visitor(server);
  JSONObject user = visitor.User();
  // 65 experience pays for two levels at 60 together and leaves 5 on level 3. Each level brings 5
  // gold, so 10 are added to the starting 100.
  EXPECT_EQ(std::pair(user.GetInt("level"), user.GetInt("exp")), std::pair(3, 5));
  EXPECT_EQ(user.GetInt("gold"), 100 + 2 * 5);
  EXPECT_EQ(user.GetObject("levelUp").GetInt("gold"), 2 * 5);
  EXPECT_EQ(user.GetObject("levelUp").GetInt("trainExp"), 2 * user.GetInt("level"));
  // The first User call has already delivered the news, so the second must not repeat it.
  EXPECT_FALSE(visitor.User().ContainsKey("levelUp"));
  // Two levels gained at once are one deed with count 2, not two deeds.
  EXPECT_THAT(deeds, testing::ElementsAre(std::pair(Deed::ReachedLevel, 2)));
}

// A refused pick, be it a card not on offer or another source, must leave the choice as it was. A
// successful one closes it, so card 9 can no longer be had after card 10.
TEST_F(PracticeGrant, AChoiceStaysOpenUntilOneOfItsThingsIsPicked) {
  JSONObject told = Grant(player, {.choices = {{.source = "league", .cards = {9, 10}}}});
  EXPECT_FALSE(Choose(player, "league", 11));
  EXPECT_FALSE(Choose(player, "tournament", 9));
  EXPECT_EQ(OpenChoices(player, "league").ToString(), told.ToString());
  EXPECT_TRUE(Choose(player, "league", 10));
  EXPECT_FALSE(Choose(player, "league", 9));
  EXPECT_FALSE(OpenChoices(player, "league"));
  EXPECT_TRUE(player.FindCard(10) && !player.FindCard(9));
}

TEST_F(PracticeGrant, EveryFreeUpgradeCanBeTakenWhicheverIsTakenFirst) {
  Visitor visitor(server);
  // Opens a free upgrade and returns its id with its kind, both of which the request in take
  // needs. The grant is kept at once so that the request finds it.
  auto win = [&](const char* source, Upgrade kind) {
    const JSONObject told = Grant(player, {.choices = {{.source = source, .upgrades = {static_cast<int>(kind)}}}});
    server.World().KeepChanges();
    return std::pair(told.GetObject("cardsUp").GetInt("id"), kind);
  };
  auto take = [&](std::pair<int, Upgrade> won) {
    return visitor.ErrorOf("/api/main/rewardCardUp", {{"cardId", "1"},
                                                      {"upId", std::to_string(won.first)},
                                                      {"upgradeType", std::to_string(static_cast<int>(won.second))}});
  };
  player.FindCard(1)->level = 1;
  const auto first = win("gacha", Upgrade::Level), second = win("track", Upgrade::Evolution);
  EXPECT_EQ(take(first), 0);
  // Won after the first is used up but while the second is still open. An id made from the number
  // of open upgrades would be 2 for both, and one of them could not be taken.
  const auto third = win("towers", Upgrade::Level);
  EXPECT_EQ(std::pair(take(third), take(second)), std::pair(0, 0));
  // Two level upgrades lead from 1 to 3, and the one of evolution from 0 to 1.
  EXPECT_EQ(std::pair(player.FindCard(1)->level, player.FindCard(1)->evolution), std::pair(3, 1));
}

TEST_F(PracticeGrant, NothingThatIsGivenTakesAwayWhatWasBetter) {
  constexpr int kBravery = 1, kHeroism = 2;
  // The better premium comes first, so the weaker one must not replace it. Its hours still count:
  // 24 + 24 = 48.
  for (int id : {kHeroism, kBravery}) Grant(player, {.premiumId = id, .premiumHours = 24});
  EXPECT_EQ(std::pair(player.premiumId, server.World().SecondsUntil(player.premiumUntil)),
            std::pair(kHeroism, 48 * 3600));

  practice::Card& card = *player.FindCard(1);
  card.level = 9;
  card.exp = 5000;
  card.quality = 2;
  // Offers level 5, quality 1 and evolution 3 to a card with level 9 and quality 2. Each value is
  // judged by itself, so only evolution rises, and the experience must not fall.
  GrantRaisedCards(player, {1}, 5, 1, 3);
  EXPECT_EQ(std::tuple(card.level, card.quality, card.evolution), std::tuple(9, 2, 3));
  EXPECT_GE(card.exp, 5000);
}

/// Half of a newcomer's cards need quality before they can rise further.
TEST_F(PracticeGrant, AFreeLevelIsOfferedToCardsThatCanTakeItOrIsGold) {
  const int highest = server.World().Data("tables").GetArray("expCards").Length();
  // Only card 1 is left with a level to gain, so it must be the sole card offered. Once it is at
  // the top as well, the reward becomes gold.
  for (practice::Card& card : player.cards) card.level = card.cardId == 1 ? 1 : highest;
  auto win = [&] {
    Reward reward;
    AddFreeLevel(player, reward, "track", 3);
    return Grant(player, reward);
  };
  JSONArray offered = win().GetObject("cardsUp").GetArray("cards");
  ASSERT_EQ(offered.Length(), 1);
  EXPECT_EQ(JSONObject(offered.First()).GetInt("cardId"), 1);
  player.FindCard(1)->level = highest;
  EXPECT_GT(win().GetInt("gold"), 0);
}

TEST_F(PracticeGrant, AFreeLevelLeavesACardWhatItHasLearnt) {
  practice::Card& card = *player.FindCard(1);
  // Sets level and experience anew for each case, so the cases don't build on each other.
  auto after = [&](int level, int experience) {
    card.level = level;
    card.exp = experience;
    RaiseCard(player, card, Upgrade::Level, true);
    return card.exp;
  };
  // Level 3 begins at 30 and level 4 at 60. The 12 learnt beyond the start of the old level are
  // added to the start of the new one: 42 becomes 72.
  EXPECT_EQ(after(3, 30 + 12), 60 + 12);
  EXPECT_EQ(after(3, 60), 60 + 30) << "ready for its level anyway";
  EXPECT_EQ(after(3, 30 + 150), 60 + 150) << "ready for several levels";
  EXPECT_EQ(after(14, 1560 + 200), 1900);
}

TEST_F(PracticeGrant, AChargeTakesAllOrNothing) {
  Grant(player, {.items = {{3, 1}}, .gems = {{2, 1, 3}}});
  Question question;
  // The player has 100 gold, 500 silver, one item 3 and three gems. Most prices join a part that
  // can be paid with one that can't, so taking part by part would show. In the last, each entry
  // fits alone, but 2 + 2 exceeds 3, so equal gems must be summed.
  const std::pair<Price, Error> tooMuch[] = {{{.gold = 101, .silver = 1}, Error::NotEnoughGold},
                                             {{.gold = 1, .silver = 501}, Error::NotEnoughSilver},
                                             {{.gold = 1, .items = {{3, 2}}}, Error::NotEnoughMaterials},
                                             {{.gems = {{2, 1, 2}, {2, 1, 2}}}, Error::NotEnoughMaterials}};
  Call call{server.World(), question, player, player};
  for (const auto& [price, error] : tooMuch) {
    EXPECT_FALSE(Charge(call, price));
    EXPECT_EQ(call.refusal, error);
  }
  // A negative price would add gold, so it is thrown out as a bad request rather than refused like
  // a lack of money.
  EXPECT_THROW((void)Charge(call, {.gold = -5}), BadRequest);
  // Asks for exactly what the player owned at the start, so it also proves that the refused
  // charges took nothing. Only this one counts as gold spent.
  EXPECT_TRUE(Charge(call, {.gold = 100, .items = {{3, 1}}, .gems = {{2, 1, 3}}}));
  EXPECT_EQ(std::tuple(player.gold, player.silver, player.ItemsOf(3), player.GemsOf(2, 1)), std::tuple(0, 500, 0, 0));
  EXPECT_THAT(deeds, testing::ElementsAre(std::pair(Deed::SpentGold, 100)));
}

TEST_F(PracticeGrant, AGemIsPickedByItsPlaceAndOnlyOnce) {
  Grant(player, {.choices = {{.source = "war", .gems = {{4, 0, 3}, {4, 1, 2}}}}});
  // Places count from 1: with two gems on offer, 0 and 3 are both outside. Failed picks leave the
  // choice open for the next line.
  EXPECT_FALSE(ChooseGemAt(player, "war", 0) || ChooseGemAt(player, "war", 3) || ChooseGemAt(player, "league", 1));
  EXPECT_TRUE(ChooseGemAt(player, "war", 2));
  EXPECT_FALSE(ChooseGemAt(player, "war", 1));
  EXPECT_EQ(std::pair(player.GemsOf(4, 0), player.GemsOf(4, 1)), std::pair(0, 2));
}

TEST_F(PracticeGrant, TheTenthShardMakesAWholeGemAlsoWhenItIsPicked) {
  // haveCount tells of shards held before, so it is absent for the first seven and is 7 when more
  // of the same gem are offered.
  EXPECT_FALSE(JSONObject(GrantGems(player, {3, 0, 7}).GetArray("gems").First()).ContainsKey("haveCount"));
  JSONObject offered = Grant(player, {.choices = {{.source = "war", .gems = {{2, 0, 3}, {3, 0, 4}}}}});
  EXPECT_EQ(offered.GetArray("chooseGems").ToString(),
            R"([{"type":2,"size":0,"count":3},{"type":3,"size":0,"count":4,"haveCount":7}])");
  EXPECT_TRUE(ChooseGemAt(player, "war", 2));
  // 7 + 4 = 11 shards, of which ten become a gem of size 1 and one remains.
  EXPECT_EQ(std::pair(player.GemsOf(3, 0), player.GemsOf(3, 1)), std::pair(1, 1));
}

TEST_F(PracticeGrant, ShardsAreAlsoPaidOutOfLargerGemsAndTheChangeComesBack) {
  struct Case {
    std::array<int, 4> owned;  // by size, from shards on
    int price;
    std::array<int, 4> left;
  };
  Question question;
  Call call{server.World(), question, player, player};
  // The sizes are worth 1, 10, 30 and 90 shards. Loose shards go first, then the smallest gem that
  // helps: in the fourth case a gem of 30 is broken for 5, and the 25 left come back as two gems
  // of 10 and 5 shards. In the last, 19 don't cover 20, so nothing changes.
  for (const Case& c : std::initializer_list<Case>{{{7, 1, 0, 0}, 5, {2, 1, 0, 0}},
                                                   {{7, 1, 0, 0}, 8, {9, 0, 0, 0}},
                                                   {{0, 2, 1, 0}, 15, {5, 0, 1, 0}},
                                                   {{0, 0, 1, 1}, 5, {5, 2, 0, 1}},
                                                   {{3, 1, 1, 1}, 133, {0, 0, 0, 0}},
                                                   {{9, 1, 0, 0}, 20, {9, 1, 0, 0}}}) {
    player.gems.clear();
    for (int size = 0; size < 4; ++size) player.gems.push_back({5, size, c.owned[size]});
    const int owned = player.GemShardsOf(5);
    EXPECT_EQ(Charge(call, {.gemShards = {{5, c.price}}}), owned >= c.price);
    std::array<int, 4> left;
    for (int size = 0; size < 4; ++size) left[size] = player.GemsOf(5, size);
    EXPECT_EQ(left, c.left) << c.price << " of " << owned;
  }
}

/// The chest is where a player meets place and prize: without one the money would just be there.
TEST(PracticeTournament, WhoWinsAPrizeHasAChestThatTellsOfIt) {
  // 30 honor is the least that earns a chest, so 29 and 30 test both sides of the limit.
  for (int honor : {2, 20, 29, 30, 300}) {
    SCOPED_TRACE(honor);
    Server server({.situation = "admin", .clock = StandingClock, .testServer = true});
    Visitor player(server);
    // Set once, before both tournaments. The second chest waits together with the first, so its
    // gold and countRewards must be the sums of both.
    int gold = player.Self().gold, picks = 0;
    for (const char* chests : {"one", "two that wait"}) {
      SCOPED_TRACE(chests);
      player.Ask("/api/admin/startTournament");
      player.Ask("/api/moder/honorAdd", {{"count", std::to_string(honor)}});
      JSONObject chest = player.Ask("/api/admin/finishTournament").GetObject("tournament").GetObject("reward");
      EXPECT_EQ(chest.GetBoolean("reward"), honor >= 30);
      EXPECT_EQ(chest.GetInt("gold"), player.Self().gold - gold);
      if (honor >= 30) EXPECT_EQ(chest.GetInt("countRewards"), picks += chest.GetInt("count"));
      EXPECT_EQ(chest.GetInt("place") > 0, player.Self().gold > gold);
    }
  }
}

TEST(PracticeLessons, GemsThatAreBeingCombinedAreWholeWhenOneNeedsTheTimer) {
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor player(server);
  // Set straight on the player, so the change has to be kept before the request that uses the
  // gems.
  player.Self().gems = {{1, 1, 9}};
  server.World().KeepChanges();
  player.Ask("/api/shop/startGemsImproving", {{"gemType", "1"}, {"gemSize", "1"}, {"count", "1"}});
  EXPECT_EQ(player.Self().GemsOf(1, 2), 0);
  // No time passes between the two checks, so it is this request, not the timer, that completes
  // the gem of size 2.
  player.Ask("/api/main/getTutorReward", {{"rewardId", "22"}});
  EXPECT_EQ(player.Self().GemsOf(1, 2), 1);
}
