/*
 * Buys offers straight from a practice server, without the game's screens, and compares the
 * player's wealth before and after with what the offers' own numbers promise. A test sets or deals
 * an offer, reads it, pays for it, picks cards where the reward leaves a choice, and takes the
 * difference between two snapshots. Another helper turns such a gain into gold, so that the
 * advertised profit can be checked against the shop's prices. The tests share no world: each
 * builds its own, and changes the player's record directly or moves the server's clock where
 * requests alone would not do.
 */
#include <gmock/gmock.h>

#include "base/Format.h"
#include "practice/Catalog.h"
#include "practice/Visitor.h"
#include "practice/clan/Benefits.h"
#include "practice/clan/Clan.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Referee.h"
#include "practice/promo/Offers.h"

namespace {

constexpr int kDay = 24 * 3600;

// The order of the members matters: the server is built from the situation and the visitor from
// the server. Naming a situation in braces, as in OfferCustomer{"smith"}, therefore reaches the
// server before it starts.
struct OfferCustomer {
  const char* situation = "veteran";
  practice::Server server{
      {.data = "practice/data", .situation = situation, .clock = StandingClock, .testServer = true}};
  Visitor me{server};

  JSONObject Shop() { return me.Ask("/api/shop"); }
  // Asks for the shop anew each time, so the answer reflects whatever the test has just changed. A
  // type that is not on sale gives None, which counts as false in a condition.
  JSONObject Offered(int type) {
    for (const JSONValue& offer : Shop().GetArray("salesList"))
      if (JSONObject(offer).GetInt("typeId") == type) return JSONObject(offer);
    return JSONObject::None();
  }
  // The tier is part of the product's name and the type travels in the payload, so a caller has to
  // make both agree with the offer it means.
  JSONObject Pay(const std::string& product, int type) {
    return me.Ask("/api/admin/buySale", {{"productId", product}, {"payload", Format(R"({"type":{0}})", type)}})
        .GetObject("reward");
  }
  /// All that offers sell, as plain sums.
  std::map<std::string, int> Wealth() {
    practice::Player& self = me.Self();
    std::map<std::string, int> all{{"gold", self.gold}, {"silver", self.silver}, {"keys", self.keys}};
    // Whole days, rounded down: 47 hours left count as 1. A premium that has ended counts as 0 and
    // not as a negative number.
    all["days"] = std::max(0, self.game->SecondsUntil(self.premiumUntil)) / kDay;
    // The sums from here on get a key only when the player has at least one such card, shard, item
    // or gem stack.
    for (const practice::Card& card : self.cards) all["exp"] += card.exp;
    for (auto [id, count] : self.shards) all["particles"] += count;
    for (auto [id, count] : self.items) all["items"] += count;
    for (const practice::GemStack& gems : self.gems) all["gems"] += gems.count;
    return all;
  }
  // Kinds that did not change are left out, so the result can be compared with a short list of
  // expected gains, and any unexpected change makes the two differ. A loss appears as a negative
  // number. Since at() throws for an unknown key, the earlier snapshot must already hold each kind
  // that the present one has.
  std::map<std::string, int> GainSince(const std::map<std::string, int>& before) {
    std::map<std::string, int> gain;
    for (auto [kind, count] : Wealth())
      if (count != before.at(kind)) gain[kind] = count - before.at(kind);
    return gain;
  }
  /// The first of every set that a reward offers.
  void Pick(const JSONObject& reward, const char* path) {
    JSONArray picks;
    // There are two forms of choice: chooseDropCards is a list of sets and needs one pick from
    // each, while dropParticles is itself a single set and needs one pick in total.
    for (const JSONValue& set : reward.GetArray("chooseDropCards"))
      picks.Add(JSONObject(practice::kept::Elements(set)[0]).Get("cardId"));
    if (reward.ContainsKey("dropParticles"))
      picks.Add(JSONObject(*reward.GetArray("dropParticles").begin()).Get("cardId"));
    // A reward without a choice, such as plain gold, sends no request at all.
    if (picks.Length() > 0) me.Ask(path, {{"cardsIds", picks.ToString()}});
  }
};

using Gain = std::map<std::string, int>;

/// What so much costs: the largest packs first, and the rest by the piece.
double CostOf(int amount, std::vector<std::pair<int, int>> packs) {  // amounts and prices
  // Pairs compare by their first member, so this puts the largest amount first. The list must not
  // be empty, even for an amount of 0, because the last line reads its smallest pack. With packs
  // of 100 for 10 and 20 for 3, an amount of 250 costs 2 * 10, then 2 * 3 for 40 of the remaining
  // 50, then 10 * 3 / 20 for the last 10: 27.5 together.
  std::ranges::sort(packs, std::greater());
  double cost = 0;
  for (auto [size, price] : packs) {
    // The integer division comes first on purpose: it counts whole packs, and the remainder goes
    // on to the next smaller size.
    cost += amount / size * price;
    amount %= size;
  }
  // What is left is smaller than the smallest pack and is charged at that pack's rate. The factor
  // 1.0 keeps the fraction, which integers would drop.
  return cost + 1.0 * amount * packs.back().second / packs.back().first;
}

/// Prices in the shop's gold.
struct ShopPrices {
  // Gold for one point of experience, for one shard that is given, and for one shard whose card
  // the player may choose.
  static constexpr double kExperience = 0.75, kShard = 10, kChosenShard = 30;
  static constexpr double kItems[] = {4, 8, 15, 20, 25};      // of each chapter; two kinds are found in each
  static constexpr double kGems[] = {50, 67, 100, 150, 200};  // whole ones of each kind

