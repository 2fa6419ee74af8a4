#include "shop/wiring.h"

#include "app/hud/Hooks.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "shop/UIPremiumEnd.h"
#include "shop/store/wiring.h"

void WireShop() {
  WireStore();
  Overlays::Announce<UINeedResources>();
  Overlays::Announce<UIPremiumEnd>();
  StateMachine::hooks.showLastPremium = UIPremiumEnd::ShowLastPremium;
  HudHooks::screens.offerGold = UINeedResources::INeedGold;
  HudHooks::banner.isPremiumEndOpen = [] {
    auto window = BuiltPanelOf<UIPremiumEnd>();
    return window && window->IsOpen();
  };
}
