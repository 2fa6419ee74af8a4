#pragma once

#include <vector>

#include "data/Sales.h"
#include "engine/scene/Routine.h"
#include "screens/menu/banners/PreparatorCollection.h"
#include "shell/Overlays.h"

/// Shows the offers of the day over the main menu, one banner after the other: the special one first, then the newest
/// of each kind.
class PromoDailyBannerController : public Singleton<PromoDailyBannerController> {
public:
  /// There are new offers; they wait for the main menu.
  void Set() { isSet = true; }
  bool IsSet() const { return isSet; }
  void Show();

  /// What would be shown now, in order. Without a price an offer can't be sold and is left out.
  static std::vector<PromoPtr> Promos();

private:
  Routine ShowSaleBanners();
  static void UpdateCardCollectionForChooseCards();

  bool isSet = false;
  Routine showing;
};