  practice::Game& game;

  // A bonus counts as part of the pack, so 100 with a bonus of 20 becomes a pack of 120 at the
  // same price. Entries that give none of the wanted amount are skipped, which also keeps CostOf
  // from dividing by zero when one list holds products of several kinds.
  std::vector<std::pair<int, int>> Packs(const JSONArray& list, const char* amount, const char* price) const {
    std::vector<std::pair<int, int>> packs;
    for (const JSONObject& pack : ReadList<JSONObject>(list))
      if (pack.GetInt(amount) > 0) packs.emplace_back(pack.GetInt(amount) + pack.GetInt("bonus"), pack.GetInt(price));
    return packs;
  }
  /// That a sum of money buys.
  double GoldFor(int cents) const {
    // The pairs are turned round, cents as the amount and gold as the price, so CostOf answers how
    // much gold the money buys. If 99 cents bought 100 gold and 299 bought 400, then 400 cents
    // would give 400 + 100 + 2 * 100 / 99, about 502.
    std::vector<std::pair<int, int>> packs;
    for (auto [gold, price] : Packs(game.Data("products").GetArray("products"), "gold", "cents"))
      packs.emplace_back(price, gold);
    return CostOf(cents, packs);
  }
  static double Items(const std::map<int, int>& items) {
    double sum = 0;
    // Two neighbouring ids share a price: ids 3 and 4 both give index 1, which is 8 gold. Ids
    // above 10 add nothing, which also keeps the index within the table.
    for (auto [id, count] : items) sum += id <= 10 ? kItems[(id - 1) / 2] * count : 0;
    return sum;
  }
  static double Gems(const std::vector<practice::GemStack>& gems) {
    double sum = 0;
    // Types count from 1 and the table from 0, so a whole gem of type 2 is worth 67. Stacks of
    // another size add nothing.
    for (const practice::GemStack& stack : gems) sum += stack.size == 1 ? kGems[stack.type - 1] * stack.count : 0;
    return sum;
  }
  // The gain is taken by value because operator[] adds the missing kinds as zeros, which then cost
  // nothing. Items and gems are not valued here, as a plain count does not tell their kinds; the
  // caller adds them from Items and Gems.
  double Worth(Gain gain, bool isShardChosen) const {
    JSONObject shop = game.Data("shop");
    // The prices of the second premium in the list. They are sold by the hour, hence the days
    // times 24 below.
    JSONArray heroism = JSONObject(shop.GetArray("premiums").begin()[1]).GetArray("prices");
    return gain["gold"] + CostOf(gain["silver"], Packs(shop.GetArray("silverPacks"), "silver", "gold")) +
           CostOf(gain["keys"], Packs(shop.GetArray("keysPacks"), "keys", "gold")) +
           CostOf(gain["days"] * 24, Packs(heroism, "hours", "price")) + kExperience * gain["exp"] +
           (isShardChosen ? kChosenShard : kShard) * gain["particles"];
  }
};

}  // namespace

