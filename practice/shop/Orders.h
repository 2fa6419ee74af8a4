#pragma once

#include <string>
#include <string_view>

#include "practice/Area.h"

namespace practice {

/// Something that the phone's store sells: a line of data/products.json.
struct Product {
  std::string id;
  std::string kind;  // whose `Merchandise` it is
  std::string tag;   // by which an offer names it
  int sort = 0;
  int gold = 0, bonus = 0;
  int cents = 0;
  KEPT(id, kind, tag, sort, gold, bonus, cents)
};

/// Says what the paid products of one kind give. A constant at the end of an area's file:
///
///   const Merchandise safes{"safe", OpenSafe};
///
/// `deliver` grants the goods and writes the answer's "reward". It returns false, having changed nothing, when the
/// offer is gone; the player has paid all the same, and gets gold for the money. Without a `Merchandise` a product
/// gives its gold and bonus.
class Merchandise {
public:
  using Deliver = bool (*)(Call& call, const Product& product, const JSONObject& payload);
  Merchandise(std::string_view kind, Deliver deliver);
};

/// For the shop's answer: takes note of the question's "currency", and adds "goldPrices", the list of all products.
void TellPrices(Call& call);
/// For so long the gold packs give twice their gold.
void OfferDoubleGold(Player& player, int seconds);

}  // namespace practice
