// Testers choose their own offers; moderators put one into a player's shop.

#include <algorithm>

#include "practice/promo/Offers.h"
#include "practice/staff/Desk.h"

namespace practice {
namespace {

// Replaces the offers kept in a player's PlayerOffers, which the shop then tells. Testers change
// their own offers slot by slot, while moderators deal one for the player whom PlayerConcerned
// finds. New offers come from DealOffer or DealSpecialOffer, so tiers out of range are clamped
// there. What is set here lasts until DealForToday deals for a new day.
constexpr std::size_t kSlots = 3;

// Turns an empty deal, which means an unknown type, into a refusal before the caller stores
// anything in that slot.
template <class Offer>
Offer Known(const std::optional<Offer>& offer) {
  if (!offer) throw BadRequest("there is no such offer");
  return *offer;
}

void ChangeTypes(Call& call) {
  PlayerOffers& offers = call.player.State<PlayerOffers>();
  std::vector<int> types = call.question.Numbers("typeId");
  for (std::size_t slot = 0; slot < std::min(types.size(), kSlots); ++slot) {
    // The list grows one blank at a time. A blank has saleId 1, so a multiplier of 2 deals it at
    // tier 2.
    if (slot == offers.regular.size()) offers.regular.emplace_back();
    // A slot skipped here keeps its offer; one that was blank still has typeId 0 and is erased
    // after the loop.
    if (types[slot] >= kKeysForSilver) continue;  // these have a place of their own
    int tier = std::max(offers.regular[slot].saleId, offers.multiply);
    offers.regular[slot] = Known(DealOffer(call.player, types[slot], tier));
  }
  std::erase_if(offers.regular, [](const RegularOffer& offer) { return offer.typeId == 0; });
}

// Numbers are matched to offers by position, and surplus ones on either side are ignored.
void ChangeTiers(Call& call) {
  std::vector<RegularOffer>& regular = call.player.State<PlayerOffers>().regular;
  std::vector<int> tiers = call.question.Numbers("nominal");
  for (std::size_t slot = 0; slot < std::min(tiers.size(), regular.size()); ++slot)
    regular[slot] = Known(DealOffer(call.player, regular[slot].typeId, tiers[slot]));
}

// Tier 4 is the top: 5 is clamped back to 4. The fresh deal also replaces the old offer's complete
// mark.
void RaiseTiers(Call& call) {
  for (RegularOffer& offer : call.player.State<PlayerOffers>().regular)
    offer = Known(DealOffer(call.player, offer.typeId, offer.saleId + 1));
}

/// A type that isn't there takes the offer away.
void ChangeSpecialType(Call& call) {
  PlayerOffers& offers = call.player.State<PlayerOffers>();
  offers.special = DealSpecialOffer(call.player, call.question.Number("typeId"), offers.multiply);
}

void ChangeSpecialTier(Call& call) {
  std::optional<SpecialOffer>& special = call.player.State<PlayerOffers>().special;
  // Without a special offer there is no type to deal again, so nothing happens.
  if (special) special = DealSpecialOffer(call.player, special->typeId, call.question.Number("nominal"));
}

void ChangeSilverOffer(Call& call) {
  PlayerOffers& offers = call.player.State<PlayerOffers>();
  int type = call.question.Number("typeId");
  // A type below 200, or one without an entry, leaves the player with no offer for silver.
  offers.forSilver = type >= kKeysForSilver ? DealOffer(call.player, type, offers.multiply) : std::nullopt;
}

// Offers already dealt keep their tier. Later daily deals of regular offers use tiers 1 to 3 with
// 1, and 2 to 4 with 2.
void ChangeMultiplier(Call& call) {
  call.player.State<PlayerOffers>().multiply = call.question.Number("multiply", 1, 2);
}

void ListGrantable(Call& call, const char* list, const char* key, auto deal) {
  Player& player = PlayerConcerned(call);
  JSONArray told;
  // Each listed type must have an entry, since the deal is dereferenced directly. Tier 2 is in
  // range for both kinds.
  for (int type : Read<std::vector<int>>(call.game.Data("offers").GetObject("grantable").Get(list)))
    told.Add(DescribeOffer(call.game, *deal(player, type, 2)));
  call.answer.Add("profile", JSONObject().Add(key, told));
}

void ListOffers(Call& call) { ListGrantable(call, "regular", "sales", DealOffer); }
void ListSpecialOffers(Call& call) { ListGrantable(call, "special", "specialSales", DealSpecialOffer); }

void GrantOffer(Call& call) {
  Player& player = PlayerConcerned(call);
  RegularOffer offer = Known(DealOffer(player, call.question.Number("typeId"), call.question.Number("saleId")));
  // DealOffer leaves the tag empty for what the store doesn't sell, so no receipt could match such
  // an offer.
  if (offer.tag.empty()) return call.Refuse(Error::BadRequest);
  std::vector<RegularOffer>& regular = player.State<PlayerOffers>().regular;
  // Keeps a single offer of this type, whatever its tier was.
  std::erase_if(regular, [&](const RegularOffer& other) { return other.typeId == offer.typeId; });
  regular.push_back(offer);
  NoteGrant(call, player);
}

void GrantSpecialOffer(Call& call) {
  Player& player = PlayerConcerned(call);
  // An unknown type throws before the assignment, so the current special offer stays.
  player.State<PlayerOffers>().special =
      Known(DealSpecialOffer(player, call.question.Number("typeId"), call.question.Number("saleId")));
  NoteGrant(call, player);
}

const Area arranging{{
    {"/api/admin/changeSale", ChangeTypes, Who::Tester},
    {"/api/admin/changeSaleNominal", ChangeTiers, Who::Tester},
    {"/api/admin/updateNominal", RaiseTiers, Who::Tester},
    {"/api/admin/changeSpecialSale", ChangeSpecialType, Who::Tester},
    {"/api/admin/changeSpecialSaleNominal", ChangeSpecialTier, Who::Tester},
    {"/api/admin/changeBundle", ChangeSilverOffer, Who::Tester},
    {"/api/admin/setNewSalesMultiply", ChangeMultiplier, Who::Tester},
    {"/api/moder/getSales", ListOffers, Who::Moderator, Right::GiveResources},
    {"/api/moder/getSpecialSales", ListSpecialOffers, Who::Moderator, Right::GiveResources},
    {"/api/moder/setSale", GrantOffer, Who::Moderator, Right::GiveResources},
    {"/api/moder/setSpecialSales", GrantSpecialOffer, Who::Moderator, Right::GiveResources},
}};

}  // namespace
}  // namespace practice
