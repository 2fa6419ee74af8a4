#pragma once

#include "events/common/UIRewardShop.h"
#include "events/goblins/GoblinInvasionData.h"
#include "events/goblins/GoblinsShopData.h"
#include "shell/PanelPool.h"

/// The track of the goblin heads, and the silver that they buy.
class UIGoblinsRewardScreen : public Component, public UIRootNode {
public:
  Ref<UIRewardShop> RewardShop;
  FIELDS(UIGoblinsRewardScreen, RewardShop)

  void Set(const GoblinInvasionData& data) {
    if (data.ContainsShopData()) RewardShop->Set(data.ShopData);
  }
};