// Buys each listed type at the second tier and expects exactly the promised gain, with nothing
// left owed afterwards.
TEST(OffersOnTheServer, EachRegularOneGivesWhatItsNumbersSayAndIsTaken) {
  OfferCustomer world;
  for (int type : {3, 6, 12, 13, 16, 19, 20, 21, 22, 23, 24, 26, 31}) {
    world.me.Ask("/api/admin/changeSale", {{"typeId", std::to_string(type)}});
    // The nominal has to match the number at the end of daily_sale_2, the product that is paid for
    // below.
    world.me.Ask("/api/admin/changeSaleNominal", {{"nominal", "2"}});
    // Read before the payment, so that the promise is the one the player saw.
    auto o = practice::Read<practice::RegularOffer>(world.Offered(type));
    // The values mean something different for each type, and this table translates them. Type 20,
    // for example, gives value1 + value3 items, while type 22 gives value1 * value3 experience and
    // value1 * value4 shards. All the rows are computed on each pass, but only the row of the
    // current type is used.
    std::map<int, Gain> promised{{3, {{"silver", o.value1}}},
                                 {6, {{"days", o.value1}}},
                                 {12, {{"days", o.value1}, {"exp", o.value2}, {"gold", o.value3}}},
                                 {13, {{"particles", o.value1}}},
                                 {16, {{"gems", o.value1}}},
                                 {19, {{"keys", o.value1}}},
                                 {20, {{"items", o.value1 + o.value3}}},
                                 {21, {{"gold", o.value1}}},
                                 {22, {{"exp", o.value1 * o.value3}, {"particles", o.value1 * o.value4}}},
                                 {23, {{"particles", o.value1}}},
                                 {24, {{"days", o.value1}, {"gold", o.value2}, {"particles", o.value3}}},
                                 {26, {{"gold", o.value1}}},
                                 {31, {{"items", o.value1}}}};
    Gain before = world.Wealth();
    JSONObject reward = world.Pay("daily_sale_2", type);
    world.Pick(reward, "/api/shop/action_reward");
    world.Pick(reward, "/api/shop/action_reward");  // as after a lost answer
    // As the comparison is exact, it also shows that the repeated pick above granted nothing more.
    EXPECT_EQ(world.GainSince(before), promised[type]) << type;
    EXPECT_TRUE(world.Offered(type).GetBoolean("complete")) << type;
    EXPECT_FALSE(world.Shop().GetBoolean("saleReward")) << type;
  }
}

// The same check for the special offers, which have a product, a reward request and a completion
// flag of their own.
TEST(OffersOnTheServer, EachSpecialOneGivesWhatItsNumbersSay) {
  OfferCustomer world;
  for (int type : {1, 2, 3, 4, 5, 7, 8, 9}) {
    world.me.Ask("/api/admin/changeSpecialSale", {{"typeId", std::to_string(type)}});
    auto o = practice::Read<practice::SpecialOffer>(world.Shop().Get("specialSale"));
    int items = 0;
    for (auto [quality, count] : o.itemsPerChapter) items += count;
    // Type 1 gives its experience value times, the other types once for each of the offer's cards.
    // Only type 9 reads value as a number of keys.
    Gain promised{{"gold", o.gold},
                  {"silver", o.silver},
                  {"keys", type == 9 ? o.value : 0},
                  {"items", items},
                  {"exp", o.exp * (type == 1 ? o.value : static_cast<int>(o.cardsIds.size()))}};
    // GainSince leaves out what did not change, so promises of zero must go too or the maps would
    // never be equal.
    std::erase_if(promised, [](const auto& kind) { return kind.second == 0; });
    Gain before = world.Wealth();
    world.Pick(world.Pay("special_sale_1", type), "/api/shop/special_sale_reward");
    EXPECT_EQ(world.GainSince(before), promised) << type;
    EXPECT_TRUE(world.Shop().GetObject("specialSale").GetBoolean("isComplete")) << type;
    EXPECT_FALSE(world.Shop().GetBoolean("specialSaleReward")) << type;
  }
}

