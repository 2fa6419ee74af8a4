#pragma once

#include <memory>
#include <optional>
#include <string>

#include "data/DataPool.h"
#include "data/Sales.h"
#include "shop/store/PurchaseDataCollector.h"

/// An offer with names for its numbers, and with the store's product that sells it. The shop's cards and the menu's
/// banners both read an offer through its model, so that they say the same.
class Promo_Base {
public:
  virtual ~Promo_Base() = default;

  /// None when the store hadn't told its prices as the model was made.
  std::optional<PurchaseDataCollector::ProductData> ProductData;

  int SaleId() const { return Record().saleId; }
  int TypeId() const { return Record().typeId; }
  bool Cheap() const { return Record().cheap; }
  std::int64_t End() const { return Record().end; }
  /// `End`, less the time that has passed since the server told it.
  std::int64_t SecondsLeft() const;
  bool IsComplete() const { return Record().is_complete; }
  float Profit() const { return Record().profit; }
  float Price() const { return ProductData ? ProductData->price : 0; }
  std::string ProductId() const { return ProductData ? ProductData->id : ""; }
  virtual bool IsSpecial() const = 0;

protected:
  explicit Promo_Base(const Sale& sale);
  virtual const Sale& Record() const = 0;
};

template <class T>
class PromoOf : public Promo_Base {
public:
  /// Not explicit: a function that takes a model can be given the record.
  PromoOf(const T& dto) : Promo_Base(dto), Dto(dto) {}
  bool IsSpecial() const override { return std::is_same_v<T, SaleSpecialInfo>; }

  const T Dto;

private:
  const Sale& Record() const override { return Dto; }
};

using RegularPromo = PromoOf<SaleToken>;
using SpecialPromo = PromoOf<SaleSpecialInfo>;

// The regular offers.

struct Promo_Silver : RegularPromo {
  using PromoOf::PromoOf;
  int Silver() const { return Dto.value1; }
};

struct Promo_Gold : RegularPromo {
  using PromoOf::PromoOf;
  int Gold() const { return Dto.value1; }
};

struct Promo_GoldClanTreasure : RegularPromo {
  using PromoOf::PromoOf;
  int Gold() const { return Dto.value1; }
  int GoldToClanTreasure() const { return Dto.value2; }
};

struct Promo_GoldClanMember : RegularPromo {
  using PromoOf::PromoOf;
  int Gold() const { return Dto.value1; }
  int GoldToMembers() const { return Dto.value2; }  // to each
  int MembersCount() const { return Dto.value3; }
};

struct Promo_GoldDaily : RegularPromo {
  using PromoOf::PromoOf;
  int Gold() const { return Dto.value1; }  // a day
  int DaysCount() const { return 5; }
};

struct Promo_Keys : RegularPromo {
  using PromoOf::PromoOf;
  int Keys() const { return Dto.value1; }
};

struct Promo_Gems : RegularPromo {
  using PromoOf::PromoOf;
  int GemsCount() const { return Dto.value1; }
  int GemsType() const { return Dto.value2; }
  /// The two letters in the names of its pictures; empty for a type that isn't gems.
  static std::string GetPromoGemsPrefix(int typeId);
};

struct Promo_Particles : RegularPromo {
  using PromoOf::PromoOf;
  int ParticlesTotal() const { return Dto.value1; }
  int CardsCount() const { return Dto.value2; }
  std::int64_t ParticlesToEachCard() const { return CardsCount() ? std::int64_t{ParticlesTotal()} / CardsCount() : 0; }
};

struct Promo_ParticleChoose : RegularPromo {
  using PromoOf::PromoOf;
  int Particles() const { return Dto.value1; }
};

struct Promo_Particles3in1 : RegularPromo {
  using PromoOf::PromoOf;
  int HeroismDays() const { return Dto.value1; }
  int GoldCount() const { return Dto.value2; }
  int ParticlesForChooseCard() const { return Dto.value3; }
};

struct Promo_ExpForChosenCard3in1 : RegularPromo {
  using PromoOf::PromoOf;
  int HeroismDays() const { return Dto.value1; }
  int ExpForCard() const { return Dto.value2; }
  int GoldCount() const { return Dto.value3; }
};

