#pragma once

#include <memory>
#include <vector>

#include "data/Sales.h"
#include "screens/menu/banners/BannerViews.h"
#include "shop/store/PurchaseDataCollector.h"

/// An offer with what the store says about it.
struct Promo {
  std::shared_ptr<const Sale> sale;
  bool isSpecial = false;
  PurchaseDataCollector::ProductData product;
};

/// Fills the banner of an offer: what is sold decides which one it is and what it says.
class PreparatorCollection {
public:
  using Banners = std::vector<Ref<PromoDailyBannerBase>>;

  static bool HasBanner(const Sale& sale, bool isSpecial);
  /// The filled banner, still hidden; none for what has no banner.
  static Ref<PromoDailyBannerBase> ApplyPreparator(const Promo& promo, const Banners& availableBanners);

  /// The number of the picture of a particle offer.
  static int CalcSaleId(const Sale& sale);
};