TEST(OffersOnTheServer, ShardsAreOfferedForTheCardsThatHaveAUseForThem) {
  OfferCustomer world{"smith"};
  // No admin request sets the offer first; the type in the payload is what asks for the shards.
  JSONArray offered = world.Pay("daily_sale_1", practice::kParticleChoiceOffer).GetArray("dropParticles");
  EXPECT_EQ(offered.Length(), 5);
  for (const JSONValue& card : offered) EXPECT_NE(JSONObject(card).GetInt("cardId"), 40) << "it is fully evolved";
}

// First checks this test's own price constants against the shop's chests, bundles and gems, then
// buys the offers and weighs them. A failure in the first part means that the constants are out of
// date, not that an offer is worth too little.
TEST(OffersOnTheServer, AreWorthAsManyTimesTheirPriceAsTheySay) {
  OfferCustomer world;
  ShopPrices prices{world.server.World()};
  JSONObject shop = world.server.World().Data("shop");
  for (const JSONObject& chest : ReadList<JSONObject>(shop.GetArray("chests")))
    EXPECT_NEAR(prices.Worth({{"exp", 3 * chest.GetInt("exp")}, {"particles", chest.GetInt("particlesCount")}}, false),
                chest.GetInt("gold"), 0.1 * chest.GetInt("gold"))
        << "the prices that this test reckons with are no longer those of the shop's chests";
  for (const JSONObject& pile : ReadList<JSONObject>(shop.GetArray("bigBundles")))
    EXPECT_NEAR(prices.Items(practice::Read<std::map<int, int>>(pile.Get("items"))), pile.GetInt("gold"),
                0.2 * pile.GetInt("gold"))
        << "nor are those of its items";
  for (const JSONObject& bundle : ReadList<JSONObject>(shop.GetArray("gemBundles"))) {
    // A bundle may cost gold, silver or both, and 100 silver count as 1 gold here.
    double gold = bundle.GetInt("gold") + bundle.GetInt("silver") / 100.0, expected = 0;
    // The contents are random, so their average is compared: a kind of type 2 with a chance of 40
    // in a bundle of 10 adds 67 * 40 / 100 * 10 = 268 gold.
    for (const JSONObject& kind : ReadList<JSONObject>(bundle.GetArray("values")))
      expected += prices.kGems[kind.GetInt("typeId") - 1] * kind.GetInt("chance") / 100 * bundle.GetInt("count");
    EXPECT_NEAR(expected, gold, 0.2 * gold) << "nor are those of its gems";
  }

  // Buys one offer and compares its worth with the advertised multiple of its price. The world is
  // kept from one purchase to the next, so whatever could distort the gain is reset first and each
  // purchase is measured against a snapshot of its own.
  auto buy = [&](bool isSpecial, int type, int tier) {
    const std::string kind = isSpecial ? "Special" : "", number = std::to_string(tier);
    world.me.Ask("/api/admin/change" + kind + "Sale", {{"typeId", std::to_string(type)}});
    world.me.Ask("/api/admin/change" + kind + "SaleNominal", {{"nominal", number}});
    // Fetched before the payment, because its profit and values are still needed after the
    // purchase.
    JSONObject offer = isSpecial ? world.Shop().GetObject("specialSale") : world.Offered(type);
    const std::string product = (isSpecial ? "special_sale_" : "daily_sale_") + number;
    for (practice::Card& card : world.me.Self().cards) card.exp = 0;  // what they can't learn would be paid in silver
    // Without a premium left over from an earlier purchase, the days counted afterwards are the
    // ones that this purchase brings.
    world.me.Self().premiumUntil = 0;
    const Gain before = world.Wealth();
    // A Gain only counts items and gems, while their worth depends on the kind, so they are valued
    // directly before and after the purchase.
    auto goods = [&] { return prices.Items(world.me.Self().items) + prices.Gems(world.me.Self().gems); };
    const double goodsBefore = goods();
    JSONObject reward = world.Pay(product, type);
    world.Pick(reward, isSpecial ? "/api/shop/special_sale_reward" : "/api/shop/action_reward");
    Gain gain = world.GainSince(before);
    // These two types hand over one day's gold at the payment and the same again later, five times
    // in all, so the single portion seen here stands for a fifth.
    if (isSpecial ? type == practice::kGoldEveryDay : type == practice::kDailyGoldOffer) gain["gold"] *= 5;
    if (!isSpecial && type == practice::kTreasuryOffer) gain["gold"] += offer.GetInt("value2");
    if (!isSpecial && type == practice::kMembersOffer) gain["gold"] += offer.GetInt("value2") * offer.GetInt("value3");
    const double worth = prices.Worth(gain, reward.ContainsKey("dropParticles")) + goods() - goodsBefore;
    int cents = 0;
    for (const JSONObject& sold : ReadList<JSONObject>(world.server.World().Data("products").GetArray("products")))
      if (sold.GetString("id") == product) cents = sold.GetInt("cents");
    // Five percent of slack is allowed. With a profit of 3 and a price that would buy 500 gold,
    // the reward must be worth at least 0.95 * 3 * 500 = 1425.
    EXPECT_GE(worth, 0.95 * offer.GetNumber("profit") * prices.GoldFor(cents)) << product << ", type " << type;
  };
  // Regular offers are bought in four tiers and special ones in three.
  for (int type : {3, 5, 6, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 26, 30, 31})
    for (int tier = 1; tier <= 4; ++tier) buy(false, type, tier);
  for (int type : {1, 2, 3, 4, 5, 7, 8, 9})
    for (int tier = 1; tier <= 3; ++tier) buy(true, type, tier);
}

