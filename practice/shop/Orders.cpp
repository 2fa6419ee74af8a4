// Purchases for real money: the products, and the ledger by which every order of the store is credited exactly once.

#include "practice/shop/Orders.h"

#include <algorithm>

#include "base/Hash.h"
#include "practice/profile/Progress.h"
#include "practice/promo/Offers.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Shop.h"

namespace practice {
namespace {

constexpr int kNeverCredited = 400;  // the client then lets the store forget the purchase
// Sent for a product that isn't in the list. The order is not in the ledger at that point, so the
// same receipt can still be credited when it comes again.
constexpr int kTryAgain = 404;
constexpr int kCheapPack = 0;  // its place among the gold packs
// For a product without gold of its own: 499 cents give 499 gold.
constexpr int kGoldForACent = 1;
constexpr std::size_t kCurrencyLetters = 3;

// A row of the ledger. `orderId` is what a repeated receipt is recognised by; `paidAt` holds the
// game's time at crediting, not the bill's purchaseTime.
struct StoreOrder {
  Id id = 0;
  std::string orderId, productId;
  Id playerId = 0;
  std::int64_t paidAt = 0;
  KEPT(id, orderId, productId, playerId, paidAt)
};

/// In a situation: "customer": {"currency": "USD"}.
struct Customer {
  std::string currency;
  int purchases = 0;
  bool cheap = false;  // is offered the smallest gold pack too
  std::int64_t doubleGoldUntil = 0;
  KEPT(currency, purchases, cheap, doubleGoldUntil)
};

// A static inside the function is built on first use, so a Merchandise constant in another file
// can register whatever order the files are initialised in. The keys are views: the text of a kind
// must outlive the map, as a literal does.
std::map<std::string_view, Merchandise::Deliver>& Deliverers() {
  static std::map<std::string_view, Merchandise::Deliver> byKind;
  return byKind;
}

std::vector<Product> Products(Game& game) { return Read<std::vector<Product>>(game.Data("products").Get("products")); }

std::optional<Product> FindProduct(Game& game, const std::string& id) {
  for (Product& product : Products(game))
    if (product.id == id) return product;
  return std::nullopt;
}

// The kind's own deliverer comes first; if there is none, or it returns false, the product is paid
// out in gold. Doubling leaves the bonus alone: gold 100 and bonus 20 give 220.
void HandOut(Call& call, const Product& product, const std::string& payload, std::int64_t paidAt) {
  auto own = Deliverers().find(product.kind);
  if (own != Deliverers().end() && own->second(call, product, JSONObject::Parse(payload))) return;
  // With double gold until 1000, a purchase made at 990 still counts as double when its receipt
  // arrives at 5000.
  const std::int64_t shownAt = std::min(paidAt, ShopTime(call.player));  // the receipt may come days later
  int times = std::as_const(call.player).State<Customer>().doubleGoldUntil > shownAt ? 2 : 1;
  int gold = product.gold > 0 ? product.gold * times + product.bonus : product.cents * kGoldForACent;
  call.answer.Add("reward", Grant(call.player, {.gold = gold, .isPresent = true}));
}

// Looks through the whole game's orders, so an order credited to one player is not credited to
// another.
bool IsInLedger(Game& game, const std::string& orderId) {
  return std::ranges::any_of(game.All<StoreOrder>(), [&](const auto& row) { return row.second.orderId == orderId; });
}

/// What is credited is read from the signed bill alone; the desktop's store signs with a checksum.
void TakeReceipt(Call& call) {
  auto turnDown = [&](int code, const std::string& message) {
    call.answer.Add("payResult", JSONObject().Add("error", JSONObject().Add("code", code).Add("message", message)));
  };
  std::string receipt = call.question.Text("bill");
  JSONObject bill = JSONObject::Parse(receipt);
  std::string orderId = bill.GetString("orderId");
  // Without an id the ledger couldn't tell one order from the next.
  if (orderId.empty() || call.question.Text("sig") != "desktop-" + std::to_string(StableHash(receipt)))
    return turnDown(kNeverCredited, "bad signature");
  std::optional<Product> product = FindProduct(call.game, bill.GetString("productId"));
  if (!product) return turnDown(kTryAgain, call.Language() == "RU" ? "Неизвестный товар" : "Unknown product");

  bool isFirstBuy = false;
  // A receipt that comes again skips all this and is still answered with success, with isFirstBuy
  // false and no reward.
  if (!IsInLedger(call.game, orderId)) {
    call.game.Add(StoreOrder{0, orderId, product->id, call.player.id, call.game.Time()});
    isFirstBuy = ++call.player.State<Customer>().purchases == 1;
    // The bill counts in milliseconds, the game in seconds.
    HandOut(call, *product, bill.GetString("developerPayload"), bill.GetLong("purchaseTime") / 1000);
  }
  call.answer.Add("payResult", JSONObject().Add("success", true).Add("isFirstBuy", isFirstBuy));
}

void TellProductsToRestore(Call& call) {
  JSONArray ids;
  for (const Product& product : Products(call.game)) ids.Add(JSONObject().Add("id", product.id));
  call.answer.Add("response", JSONObject().Add("payment_products", ids));
}

// Writes no ledger row and counts no purchase, so a tester can repeat it at will.
void BuyWithoutStore(Call& call) {
  std::optional<Product> product = FindProduct(call.game, call.question.Text("productId"));
  if (!product) return call.Refuse(Error::BadRequest);
  HandOut(call, *product, call.question.Text("payload"), call.game.Time());
}

void BuyEnergy(Call& call) {
  // With 45 of 60 the player is granted 15. At or above the most, nothing is charged.
  int missing = call.player.energyMax - call.player.energy;
  if (missing <= 0) return;
  if (!Charge(call, {.gold = EnergyPrice(call.player)})) return;
  Grant(call.player, {.energy = missing});
  GrowEnergy(call.player);
}

void SetUpCustomer(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("customer")) FromJson(keys.Get("customer"), player.State<Customer>());
}

void TellCustomer(Player& player, JSONObject& user) {
  const Customer& customer = std::as_const(player).State<Customer>();
  user.Add("currency", customer.currency).Add("cheap", customer.cheap);
}

const Area orders{{{"/api/pay/google", TakeReceipt},
                   {"/api/gold", TellProductsToRestore},
                   {"/api/shop/buy_energy", BuyEnergy},
                   {"/api/admin/buySale", BuyWithoutStore, Who::Tester},
                   {"/api/admin/shopGold", BuyWithoutStore, Who::Tester}},
                  {.setUpPlayer = SetUpCustomer, .toPlayerBlock = TellCustomer}};

}  // namespace

