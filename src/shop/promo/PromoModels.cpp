/*
 * Turns sale records into typed models and works out the few values that a model can't read
 * straight from its record. The type id picks the class; regular and special offers are numbered
 * apart, so each kind has its own ParsePromo. While a model is being built, its base looks up the
 * store's product for the sale. A type without a model ends in NoModel, which gives null or
 * throws, as the caller asked.
 */
#include "shop/promo/PromoModels.h"

#include <stdexcept>

#include "base/Format.h"
#include "text/TimeTools.h"

namespace {

constexpr int kFirstGemType = 14, kLastGemType = 18;

PromoPtr NoModel(const Sale& sale, bool dontThrow) {
  if (dontThrow) return nullptr;
  throw std::logic_error(Format("Promo type {0} is not implemented", sale.typeId));
}

}  // namespace

Promo_Base::Promo_Base(const Sale& sale) {
  // Uses the argument because Record() is still pure virtual here and Dto isn't built yet. A null
  // lookup leaves ProductData empty.
  if (const auto* product = PurchaseDataCollector::GetDataViaTag(sale.productId)) ProductData = *product;
}

// End counts seconds from toldAt. With End 600, toldAt 1000 and a server time of 1090, 90 seconds
// have passed and 510 remain.
std::int64_t Promo_Base::SecondsLeft() const { return SafeSub(End(), SafeSub(TimeTools::ServerTime, Record().toldAt)); }

std::string Promo_Gems::GetPromoGemsPrefix(int typeId) {
  // One entry for each type from 14 to 18, in order: type 16 takes index 2, "AE". A wider range
  // needs more entries.
  constexpr const char* kPrefixes[] = {"AC", "AD", "AE", "AF", "AJ"};
  return typeId >= kFirstGemType && typeId <= kLastGemType ? kPrefixes[typeId - kFirstGemType] : "";
}

std::vector<DataPool::Card> SpecialPromo_NewCards::Cards() const {
  std::vector<DataPool::Card> cards;
  for (int id : CardsIds())
    if (id > 0)
      cards.push_back(
          std::make_shared<DataPool::CardDataShort>(id, 0, CardLevel(), CardEvolution(), CardQuality(), false));
  return cards;
}

PromoPtr PromoTypes::ParsePromo(const SaleToken& sale, bool dontThrow) {
  if (sale.typeId >= kFirstGemType && sale.typeId <= kLastGemType) return std::make_shared<Promo_Gems>(sale);
  switch (sale.typeId) {
    case 3: return std::make_shared<Promo_Silver>(sale);
    case 10: return std::make_shared<Promo_GoldClanTreasure>(sale);
    case 11: return std::make_shared<Promo_GoldClanMember>(sale);
    case 12: return std::make_shared<Promo_ExpForChosenCard3in1>(sale);
    case 13: return std::make_shared<Promo_Particles>(sale);
    case 19: return std::make_shared<Promo_Keys>(sale);
    case 20: return std::make_shared<Promo_Items>(sale);
    case 21: return std::make_shared<Promo_GoldDaily>(sale);
    case 22: return std::make_shared<Promo_ChestPack>(sale);
    case 23: return std::make_shared<Promo_ParticleChoose>(sale);
    case 24: return std::make_shared<Promo_Particles3in1>(sale);
    case 26: return std::make_shared<Promo_Gold>(sale);
    case 27: return std::make_shared<Promo_DiscountRaid>(sale);
    case 28: return std::make_shared<Promo_DiscountUpgrade>(sale);
    default: return NoModel(sale, dontThrow);
  }
}

bool PromoTypes::TryParsePromo(const SaleToken& sale, PromoPtr& promo) {
  promo = ParsePromo(sale, true);
  return promo != nullptr;
}

PromoPtr SpecialPromoTypes::ParsePromo(const std::optional<SaleSpecialInfo>& sale, bool dontThrow) {
  // An absent offer gives null even when dontThrow is false; the flag matters just for an unknown
  // type.
  if (!sale) return nullptr;
  switch (static_cast<SpecialPromoID>(sale->typeId)) {
    case SpecialPromoID::SSA: return std::make_shared<SpecialPromo_GoldSilverChest>(*sale);
    case SpecialPromoID::SSB: return std::make_shared<SpecialPromo_SilverGold>(*sale);
    case SpecialPromoID::SSC: return std::make_shared<SpecialPromo_Chest2Choose>(*sale);
    case SpecialPromoID::SSD: return std::make_shared<SpecialPromo_Chest2From4>(*sale);
    case SpecialPromoID::SSE: return std::make_shared<SpecialPromo_ChestReplacement>(*sale);
    case SpecialPromoID::SSF: return std::make_shared<SpecialPromo_NewCards>(*sale);
    case SpecialPromoID::SSG: return std::make_shared<SpecialPromo_GoldEveryDay>(*sale);
    case SpecialPromoID::SSH: return std::make_shared<SpecialPromo_ItemsPile>(*sale);
    case SpecialPromoID::SSJ: return std::make_shared<SpecialPromo_SilverKeys>(*sale);
  }
  // Reached by ids outside 1 to 9, since the cast lets through numbers that name no enumerator.
  return NoModel(*sale, dontThrow);
}
