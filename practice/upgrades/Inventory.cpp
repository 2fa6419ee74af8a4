// The bag: items, shards and gems, scrapping them for silver, and spending accelerators.

#include "practice/upgrades/Inventory.h"

#include <algorithm>
#include <climits>

#include "base/SafeMath.h"
#include "practice/reward/Grant.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {
namespace {

// Gem sizes index kShardsInGem from 0, so the largest size is one less than the table's length.
constexpr int kLargestGem = std::size(kShardsInGem) - 1;

// Walks the whole table and throws for an unknown id instead of returning an empty item, so
// callers read the item's fields without a check.
JSONObject ItemById(Game& game, int itemId) {
  for (const JSONValue& value : game.Data("tables").GetArray("items"))
    if (JSONObject item(value); item.GetInt("itemId") == itemId) return item;
  throw BadRequest("no such item");
}

bool IsAccelerator(const JSONObject& item) { return item.GetInt("type") == 2 && item.GetInt("kind") == 1; }

// Coolness counts from 1 and the price list from 0. The clamp gives coolness 0 the first price and
// one beyond the list the last: with 5 prices, coolness 7 reads index 4.
int SilverForItem(Game& game, int itemId) {
  JSONArray prices = game.Data("upgrades").GetArray("silverForItem");
  return prices.begin()[std::clamp(ItemById(game, itemId).GetInt("coolness") - 1, 0, prices.Length() - 1)].AsInt();
}

// A gem is worth the silver of the shards in it. The min keeps a size beyond the table from
// reading past its end.
int SilverForGem(Game& game, int size) {
  return game.Data("upgrades").GetInt("silverForGemShard") * kShardsInGem[std::min(size, kLargestGem)];
}

JSONObject TellItem(int itemId, int count) { return JSONObject().Add("itemId", itemId).Add("count", count); }

// A nonzero "delete" takes the player's whole stack of that item and pays no silver for it, unlike
// scrapping.
void ShowBag(Call& call) {
  if (int id = call.question.Number("delete"); id && !Charge(call, {.items = {{id, call.player.ItemsOf(id)}}})) return;
  TellInventory(call);
}

// The goods are charged before the silver is granted, so a charge that fails pays nothing. The
// count comes from the client and may be as large as INT_MAX, hence SafeMul rather than a plain
// product.
bool Scrap(Call& call, const Price& goods, int count, int silverEach) {
  if (!Charge(call, goods)) return false;
  Grant(call.player, {.silver = SafeMul(count, silverEach)});
  return true;
}

// The price is looked up before Scrap runs, so an unknown item throws before anything is charged.
bool ScrapItem(Call& call, int itemId, int count) {
  return Scrap(call, {.items = {{itemId, count}}}, count, SilverForItem(call.game, itemId));
}

void ScrapItems(Call& call) {
  if (ScrapItem(call, call.question.Number("itemId"), call.question.Number("count", 1, INT_MAX))) TellInventory(call);
}

void ScrapManyItems(Call& call) {
  for (const JSONValue& value : call.question.List("disassembleItems")) {
    // Wrapping each entry in a Question puts its numbers through the same range checks as those
    // that ScrapItems reads from the request.
    Question stack;  // its numbers come as texts, like those of a form
    for (const JSONMember& field : JSONObject(value)) stack.form.emplace_back(field.key, field.value.AsString());
    // Each stack is charged and paid on its own; the first charge that fails ends the loop, and
    // the inventory isn't told.
    if (!ScrapItem(call, stack.Number("itemId"), stack.Number("count", 1, INT_MAX))) return;
  }
  TellInventory(call);
}

void ScrapGems(Call& call) {
  GemStack gems{call.question.Number("type", 1, 6), call.question.Number("size", 0, kLargestGem),
                call.question.Number("count", 1, INT_MAX)};
  if (Scrap(call, {.gems = {gems}}, gems.count, SilverForGem(call.game, gems.size))) TellInventory(call);
}

void TellScrapPrice(Call& call) {
  call.answer.Add("disassemble", JSONObject().Add("silver", SilverForItem(call.game, call.question.Number("itemId"))));
}

// Names the piece that SpeedUp would spend, with the count held; the list is empty when the player
// has none.
void OfferAccelerator(Call& call) {
  JSONArray items;
  if (int id = WeakestAccelerator(call.player)) items.Add(TellItem(id, call.player.ItemsOf(id)));
  call.answer.Add("userItems", items);
}

/// No more pieces are taken than the timer needs.
void Accelerate(Call& call, int itemId, int seconds) {
  UpgradeTimer& timer = call.player.State<UpgradeTimer>();
  if (timer.kind == Upgrade::None) return call.Refuse(Error::NoTimerRunning);
  JSONObject item = ItemById(call.game, itemId);
  if (!IsAccelerator(item)) return call.Refuse(Error::BadRequest);
  int each = item.GetInt("value");
  // Rounds up to whole pieces. With pieces of 300 seconds, 700 asked for and 1000 left, it is (700
  // + 299) / 300 = 3. With no time left it is 0. Taking the min first also keeps a huge request
  // from overflowing the sum.
  int pieces = (std::min(seconds, UpgradeSecondsLeft(call.player)) + each - 1) / each;
  if (!Charge(call, {.items = {{itemId, pieces}}})) return;
  // Whole pieces may move the end into the past; UpgradeSecondsLeft then gives 0.
  timer.endsAt -= pieces * each;
  TellInventory(call);
}

// The client asks in minutes, while Accelerate counts in seconds.
void SpeedUp(Call& call) {
  Accelerate(call, WeakestAccelerator(call.player), SafeMul(call.question.Number("time", 0, INT_MAX), 60));
}

// One second rounds up to a single piece, whatever the piece is worth.
void UseOnePiece(Call& call) { Accelerate(call, call.question.Number("consumable"), 1); }

const Area inventory{{
    {"/api/inventory", ShowBag},
    {"/api/inventory/disassemble", ScrapItems},
    {"/api/inventory/disassembleAll", ScrapManyItems},
    {"/api/inventory/disassembleGem", ScrapGems},
    {"/api/inventory/disassembleInfo", TellScrapPrice},
    {"/api/inventory/getConsumable", OfferAccelerator},
    {"/api/inventory/speedUp", SpeedUp},
    {"/api/inventory/useConsumable", UseOnePiece},
}};

}  // namespace

