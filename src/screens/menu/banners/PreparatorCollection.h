#pragma once

#include <vector>

#include "screens/menu/banners/BannerViews.h"
#include "shop/promo/PromoModels.h"

/// Fills the banner of an offer: its model decides which one it is and what it says.
class PreparatorCollection {
public:
  using Banners = std::vector<Ref<PromoDailyBannerBase>>;

  static bool HasBanner(const Promo_Base& promo);
  /// The filled banner, still hidden; none for what has no banner.
  static Ref<PromoDailyBannerBase> ApplyPreparator(const Promo_Base& promo, const Banners& availableBanners);

  /// The number of the picture of a particle offer.
  static int CalcSaleId(const Promo_Base& sale);
};
