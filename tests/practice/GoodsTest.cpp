// What the tables sell or let a player win is of use, and what an upgrade asks for can be had.

#include <gtest/gtest.h>

#include <functional>

#include "base/Format.h"
#include "practice/Catalog.h"
#include "practice/Visitor.h"
#include "practice/arena/Arena.h"
#include "practice/events/TokenEvent.h"
#include "practice/promo/Offers.h"
#include "practice/pve/Bosses.h"
#include "practice/reward/Grant.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {
namespace {

/// "item 3" → where it comes from, or what it is for.
using Goods = std::map<std::string, std::string>;

// Gathers what the shop and the events give in found, then lists in Wanted what has a purpose.
// Both maps must build their keys in the same form, such as "item 3" or "gem 2", because the test
// compares nothing but the keys.
struct Collector {
  Server server{{.situation = "clan-leader", .seed = 1, .clock = StandingClock, .testServer = true}};
  Visitor visitor{server};
  Game& game = server.World();
  // Filled with emplace, so a thing that comes from several places keeps the first source that
  // gave it.
  Goods found;

  /// Often enough for chance to show all that there is.
  void Take(const std::string& source, int times, const std::function<void()>& take) {
    Player& me = visitor.Self();
    // Each source starts with a full purse, so no price stands in the way, and with empty bags, so
    // what lies in them afterwards came from this source. Cards are not cleared, so a hidden card
    // is reported again under each later source.
    me.gold = me.silver = me.keys = 100'000'000;
    me.items.clear(), me.gems.clear(), me.spells.clear();
    // The edits above were made straight on the player, so they are kept before take sends a
    // request.
    game.KeepChanges();
    while (times-- > 0) take();
    for (const Card& card : me.cards)
      EXPECT_FALSE(game.Cards().Find(card.cardId).GetBoolean("hidden"))
          << source << " gives card " << card.cardId << ", which only opponents have";
    for (auto [id, count] : me.items) found.emplace(Format("item {0}", id), source);
    for (int id : me.spells) found.emplace(Format("spell {0}", id), source);
    // Sizes that can be counted in shards share one key per type, since Wanted asks for gems by
    // type alone. A larger gem gets a key with its size, which Wanted never produces, so it would
    // fail as useless.
    for (const GemStack& gems : me.gems)
      found.emplace(
          Format(gems.size < std::ssize(kShardsInGem) ? "gem {0}" : "gem {0} of size {1}", gems.type, gems.size),
          source);
  }
  // Grants a reward read from a table directly, without playing for it. Once is enough, as no
  // chance is involved.
  void Win(const std::string& source, const Reward& reward) {
    Take(source, 1, [&] { Grant(visitor.Self(), reward); });
  }
  // Goes through the real request instead, and each of the tries must succeed, not just one.
  void Ask(const std::string& source, int times, const std::string& path, const Fields& fields) {
    Take(source, times, [&] { EXPECT_EQ(visitor.ErrorOf(path, fields), 0) << source; });
  }

  void Buy() {
    // An offer whose deal has no tag is skipped. The others are bought twice in each of four
    // tiers, which makes eight purchases per offer.
    for (const JSONMember& offer : game.Data("offers").GetObject("regular"))
      if (!DealOffer(visitor.Self(), std::stoi(offer.key), 1)->tag.empty())
        for (const char* tier : {"1", "2", "3", "4"})
          Ask("regular offer " + offer.key, 2, "/api/admin/buySale",
              {{"productId", std::string("daily_sale_") + tier}, {"payload", Format(R"({"type":{0}})", offer.key)}});
    for (const JSONMember& offer : game.Data("offers").GetObject("special"))
      for (const char* tier : {"1", "2", "3"})
        Ask("special offer " + offer.key, 2, "/api/admin/buySale",
            {{"productId", std::string("special_sale_") + tier}, {"payload", Format(R"({"type":{0}})", offer.key)}});
    // Holds only a card, so it adds nothing to found and merely passes the check for hidden cards
    // in Take.
    Win("starter pack", {.cards = {game.Data("starter-pack").GetObject("sale").GetInt("cardId")}});
    // What a bundle or casket holds is drawn by chance, hence the many repeats: too few, and a
    // rare thing would be reported as one that nobody can get.
    for (const char* bundle : {"1", "2", "3", "4"})
      Ask(std::string("gem bundle ") + bundle, 20, "/api/shop/buyGemBundle", {{"bundleId", bundle}});
    for (const JSONMember& kind : game.Data("shop").GetObject("gacha").GetObject("perMille"))
      Ask("casket with " + kind.key, 25, "/api/admin/buyGacha", {{"type", kind.key}});
  }