// The special offer shows three cards that the player lacks. When one of them is found elsewhere,
// the offer must still show three, and again none that the player has.
TEST(OffersOnTheServer, NewCardsAreStillNewWhenThePlayerHasFoundOneOfThemElsewhere) {
  OfferCustomer world;
  // Asks the shop again at each call, so the checks below see the offer as it is after the card
  // was added.
  auto cards = [&] { return practice::Read<practice::SpecialOffer>(world.Shop().Get("specialSale")).cardsIds; };
  world.me.Self().cards.push_back({.cardId = cards().front()});
  ASSERT_EQ(cards().size(), 3u);
  for (int id : cards()) EXPECT_FALSE(world.me.Self().FindCard(id));
}

TEST(OffersOnTheServer, ItemsOfChaptersThatDoNotExistAreDeliveredAllTheSame) {
  OfferCustomer world;
  constexpr int kItems = practice::kSingleItemsOffer;
  // Put straight into the player's state, past the admin requests. The saleId of 4 goes with
  // daily_sale_4, which is paid for below.
  world.me.Self().State<practice::PlayerOffers>().regular = {
      {.typeId = kItems, .saleId = 4, .value1 = 40, .value2 = 4, .tag = "dailySale4"}};  // as a kept world may have it
  Gain before = world.Wealth();
  world.Pay("daily_sale_4", kItems);
  EXPECT_EQ(world.GainSince(before), (Gain{{"items", 40}}));
}

TEST(OffersOnTheServer, NoNewCardsAreSoldToWhoHasThemAll) {
  OfferCustomer world;
  world.me.Ask("/api/admin/changeSale", {{"typeId", "9"}});
  EXPECT_TRUE(world.Offered(practice::kCardOffer));
  // Without this the last check could pass although nothing had changed: the special offer has to
  // start out as one of new cards.
  ASSERT_EQ(world.Shop().GetObject("specialSale").GetInt("typeId"), practice::kNewCards);
  // Adds only the missing cards, so that the player owns each collectible one without duplicates.
  for (int id : world.server.World().Cards().Collectible())
    if (!world.me.Self().FindCard(id)) world.me.Self().cards.push_back({.cardId = id});
  EXPECT_FALSE(world.Offered(practice::kCardOffer));
  EXPECT_EQ(world.Shop().GetObject("specialSale").GetInt("typeId"), practice::kRichChest);
}

