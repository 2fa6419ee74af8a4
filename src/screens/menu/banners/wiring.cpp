/*
 * Connects the server's offers with the banners of the main menu. Each of two events stores its
 * data in the shop and marks it as new. The showBanners hook later decides whether a round can
 * start, and returns true when it has started one.
 */
#include "screens/menu/banners/wiring.h"

#include "net/Hooks.h"
#include "net/session/MainStateEvents.h"
#include "screens/menu/banners/PromoDailyBannerController.h"
#include "screens/menu/banners/UIPromoDailyBanner.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"

namespace {

/// Not while a window or the administrator's panel lies over the menu, nor without anything to sell.
bool ShowBanners() {
  auto& controller = PromoDailyBannerController::Instance();
  bool isCovered = StateMachine::HasMovedOn() || StateMachine::PanelPool()->IsShown("UIMainMenuSettingsAdmin");
  // A refusal leaves the flag set, so the same offers can still be shown at a later call.
  if (isCovered || !controller.IsSet() || PromoDailyBannerController::Promos().empty()) return false;
  StateMachine::SetState(GameState::PromoDailyBanner);
  controller.Show();
  return true;
}

}  // namespace

void WireBanners() {
  PanelPool::Announce<UIPromoDailyBanner>();
  Overlays::Announce<PromoDailyBannerController>();
  NetHooks::MainState& state = NetHooks::mainState;
  MainStateEvents::specialSale.SubscribeForever([](const JSONObject& sale) {
    // Stored before the flag is raised, because Promos reads the offers from the shop.
    UIShop_v02::Set(SaleSpecialInfo(sale));
    PromoDailyBannerController::Instance().Set();
  });
  MainStateEvents::salesList.SubscribeForever([](const JSONArray& list) {
    UIShop_v02::Set(ReadList<SaleToken>(list));
    PromoDailyBannerController::Instance().Set();
  });
  state.showBanners = ShowBanners;
}