struct Promo_Items : RegularPromo {
  using PromoOf::PromoOf;
  int ItemsCount1() const { return Dto.value1; }
  int ItemsQuality1() const { return Dto.value2; }
  int ItemsCount2() const { return Dto.value3; }
  int ItemsQuality2() const { return Dto.value4; }
  bool HasSecondBatch() const { return ItemsCount2() != 0 || ItemsQuality2() != 0; }
};

struct Promo_ChestPack : RegularPromo {
  using PromoOf::PromoOf;
  int ChestCount() const { return Dto.value1; }
  int ChestId() const { return Dto.value2; }
  int ExpInEach() const { return Dto.value3; }
  int ParticlesInEach() const { return Dto.value4; }
};

struct Promo_DiscountRaid : RegularPromo {
  using PromoOf::PromoOf;
};

struct Promo_DiscountUpgrade : RegularPromo {
  using PromoOf::PromoOf;
};

// The special offers.

enum class SpecialPromoID { SSA = 1, SSB, SSC, SSD, SSE, SSF, SSG, SSH, SSJ };

struct SpecialPromo_GoldSilverChest : SpecialPromo {
  using PromoOf::PromoOf;
  int Gold() const { return Dto.gold; }
  int Silver() const { return Dto.silver; }
  int CardsCount() const { return Dto.value; }
  int CardsExp() const { return Dto.exp; }
};

struct SpecialPromo_SilverGold : SpecialPromo {
  using PromoOf::PromoOf;
  int Silver() const { return Dto.silver; }
  int Gold() const { return Dto.gold; }
};

/// A chest that gives each of several cards the same experience.
struct SpecialPromo_CardChest : SpecialPromo {
  using PromoOf::PromoOf;
  const std::vector<int>& CardsIds() const { return Dto.cardIds; }
  int CardsCount() const { return static_cast<int>(Dto.cardIds.size()); }
  int CardsExp() const { return Dto.exp; }
};

struct SpecialPromo_Chest2Choose : SpecialPromo_CardChest {
  using SpecialPromo_CardChest::SpecialPromo_CardChest;
};

struct SpecialPromo_Chest2From4 : SpecialPromo_CardChest {
  using SpecialPromo_CardChest::SpecialPromo_CardChest;
};

struct SpecialPromo_ChestReplacement : SpecialPromo_CardChest {
  using SpecialPromo_CardChest::SpecialPromo_CardChest;
};

struct SpecialPromo_NewCards : SpecialPromo {
  using PromoOf::PromoOf;
  const std::vector<int>& CardsIds() const { return Dto.cardIds; }
  int CardLevel() const { return Dto.value; }
  int CardQuality() const { return Dto.value2; }
  int CardEvolution() const { return Dto.value3; }
  /// As the buyer will own them; the list's empty places are left out.
  std::vector<DataPool::Card> Cards() const;
};

struct SpecialPromo_GoldEveryDay : SpecialPromo {
  using PromoOf::PromoOf;
  int Gold() const { return Dto.gold; }  // a day
  int Days() const { return 5; }
};

struct SpecialPromo_ItemsPile : SpecialPromo {
  using PromoOf::PromoOf;
  /// Quality → count.
  const std::map<int, int>& ItemsPerChapter() const { return Dto.itemsPerChapter; }
};

struct SpecialPromo_SilverKeys : SpecialPromo {
  using PromoOf::PromoOf;
  int Silver() const { return Dto.silver; }
  int Keys() const { return Dto.value; }
};

using PromoPtr = std::shared_ptr<const Promo_Base>;

// The model for a record's type. A type without one gives none, or throws std::logic_error.

namespace PromoTypes {
PromoPtr ParsePromo(const SaleToken& sale, bool dontThrow);
bool TryParsePromo(const SaleToken& sale, PromoPtr& promo);
}  // namespace PromoTypes

namespace SpecialPromoTypes {
PromoPtr ParsePromo(const std::optional<SaleSpecialInfo>& sale, bool dontThrow);
}
