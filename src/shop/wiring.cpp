/*
 * Connects the shop to the rest of the program. It wires the store first, then announces the
 * shop's panels and overlays and fills the hooks by which the HUD and the state machine call it.
 * Nothing opens during the wiring: the requests are sent and the windows shown when a hook is
 * called later.
 */
#include "shop/wiring.h"

#include "app/hud/Hooks.h"
#include "net/Queue.h"
#include "net/session/MainStateEvents.h"
#include "shell/PricesOfToday.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/UIPremiumEnd.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/Abilities.h"
#include "shop/sections/UIShopCardInfo.h"
#include "shop/store/wiring.h"

void WireShop() {
  WireStore();
  PanelPool::Announce<UIShop_v02>();
  PanelPool::Announce<UIShopCardInfo>();
  PanelPool::Announce<UIShopChestInfo>();
  PanelPool::Announce<UIShopPremiumInfo>();
  PanelPool::Announce<UIShopGemsInfo>();
  PanelPool::Announce<UIShopGachaChest>();
  PanelPool::Announce<UIShopGachaChestInfo>();
  PanelPool::Announce<UIShopAbilityInfo>();
  PanelPool::Announce<UISale>();
  MainStateEvents::sales.SubscribeForever(
      [](const JSONObject& answer) { PricesOfToday::SetOffers(answer.GetArray("salesList")); });
  HudHooks::screens.shop = [] { RequestOf<ShopMainRequest>()->Send(); };
  Overlays::Announce<UINeedResources>();
  Overlays::Announce<UIPremiumEnd>();
  StateMachine::hooks.showLastPremium = UIPremiumEnd::ShowLastPremium;
  HudHooks::screens.offerGold = UINeedResources::INeedGold;
  HudHooks::banner.isPremiumEndOpen = [] {
    // The banner's question must not build the window, so one that doesn't exist yet counts as
    // closed.
    auto window = BuiltPanelOf<UIPremiumEnd>();
    return window && window->IsOpen();
  };
}
