// Bravery and Heroism: their prices, what they add while they last, and the offer when they are over.

#include "practice/shop/Premium.h"

#include <algorithm>
#include <utility>

#include "practice/Calendar.h"
#include "practice/profile/Progress.h"
#include "practice/pve/Quests.h"
#include "practice/shop/MarketDay.h"
#include "practice/shop/Shop.h"
#include "practice/tutorial/Tutorial.h"

namespace practice {
namespace {

constexpr int kHeroismKind = 2;

struct PremiumHeld {
  int id = 0;      // as it was last seen
  int energy = 0;  // the part of the player's most energy that comes from it
  int ended = 0;   // the kind that has run out and is still to be offered again
  KEPT(id, energy, ended)
};

int RunningPremium(const Player& player) { return player.premiumUntil > player.game->Time() ? player.premiumId : 0; }

JSONObject PremiumKind(Game& game, int id) {
  for (const JSONValue& kind : game.Data("shop").GetArray("premiums"))
    if (JSONObject(kind).GetInt("id") == id) return JSONObject(kind);
  return JSONObject::None();
}

/// Not for sale while a better kind runs, nor beyond its longest time.
JSONObject PremiumOffer(const Player& player, JSONObject kind) {
  int running = RunningPremium(player), id = kind.GetInt("id");
  int held = running == id ? player.game->SecondsUntil(player.premiumUntil) : 0;
  JSONArray prices;
  for (JSONObject price : ReadList<JSONObject>(kind.GetArray("prices"))) {
    if (int lower = price.GetInt("priceDiscount"); lower > 0 && HasDoneSixTasks(player, DayAt(ShopTime(player))))
      price.Add("price", lower).Add("priceDiscount", 0).Add("premiumDiscount", true);
    if (id == kHeroismKind && prices.Length() == 0 && IsFirstHeroismFree(player)) price.Add("price", 0);
    int hours = price.GetInt("hours");
    int bonus = MarketTerms(player).GetObject("bonusHours").GetInt(std::to_string(hours));
    price.Add("bonusHours", bonus);
    prices.Add(price.Add("hide", running > id || held > (kind.GetInt("mostHours") - hours - bonus) * 3600));
  }
  return kind.Add("prices", prices);
}

void FollowPremium(Player& player) {
  int running = RunningPremium(player);
  if (running == std::as_const(player).State<PremiumHeld>().id) return;
  PremiumHeld& held = player.State<PremiumHeld>();
  int energy = PremiumBonus(player, "energy");
  player.energyMax += energy - held.energy;
  if (energy < held.energy && player.energy <= player.energyMax + held.energy - energy)  // not what was won on top
    player.energy = std::min(player.energy, player.energyMax);
  held = {.id = running, .energy = energy, .ended = running == 0 ? held.id : 0};
  GrowEnergy(player);
}

/// A situation's most energy counts its premium in.
void SetUpPremium(Player& player, const JSONObject&) {
  if (int running = RunningPremium(player)) player.State<PremiumHeld>() = {running, PremiumBonus(player, "energy")};
}

void BuyPremium(Call& call) {
  JSONObject offer = PremiumOffer(call.player, WareAsked(call, "premiums", "premiumId"));
  int hours = call.question.Number("hours");
  const std::vector<JSONObject> prices = ReadList<JSONObject>(offer.GetArray("prices"));
  for (const JSONObject& price : prices) {
    if (price.GetInt("hours") != hours || price.GetBoolean("hide")) continue;
    if (!Charge(call, {.gold = price.GetInt("price")})) return;
    int given = price.GetInt("bonusHours");  // and the first day, if it is free, for whoever takes a longer time
    if (price.GetInt("price") > 0 && prices[0].GetInt("price") == 0) given += prices[0].GetInt("hours");
    Grant(call.player, {.premiumId = offer.GetInt("id"), .premiumHours = hours + given});
    FollowPremium(call.player);
    return TellShop(call);
  }
  call.Refuse(Error::BadRequest);
}

void TellPremiums(Call& call) {
  JSONArray offers;
  for (const JSONValue& kind : call.game.Data("shop").GetArray("premiums"))
    offers.Add(PremiumOffer(call.player, JSONObject(kind)));
  call.answer.Add("premiums", offers);
}

const ShopShelf premiumShelf{TellPremiums};

const Area premium{{{"/api/shop/buy_premium", BuyPremium}},
                   {.setUpPlayer = SetUpPremium, .asTimePassesFor = FollowPremium}};

}  // namespace

int PremiumBonus(const Player& player, const char* key) { return PremiumBonusAt(player, key, player.game->Time()); }

int PremiumBonusAt(const Player& player, const char* key, std::int64_t moment) {
  return player.premiumUntil > moment ? PremiumKind(*player.game, player.premiumId).GetInt(key) : 0;
}

int WithPremium(const Player& player, const char* key, int amount) {
  return amount + static_cast<int>(std::int64_t{amount} * PremiumBonus(player, key) / 100);
}

void TellEndedPremium(Call& call) {
  if (std::as_const(call.player).State<PremiumHeld>().ended == 0) return;
  int ended = std::exchange(call.player.State<PremiumHeld>().ended, 0);
  call.answer.Add("lastPremium", PremiumOffer(call.player, PremiumKind(call.game, ended)));
}

}  // namespace practice
