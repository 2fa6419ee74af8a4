// The shop's answer, and the goods that have a fixed price: silver, keys, gems and the big bundles.

#include "practice/shop/Shop.h"

#include <algorithm>

#include "practice/Calendar.h"
#include "practice/shop/Orders.h"

namespace practice {
namespace {

constexpr int kGoldForAKey = 4;

// Built on first use, because shelves register while the files' constants are being initialised.
// Their order across files isn't fixed, so no shelf may count on another having told its part
// first.
std::vector<void (*)(Call&)>& Shelves() {
  static std::vector<void (*)(Call&)> shelves;
  return shelves;
}

// The goods are granted before TellShop, so the answer shows the shop as it is after the purchase.
void Sell(Call& call, const Price& price, const Reward& goods) {
  if (!ChargeOrTopUp(call, price)) return;
  call.answer.Add("reward", Grant(call.player, goods));
  TellShop(call);
}

void BuySilver(Call& call) {
  JSONObject pack = WareAsked(call, "silverPacks", "packId");
  Sell(call, {.gold = pack.GetInt("gold")}, {.silver = pack.GetInt("silver") + pack.GetInt("bonus")});
}

void BuyKeys(Call& call) {
  JSONObject pack = WareAsked(call, "keysPacks", "packId");
  Sell(call, {.gold = pack.GetInt("gold")}, {.keys = pack.GetInt("keys") + pack.GetInt("bonus")});
}

void BuyGems(Call& call) {
  JSONObject bundle = WareAsked(call, "gemBundles", "bundleId");
  GemStack gems{.size = 1, .count = bundle.GetInt("count")};
  int roll = call.game.Roll(100);
  // Each chance is taken off the roll until it falls below 0: with chances 50, 30 and 20, a roll
  // of 65 goes to 15, then -15, and the second kind is given. If it never does, the last kind
  // stays.
  for (const JSONObject& kind : ReadList<JSONObject>(bundle.GetArray("values"))) {
    gems.type = kind.GetInt("typeId");
    if ((roll -= kind.GetInt("chance")) < 0) break;
  }
  Sell(call, {.gold = bundle.GetInt("gold"), .silver = bundle.GetInt("silver")}, {.gems = {gems}});
}

struct ShopVisit {
  std::int64_t toldAt = 0;
  KEPT(toldAt)
};

struct BigBundlesBought {
  std::int64_t day = 0;
  int count = 0;
  std::optional<int> chosenType;  // by a tester, for that day; 0: no bundle
  KEPT(day, count, chosenType)
};

/// The bundles take turns day by day. None for a player who has no use for items yet, or has had all of today's.
JSONObject TodaysBundle(Call& call) {
  const auto& kept = std::as_const(call.player).State<BigBundlesBought>();
  const std::int64_t day = DayAt(ShopTime(call.player));
  // A record of another day reads as blank, which ends both the count and a tester's choice
  // without clearing them.
  const BigBundlesBought today = kept.day == day ? kept : BigBundlesBought();
  JSONArray bundles = call.Data("shop").GetArray("bigBundles");
  // Day 20001 with 4 bundles takes index 1. The list must not be empty.
  JSONObject bundle(bundles.begin()[day % bundles.Length()]);
  // A chosen type overrides the turn, and one that matches no bundle leaves none.
  if (today.chosenType) bundle = JSONObject::None();
  for (const JSONObject& other : ReadList<JSONObject>(bundles))
    if (other.GetInt("typeId") == today.chosenType) bundle = other;
  if (!bundle || call.player.level < bundle.GetInt("level") || today.count >= bundle.GetInt("maxPurchaseCount"))
    return JSONObject::None();
  return bundle.Add("purchaseCount", today.count).Add("start", call.game.Time()).Add("end", Tomorrow(call.game));
}

void BuyBigBundle(Call& call) {
  constexpr int kItemTrader = 2;
  JSONObject bundle = TodaysBundle(call);
  if (!bundle) return call.Refuse(Error::BadRequest);
  BigBundlesBought& bought = call.player.State<BigBundlesBought>();
  if (std::int64_t day = DayAt(ShopTime(call.player)); bought.day != day) bought = {.day = day};
  // Counted before Sell, whose TellShop calls TodaysBundle again and has to see this purchase.
  ++bought.count;
  auto items = Read<std::map<int, int>>(bundle.Get("items"));
  // The trade goes the other way here: the player gives items and gets gold, which isBought keeps
  // out of the safe.
  if (bundle.GetInt("typeId") == kItemTrader)
    Sell(call, {.items = items}, {.gold = bundle.GetInt("gold"), .isBought = true});
  else Sell(call, {.gold = bundle.GetInt("gold")}, {.items = items});
}

void ChangeBigBundle(Call& call) {
  call.player.State<BigBundlesBought>() = {.day = Today(call.game), .chosenType = call.question.Number("typeId")};
}

void TellWares(Call& call) {
  for (const char* list : {"silverPacks", "keysPacks", "gemBundles"})
    call.answer.Add(list, call.Data("shop").Get(list));
  if (JSONObject bundle = TodaysBundle(call)) call.answer.Add("bigBundle", bundle);
}

const ShopShelf wareShelf{TellWares};

const Area shop{{{"/api/shop", TellShop},
                 {"/api/shop/exchangeGoldToSilver", BuySilver},
                 {"/api/shop/buyKeys", BuyKeys},
                 {"/api/shop/buyGemBundle", BuyGems},
                 {"/api/shop/buyBigBundle", BuyBigBundle},
                 {"/api/admin/changeBigBundle", ChangeBigBundle, Who::Tester}}};

}  // namespace

ShopShelf::ShopShelf(void (*tell)(Call&)) { Shelves().push_back(tell); }

void TellShop(Call& call) {
  constexpr int kSurelyOver = 2;  // clients count whole seconds, and ask again as soon as they read 0
  // Has to come first: it makes ShopTime the present moment for the prices and shelves told below.
  call.player.State<ShopVisit>().toldAt = call.game.Time();
  call.answer.Add("timeEnd", Tomorrow(call.game) + kSurelyOver);
  TellPrices(call);
  for (auto tell : Shelves()) tell(call);
}

std::int64_t ShopTime(const Player& player) {
  constexpr int kKeptUp = 60;
  // Told at 1000, the player is served as of 1000 until 1060; at 1100 it is 1040, a minute behind.
  return std::max(player.State<ShopVisit>().toldAt, player.game->Time() - kKeptUp);
}

// Callers needn't check for an empty ware, since an unknown id throws.
JSONObject WareAsked(Call& call, const char* list, const char* field) {
  for (const JSONObject& ware : ReadList<JSONObject>(call.Data("shop").GetArray(list)))
    if (ware.GetInt("id") == call.question.Number(field)) return ware;
  throw BadRequest("the shop has no such ware");
}

int GoldForMissingSilver(const Player& player, int silver) {
  int rate = player.game->Data("tables").GetInt("changeSilver");
  // Rounds up: 250 missing at a rate of 100 cost 3 gold, none missing costs 0.
  return (std::max(0, silver - player.silver) + rate - 1) / rate;
}

bool ChargeOrTopUp(Call& call, Price price) {
  const Player& player = call.player;
  if (call.question.Flag("addition")) {
    // Worked out before silver and keys are cut to what the player has, or nothing would seem
    // missing. 5 keys asked of a player with 2 add 12 gold.
    price.gold += GoldForMissingSilver(player, price.silver) + std::max(0, price.keys - player.keys) * kGoldForAKey;
    price.silver = std::min(price.silver, player.silver);
    price.keys = std::min(price.keys, player.keys);
  }
  return Charge(call, price);
}

}  // namespace practice