// The clock moves on a day between the look at the shop and the payment. The receipt must still
// bring the cards that were shown, and must not use up the offer of the new day.
TEST(OffersOnTheServer, AReceiptAfterTheEndGivesTheCardsThatWereShown) {
  OfferCustomer world;
  auto shown = practice::Read<practice::SpecialOffer>(world.Shop().Get("specialSale"));
  ASSERT_EQ(shown.cardsIds.size(), 3u);
  // None of them is owned at first, so finding them later proves that this payment delivered them.
  for (int id : shown.cardsIds) EXPECT_FALSE(world.me.Self().FindCard(id));
  world.server.Shift(kDay);
  JSONArray told = world.Pay("special_sale_1", practice::kNewCards).GetArray("dropCards");
  ASSERT_EQ(told.Length(), 3);
  // The values are checked twice, in the reward that is told to the client and in the cards that
  // the player really gets, because the two could differ.
  for (const JSONObject& card : ReadList<JSONObject>(told))
    EXPECT_EQ(std::tuple(card.GetInt("level"), card.GetInt("quality"), card.GetInt("evolution")),
              std::tuple(shown.value, shown.value2, shown.value3));
  for (int id : shown.cardsIds) {
    const practice::Card* card = world.me.Self().FindCard(id);
    ASSERT_TRUE(card);
    EXPECT_EQ(std::tuple(card->level, card->quality, card->evolution),
              std::tuple(shown.value, shown.value2, shown.value3));
  }
  EXPECT_FALSE(world.Shop().GetObject("specialSale").GetBoolean("isComplete")) << "today's is still to be had";
}

// Goes through the clan offers day by day. The expected state is the whole wealth before plus the
// promised shares, so gold that went to the wrong pocket would show as well.
TEST(OffersOnTheServer, AClansMemberIsOfferedItsThreeInTurnAndTheClanGetsItsShare) {
  // The second world has a server of its own, with a player to whom these offers must not be
  // shown.
  OfferCustomer world{"clan-leader"}, loner;
  practice::Game& game = world.server.World();
  const std::vector<practice::Id> mates = ClanmatesOf(world.me.Self());
  ASSERT_EQ(mates.size(), 9u) << "fewer than the catalogue's ten, who could not all be served";
  // Extends the buyer's wealth by the clan's treasury and by what the mates hold together. Mates'
  // days count only for the premium with id 2.
  auto wealth = [&] {
    Gain all = world.Wealth();
    all["treasury"] = ClanOf(world.me.Self())->gold;
    for (practice::Id id : mates) {
      const practice::Player& mate = *game.PlayerById(id);
      all["mates' gold"] += mate.gold;
      all["mates' days"] += mate.premiumId == 2 ? std::max(0, game.SecondsUntil(mate.premiumUntil)) / kDay : 0;
    }
    return all;
  };
  // The order is that of the days: each pass ends with a shift of one day, after which the next
  // type has to be on sale.
  for (int type : {10, 11, 6}) {
    EXPECT_FALSE(loner.Offered(type)) << type;
    ASSERT_TRUE(world.Offered(type)) << type;
    auto o = practice::Read<practice::RegularOffer>(world.Offered(type));
    // Type 10 pays value2 into the treasury, type 11 gives value3 shares of value2 gold to the
    // mates, and type 6 gives value2 days to each of the nine mates.
    std::map<int, Gain> promised{{10, {{"gold", o.value1}, {"treasury", o.value2}}},
                                 {11, {{"gold", o.value1}, {"mates' gold", o.value2 * o.value3}}},
                                 {6, {{"days", o.value1}, {"mates' days", o.value2 * std::ssize(mates)}}}};
    Gain expected = wealth();
    for (auto [kind, count] : promised[type]) expected[kind] += count;
    world.Pay(Format("daily_sale_{0}", o.saleId), type);
    EXPECT_EQ(wealth(), expected) << type;
    EXPECT_TRUE(world.Offered(type).GetBoolean("complete")) << type;
    // Both clocks move together, so that the player without a clan is always looked at on the same
    // day.
    world.server.Shift(kDay);
    loner.server.Shift(kDay);
  }
}

// With no clan to receive it, the clan's part is added to the buyer's own gold: 100 for the
// treasury in the first case, ten shares of 10 in the second.
TEST(OffersOnTheServer, TheClansGoldStaysWithABuyerWhoHasNoClanAnyMore) {
  OfferCustomer world;
  EXPECT_EQ(world.Pay("daily_sale_1", practice::kTreasuryOffer).GetInt("gold"), 100 + 100);
  EXPECT_EQ(world.Pay("daily_sale_1", practice::kMembersOffer).GetInt("gold"), 100 + 10 * 10);
}

