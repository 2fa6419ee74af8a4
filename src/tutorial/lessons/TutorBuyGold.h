#pragma once

#include "tutorial/TutorialBase.h"

class FlyingResource;
class UIShopGold_Item;

/// After the fourth boss: the shop's gold, whose first pack is free this once.
class TutorBuyGold : public TutorialBase {
public:
  explicit TutorBuyGold(UITutorial& main);
  void Run() override;

private:
  enum Stages { Begun = 1, GoldTaken };

  void VisitShop();
  void SetShopItemAsFree(UIShopGold_Item& item);

  bool purchaseComplete = false;
  Ref<FlyingResource> flyingResource;  // on the free pack
};
