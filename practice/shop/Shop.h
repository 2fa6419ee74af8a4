#pragma once

#include "practice/Area.h"
#include "practice/reward/Grant.h"

namespace practice {

/// A part of the shop that every answer of the shop tells: `const ShopShelf gacha{TellGacha};`.
struct ShopShelf {
  explicit ShopShelf(void (*tell)(Call&));
};

/// Adds the whole shop to the answer. The last thing that an operation of the shop does.
void TellShop(Call& call);

/// `Charge`; with the field "addition", missing silver and keys are paid in gold.
[[nodiscard]] bool ChargeOrTopUp(Call& call, Price price);
/// The gold that stands in for what the player lacks of so much silver.
int GoldForMissingSilver(const Player& player, int silver);

}  // namespace practice