TEST(OffersOnTheServer, DailyGoldComesFiveTimesAlsoAfterAnAbsence) {
  OfferCustomer world;
  int aDay = world.Pay("daily_sale_1", practice::kDailyGoldOffer).GetInt("gold");
  ASSERT_GT(aDay, 0);
  // Pairs of days away and portions due. The payment itself gave the first portion, the next day
  // brings the second, asking again on that day brings none, and nine days later the remaining
  // three come at once. That makes five, so the last day owes nothing.
  for (auto [daysAway, due] : {std::pair(0, 0), {1, 1}, {0, 0}, {9, 3}, {1, 0}}) {
    world.server.Shift(daysAway * kDay);
    EXPECT_EQ(world.Shop().GetBoolean("saleReward"), due > 0);
    EXPECT_EQ(world.me.Ask("/api/shop/action_reward").GetObject("reward").GetInt("gold"), due * aDay);
  }
}

// Four offers are paid for and their choices left open. On the next day both daily portions of
// gold and both open choices must come through the same request, one after another.
TEST(OffersOnTheServer, AllThatSeveralOfThemOweIsHandedOver) {
  OfferCustomer world;
  // Deals an offer of the first tier just to read its numbers.
  auto offer = [&](int type) { return *practice::DealOffer(world.me.Self(), type, 1); };
  const int experience = offer(practice::kExperienceBundle).value2;
  const int particles = offer(practice::kParticleChoiceOffer).value1;
  const int goldADay = world.Pay("daily_sale_1", practice::kDailyGoldOffer).GetInt("gold") +
                       world.Pay("special_sale_1", practice::kGoldEveryDay).GetInt("gold");
  for (int type : {practice::kExperienceBundle, practice::kParticleChoiceOffer}) world.Pay("daily_sale_1", type);

  world.server.Shift(kDay);
  const Gain before = world.Wealth();
  // The limit of five visits turns a reward that stays owed for ever into a failed comparison
  // instead of an endless loop.
  for (int visits = 0; visits < 5 && world.Shop().GetBoolean("saleReward"); ++visits)
    world.Pick(world.me.Ask("/api/shop/action_reward").GetObject("reward"), "/api/shop/action_reward");
  Gain gained = world.GainSince(before);
  gained.erase("days");  // of Heroism, one of which is over
  EXPECT_EQ(gained, (Gain{{"exp", experience}, {"gold", goldADay}, {"particles", particles}}));
}

// Pays twice for each product, with a type that fits no offer. The second payment can deliver
// nothing any more and must become gold, one for each cent.
TEST(OffersOnTheServer, WhatIsPaidForAndNoLongerToBeHadComesAsGold) {
  constexpr int kNoOffer = 99, kCents = 299;
  OfferCustomer world;
  for (const char* product : {"starter_pack", "safe_gold_1", "daily_sale_2"}) {
    world.Pay(product, kNoOffer);
    // Read after the first payment, which may still have delivered the product itself; only the
    // second one is measured.
    const int gold = world.me.Self().gold;
    world.Pay(product, kNoOffer);  // as from a second phone
    EXPECT_EQ(world.me.Self().gold, gold + kCents) << product;
  }
}

TEST(OffersOnTheServer, GiftsAndStockRunOutAndComeBack) {
  OfferCustomer world;
  world.me.Self().cards = {{.cardId = 1}};  // to be trained every day
  // Repeats a request until it is refused and returns how often it succeeded. The limit of 9 ends
  // the loop if a gift never runs out.
  auto timesGiven = [&](const char* path, practice::Fields fields = {}) {
    int times = 0;
    while (times < 9 && world.me.ErrorOf(path, fields) == 0) ++times;
    return times;
  };
  // The visits fall on days 0, 6 and 7. The chest of booster 2 is there on the first, still
  // missing on the seventh day and back after a full week, while the other gifts and the stock are
  // renewed by each visit.
  for (auto [daysAway, chests] : {std::pair(0, 1), {6, 0}, {1, 1}}) {
    world.server.Shift(daysAway * kDay);
    EXPECT_EQ(timesGiven("/api/shop/get_prize"), 1);
    EXPECT_EQ(timesGiven("/api/shop/buy_card", {{"card_id", "0"}}), 5);
    EXPECT_EQ(timesGiven("/api/shop/get_prize", {{"booster_id", "2"}}), chests);
    EXPECT_THAT(timesGiven("/api/shop/buyBundle"), testing::AnyOf(2, 3));
  }
}