void TellInventory(Call& call) {
  JSONArray items, shards, gems, prices;
  for (auto [id, count] : call.player.items)
    if (count > 0) items.Add(TellItem(id, count));
  for (auto [id, count] : call.player.shards)
    if (count > 0) shards.Add(JSONObject().Add("cardId", id).Add("count", count));
  for (const GemStack& stack : call.player.gems)
    if (stack.count > 0) gems.Add(TellGems(call.game, stack));
  // The whole price list goes out in its own order, so the client finds a price by coolness - 1,
  // as SilverForItem does.
  for (const JSONValue& silver : call.game.Data("upgrades").GetArray("silverForItem"))
    prices.Add(JSONObject().Add("silver", silver));
  call.answer.Add("userItems", items).Add("userParticles", shards).Add("userGems", gems);
  call.answer.Add("disassembleItemsInfo", prices);
}

int WeakestAccelerator(const Player& player) {
  // Pairs compare coolness first; quality decides only between items of equal coolness.
  auto strength = [](const JSONObject& item) { return std::pair(item.GetInt("coolness"), item.GetInt("quality")); };
  JSONObject weakest = JSONObject::None();
  for (const JSONValue& value : player.game->Data("tables").GetArray("items")) {
    JSONObject item(value);
    if (!IsAccelerator(item) || player.ItemsOf(item.GetInt("itemId")) == 0) continue;
    // The comparison is strict, so of two equally weak items the earlier one in the table stays.
    if (!weakest || strength(item) < strength(weakest)) weakest = item;
  }
  return weakest.GetInt("itemId");
}

// The silverCost is what scrapping one gem of the stack gives, not the worth of the stack.
JSONObject TellGems(Game& game, const GemStack& gems) {
  return JSONObject(ToJson(gems)).Add("silverCost", SilverForGem(game, gems.size));
}

}  // namespace practice
