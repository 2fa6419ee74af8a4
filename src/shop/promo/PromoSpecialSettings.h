#pragma once

#include <functional>

#include "data/DataPool.h"
#include "data/Sales.h"

class SmallCard;
class SpecialPromoView;
class UIShopSpecialPromo;
class UIShopSpecialPromoInfo;

/// How one kind of special offer is drawn, in the shop's block and in its window.
struct PromoSpecialSettings {
  template <class View>
  using Draw = std::function<void(View&, const SaleSpecialInfo&)>;

  /// What both show, and what each adds to it.
  Draw<SpecialPromoView> goods = {};
  Draw<UIShopSpecialPromo> block = {};
  Draw<UIShopSpecialPromoInfo> window = {};
  /// With the tag, and in the block with the old price.
  bool showsDiscount = false;

  void Set(UIShopSpecialPromo& screen, const SaleSpecialInfo& data) const;
  void SetAsInfo(UIShopSpecialPromoInfo& screen, const SaleSpecialInfo& data) const;

  /// The presenter of a type; null when it has none.
  static const PromoSpecialSettings* Of(int typeId);
};

/// A card as it is sold; a tap opens it at full size.
void ShowOfferedCard(SmallCard& view, const DataPool::Card& card);