// Type 27 halves the raid from 40 to 20, type 28 halves the upgrade from 350 to 175, and type 3
// serves as the control that changes neither.
TEST(OffersOnTheServer, DiscountsHalveWhatRaidsAndUpgradesCost) {
  OfferCustomer world;
  auto raidPrice = [&] {
    JSONObject threeHours(world.me.Ask("/api/pvp/bosses").GetObject("raid").GetArray("prices").begin()[2]);
    return JSONObject(threeHours.GetArray("boosters").begin()[1]).GetInt("gold");
  };
  // The price is told in two places, for the single card and in the general list. Both have to
  // agree, or the player would be shown one price and asked another.
  auto levelPrice = [&] {
    JSONObject offer = world.me.Ask("/api/inventory/getCardUpgradeItems", {{"cardId", "50"}, {"type", "1"}});
    int price = JSONObject(*offer.GetArray("priceUpgradeCards").begin()).GetInt("silver");
    JSONObject listed(world.me.Ask("/api/main/cards").GetArray("priceUpgradeCards").begin()[4]);
    EXPECT_EQ(listed.GetInt("silver"), price);
    return price;
  };
  for (auto [type, raid, level] : {std::tuple("27", 20, 350), {"28", 40, 175}, {"3", 40, 350}}) {
    world.me.Ask("/api/admin/changeSale", {{"typeId", type}});
    EXPECT_EQ(std::pair(raidPrice(), levelPrice()), std::pair(raid, level)) << type;
  }
}

TEST(OffersOnTheServer, TheNoticesHalveEnergyAndDoubleABossesSpoils) {
  // Builds a new world for each run, so that both fights begin from the same state and the
  // experience can be compared exactly.
  auto withNotices = [](bool areOn) {
    OfferCustomer world;
    if (areOn) world.me.Ask("/api/admin/changeSale", {{"typeId", "7"}, {"typeId", "8"}});
    int exp = world.me.Self().exp;
    EXPECT_EQ(world.me.ErrorOf("/api/pvp/join", {{"bossId", "5"}}), 0);
    FightOf(world.me.Self())->PlayOut();
    world.server.World().KeepChanges();
    // The gold is noted before the energy is bought, so that the price told can be checked against
    // the gold really taken.
    int gained = world.me.Self().exp - exp, gold = world.me.Self().gold;
    int told = world.me.Ask("/api/shop/buy_energy").GetObject("user").GetInt("energyPrice");
    EXPECT_EQ(gold - world.me.Self().gold, told);
    return std::pair(gained, told);
  };
  auto [experience, price] = withNotices(false);
  // Twice nothing is nothing, so the comparison below would prove little if the fight gave no
  // experience.
  EXPECT_GT(experience, 0);
  EXPECT_EQ(withNotices(true), std::pair(2 * experience, price / 2));
}

TEST(OffersOnTheServer, TheLessonOnGoldBeginsADayOfDoubleGoldOnce) {
  // With "6" the end of the lesson is heard directly; with "7" the server learns of it only from
  // the following lesson.
  for (const char* heardOf : {"6", "7"}) {  // the request that told its end may be lost
    OfferCustomer world{"lesson-6"};
    auto finish = [&](const char* lesson) {
      world.me.Ask("/api/main/saveTutorStep", {{"step", lesson}, {"substep", "99"}});
    };
    EXPECT_EQ(world.Shop().GetInt("tutorialDoubleGoldTime"), 0);
    finish(heardOf);
    world.server.Shift(3600);
    // Telling the end again an hour later must not start the day anew: 86400 - 3600 = 82800
    // seconds are left.
    finish("6");
    EXPECT_EQ(world.Shop().GetInt("tutorialDoubleGoldTime"), kDay - 3600) << heardOf;
  }
}