// A second registration of a kind replaces the first.
Merchandise::Merchandise(std::string_view kind, Deliver deliver) { Deliverers()[kind] = deliver; }

void TellPrices(Call& call) {
  if (std::string currency = call.question.Text("currency"); currency.size() == kCurrencyLetters)
    call.player.State<Customer>().currency = currency;
  JSONArray prices;
  for (const Product& product : Products(call.game)) {
    // Goes by `sort` alone, whatever the product's kind.
    if (product.sort == kCheapPack && !std::as_const(call.player).State<Customer>().cheap) continue;
    JSONObject told;
    told.Add("id", product.id).Add("tag", product.tag).Add("sort", product.sort).Add("gold", product.gold);
    told.Add("bonus", product.bonus).Add("bonusGold", product.bonus);
    prices.Add(told.Add("price", product.cents / 100.0).Add("currency", "USD"));
  }
  int doubleGold = call.game.SecondsUntil(std::as_const(call.player).State<Customer>().doubleGoldUntil);
  call.answer.Add("goldPrices", prices).Add("tutorialDoubleGoldTime", doubleGold);
}

void OfferDoubleGold(Player& player, int seconds) {
  // Replaces the end that was set before, even if that was later.
  player.State<Customer>().doubleGoldUntil = player.game->Time() + seconds;
}

}  // namespace practice