  void Play() {
    for (const char* event : {"goblins", "halloween", "newYear", "valentine"})
      for (const JSONValue& step : game.Data(event).GetArray("steps"))
        Take(event, 5, [&] { GrantPrizes(visitor.Self(), JSONObject(step).GetArray("rewards"), event); });
    // A reference into the player's own state. The next Take keeps these values before the first
    // league request goes out, so the season's rewards are within reach.
    Standing& standing = visitor.Self().State<Standing>();
    standing.seasonLeague = Standing::kLegend;
    standing.seasonRating = 1'000'000;
    // Only leagues with an id below kLowestLeague are asked for their reward.
    for (const JSONValue& value : game.Data("season").GetArray("leagueRewards"))
      if (JSONObject row(value); row.GetInt("leagueId") < Standing::kLowestLeague)
        Ask("league " + row.Get("leagueId").ToString(), 1, "/api/pvp/rewardLeague",
            {{"leagueId", row.Get("leagueId").ToString()}, {"rating", std::to_string(row.GetInt("legendRating"))}});
    // Places without gems are passed over, and only the gems of the others are granted.
    for (const char* day : {"qualifying", "champions", "juniors"})
      for (const JSONValue& prize : game.Data("championship").GetObject(day).GetArray("prizes"))
        if (JSONObject place(prize); place.ContainsKey("gems"))
          Win(std::string("championship, ") + day, {.gems = Read<std::vector<GemStack>>(place.Get("gems"))});
    Win("clan war", {.gems = Read<std::vector<GemStack>>(game.Data("war").Get("gemsOfLastFight"))});
    // A chapter gives its spells as a whole and a further reward for each of its quests, so both
    // are collected.
    for (const JSONValue& value : game.Data("quests").GetArray("story")) {
      Win("story", {.spells = Read<std::vector<int>>(JSONObject(value).Get("spells"))});
      for (const JSONValue& quest : JSONObject(value).GetArray("quests"))
        Win("story", Read<Reward>(JSONObject(quest).Get("reward")));
    }
    for (const Boss& boss : AllBosses(game))
      for (int item : boss.items) Win(Format("boss {0}", boss.bossId), {.items = {{item, 1}}});
  }

  Goods Wanted() {
    Goods wanted;
    auto steps = [&](const char* table) { return game.Data("tables").GetArray(table).Length(); };
    // A price belongs to the step from level to level + 1, so the loop ends one short of the
    // table's length: with 15 entries the last step asked about is 14 to 15. Card 1 stands for all
    // cards.
    for (int level = 1; level < steps("expCards"); ++level)
      for (auto [id, count] : PriceOfUpgrade(game, {.cardId = 1, .level = level}, Upgrade::Level).items)
        wanted.emplace(Format("item {0}", id), Format("level {0}", level + 1));
    // Quality counts from 0, so here each entry of the table is a step, and the label names the
    // quality it leads to. The price is in shards by gem type, which gives the same key as a gem
    // found in Take.
    for (int quality = 0; quality < steps("gemsInfo"); ++quality)
      for (auto [type, count] : PriceOfUpgrade(game, {.cardId = 1, .quality = quality}, Upgrade::Quality).gemShards)
        wanted.emplace(Format("gem {0}", type), Format("quality {0}", quality + 1));
    for (const JSONValue& value : game.Data("tables").GetArray("items"))
      if (JSONObject item(value); item.GetInt("type") == 2)
        wanted.emplace(Format("item {0}", item.GetInt("itemId")), "a running upgrade");
    // Every spell in the table counts as wanted, so adding one that no source gives makes the test
    // fail.
    for (const JSONValue& spell : game.Data("spells").GetArray("spells"))
      wanted.emplace(Format("spell {0}", JSONObject(spell).GetInt("id")), "the spell book");
    return wanted;
  }
};

}  // namespace

// Checks both directions: nothing found may be missing from wanted, and nothing wanted may be
// missing from found. Buy and Play must both have run before the comparison, as neither covers all
// sources alone.
TEST(PracticeGoods, AreOfUseAndCanBeHad) {
  Collector collector;
  collector.Buy();
  collector.Play();
  const Goods wanted = collector.Wanted();
  for (const auto& [goods, source] : collector.found)
    EXPECT_TRUE(wanted.contains(goods)) << source << " gives " << goods << ", which is of no use";
  for (const auto& [goods, purpose] : wanted)
    EXPECT_TRUE(collector.found.contains(goods)) << purpose << " asks for " << goods << ", which nobody can get";
}

/// Who lacks a gem is sent to a bundle, and told that nothing brings it cheaper.
TEST(PracticeGoods, TheRecommendedGemsAreTheCheapest) {
  Server server{{.situation = "clan-leader", .seed = 1, .clock = StandingClock}};
  for (int gem = 1; gem <= 5; ++gem) {
    // Bundle id to the price of one gem, up to a constant factor: price / count / chance. A bundle
    // of 5 gems for 100 silver with a chance of 20 gives 100 / 5 / 20 = 1. The factor 1.0 keeps
    // the division from being cut to whole numbers.
    std::map<int, double> prices;
    for (const JSONValue& value : server.World().Data("shop").GetArray("gemBundles"))
      for (JSONObject bundle(value); const JSONValue& drop : bundle.GetArray("values"))
        if (JSONObject(drop).GetInt("typeId") == gem && bundle.ContainsKey(gem <= 2 ? "silver" : "gold"))
          prices[bundle.GetInt("id")] = 1.0 * bundle.GetInt(gem <= 2 ? "silver" : "gold") / bundle.GetInt("count") /
                                        JSONObject(drop).GetInt("chance");
    // Gems 1 and 2 are compared by silver prices and the others by gold, so the two groups have
    // different recommended bundles. A tie is allowed.
    const int recommended = gem <= 2 ? 2 : 3;
    for (auto [id, price] : prices) EXPECT_LE(prices[recommended], price) << "gem " << gem << " in bundle " << id;
  }
}

}  // namespace practice
