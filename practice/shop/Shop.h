#pragma once

#include "practice/Area.h"
#include "practice/reward/Grant.h"

namespace practice {

/// A part of the shop that every answer of the shop tells: `const ShopShelf casketShelf{TellCaskets};`.
struct ShopShelf {
  explicit ShopShelf(void (*tell)(Call&));
};

/// Adds the whole shop to the answer. The last thing that an operation of the shop does.
void TellShop(Call& call);
/// The moment whose wares and prices a player is sold. What they were told last is kept up for a minute, so that nobody
/// gets something else, or at another price, because the day has changed under their finger.
std::int64_t ShopTime(const Player& player);

/// The entry of a list in data/shop.json whose id the request names in a field. Refuses any other.
JSONObject WareAsked(Call& call, const char* list, const char* field);
/// A card by chance, of those that the player owns.
int AnyOwnCard(const Player& player);
/// The same for shards: every second time one that fights and has come far, while it can evolve. Or, one time in five,
/// any card at all.
int OwnCardForShards(const Player& player);
int AnyCardForShards(const Player& player);
/// One that the player lacks, while there is any.
int NewCardForShards(const Player& player);
/// One casket, unpaid and outside the day's limit. Gives an entry of "gachaRewards".
JSONObject OpenAnyCasket(Player& player);

/// `Charge`; with the field "addition", missing silver and keys are paid in gold.
[[nodiscard]] bool ChargeOrTopUp(Call& call, Price price);
/// The gold that stands in for what the player lacks of so much silver.
int GoldForMissingSilver(const Player& player, int silver);

}  // namespace practice
