// The staff edit what the asking player owns: their own things, or those of the player whom they act as.

#include <algorithm>

#include "practice/Area.h"
#include "practice/Catalog.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

// Staff give the asking player cards, spells, card backs, items, shards and gems, or take some of
// them away. Ids are checked against the game's tables before anything is given. Cards, spells and
// gains of shards and gems go through Grant, lost gems through Charge, and items through
// ChangeStock, which keeps a count within its limits. The table at the end ties the handlers to
// their paths and to those who may call them.
constexpr int kLargestChange = 1'000'000;

int ChangeAskedFor(Call& call, const char* field = "count") {
  return call.question.Number(field, -kLargestChange, kLargestChange);
}

// Taking more than there is stops at 0 and doesn't fail: 3 changed by -10 leaves 0. A billion plus
// kLargestChange still fits an int, so such a sum doesn't overflow before it is clamped.
void ChangeStock(int& stock, int change) { stock = std::clamp(stock + change, 0, 1'000'000'000); }

Card& OwnedCard(Call& call) {
  Card* card = call.player.FindCard(call.question.Number("cardId"));
  if (!card) throw BadRequest("the player has no such card");
  return *card;
}

int CollectibleAskedFor(Call& call) {
  int cardId = call.question.Number("cardId");
  if (std::ranges::count(call.game.Cards().Collectible(), cardId) == 0) throw BadRequest("nobody can own this card");
  return cardId;
}

void SwitchGold(Call& call) { OwnedCard(call).isGold ^= true; }

void ChangeCardExperience(Call& call) {
  JSONArray levels = call.game.Data("tables").GetArray("expCards");
  Card& card = OwnedCard(call);
  // The last entry of the table is the ceiling, so the table needs at least one.
  card.exp = std::clamp(card.exp + ChangeAskedFor(call, "exp"), 0, levels.begin()[levels.Length() - 1].AsInt());
}

void AddCard(Call& call) { Grant(call.player, {.cards = {CollectibleAskedFor(call)}}); }

void AddSpell(Call& call) {
  int spellId = call.question.Number("spellId");
  if (!call.game.Cards().FindSpell(spellId)) return call.Refuse(Error::BadRequest);
  Grant(call.player, {.spells = {spellId}});
}

/// The first one belongs to everybody, and is worn by those who lose theirs.
void ChangeCardsBacks(Call& call) {
  Player& player = call.player;
  // Starts at 1, so back 0 can be neither given nor taken.
  int backId = call.question.Number("backId", 1, call.game.Data("looks").GetArray("cardsBacks").Length() - 1);
  if (call.question.Flag("add")) return void(player.cardsBacks.insert(backId));
  player.cardsBacks.erase(backId);
  if (player.cardsBack == backId) player.cardsBack = 0;
}

void ChangeItems(Call& call) {
  int itemId = call.question.Number("itemId");
  auto isIt = [&](const JSONValue& item) { return JSONObject(item).GetInt("itemId") == itemId; };
  JSONArray items = call.game.Data("tables").GetArray("items");
  // Checked before the change, because items[itemId] would make an entry for an unknown id.
  if (std::none_of(items.begin(), items.end(), isIt)) return call.Refuse(Error::BadRequest);
  ChangeStock(call.player.items[itemId], ChangeAskedFor(call));
}

void ChangeShards(Call& call) {
  int cardId = CollectibleAskedFor(call), change = ChangeAskedFor(call);
  if (change > 0) Grant(call.player, {.shards = {{cardId, change}}});
  else ChangeStock(call.player.shards[cardId], change);
}

// A loss is counted in gem shards and limited to what the player has, so Charge isn't asked for
// more: if a gem is worth 10 shards, a change of -2 takes 15 from a player with 15.
void ChangeGems(Call& call) {
  GemStack change{call.question.Number("type", 1, 6), call.question.Number("size", 0, 1), ChangeAskedFor(call)};
  if (change.count > 0) return void(Grant(call.player, {.gems = {change}}));
  // Shards that were given by mistake may have become whole gems.
  const int taken = std::min(-change.count * kShardsInGem[change.size], call.player.GemShardsOf(change.type));
  (void)Charge(call, {.gemShards = {{change.type, taken}}});
}

std::vector<int> ConsumableIds(Game& game) {
  constexpr int kConsumable = 2;
  std::vector<int> ids;
  for (const JSONValue& value : game.Data("tables").GetArray("items"))
    if (JSONObject item(value); item.GetInt("type") == kConsumable) ids.push_back(item.GetInt("itemId"));
  return ids;
}

/// So many of each kind.
void ChangeConsumables(Call& call) {
  for (int id : ConsumableIds(call.game)) ChangeStock(call.player.items[id], ChangeAskedFor(call));
}

void AddAnyConsumable(Call& call) {
  std::vector<int> ids = ConsumableIds(call.game);
  // The roll serves as an index, so the table has to hold at least one consumable.
  ChangeStock(call.player.items[ids[call.game.Roll(static_cast<int>(ids.size()))]], 1);
}

void RemoveConsumables(Call& call) {
  // Drops the entries themselves, where ChangeStock would leave them at 0.
  for (int id : ConsumableIds(call.game)) call.player.items.erase(id);
}

// ChangeConsumables stands here twice: the moderators' path also asks for the right GiveResources,
// the testers' path doesn't.
const Area belongings{{
    {"/api/moder/setGoldCard", SwitchGold, Who::Moderator, Right::GiveResources},
    {"/api/moder/setCardExp", ChangeCardExperience, Who::Moderator, Right::GiveResources},
    {"/api/moder/giveCard", AddCard, Who::Moderator, Right::GiveResources},
    {"/api/moder/getSpell", AddSpell, Who::Moderator, Right::GiveResources},
    {"/api/moder/cardsBack", ChangeCardsBacks, Who::Moderator, Right::GiveResources},
    {"/api/moder/getItem", ChangeItems, Who::Moderator, Right::GiveResources},
    {"/api/moder/getParticles", ChangeShards, Who::Moderator, Right::GiveResources},
    {"/api/moder/getGems", ChangeGems, Who::Moderator, Right::GiveResources},
    {"/api/moder/getConsumable", ChangeConsumables, Who::Moderator, Right::GiveResources},
    {"/api/admin/getConsumable", ChangeConsumables, Who::Tester},
    {"/api/admin/getRandConsumable", AddAnyConsumable, Who::Tester},
    {"/api/admin/deleteConsumable", RemoveConsumables, Who::Tester},
}};

}  // namespace
}  // namespace practice
