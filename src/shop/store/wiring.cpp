/*
 * Registers the store's services, overlays and panels, and fills the hooks through which the HUD,
 * the sales event and the start of the session reach them. WireShop runs it before its own
 * registrations.
 */
#include "shop/store/wiring.h"

#include "app/hud/Hooks.h"
#include "app/services/Services.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "net/session/MainStateEvents.h"
#include "shell/StateMachine.h"
#include "shop/admin/ModerSpecialContainer.h"
#include "shop/safe/UISafe.h"
#include "shop/starter/UIStarterPack.h"
#include "shop/store/BuyEnergyRequest.h"
#include "shop/store/PurchaseDataCollector.h"
#include "shop/store/PurchaseMonitor.h"
#include "shop/store/UIStoreConnecting.h"

void WireStore() {
  Services::Announce<PurchaseMonitor>();
  Services::Announce<PurchaseDataCollector>();
  Overlays::Announce<UIStoreConnecting>();
  HudHooks::screens.buyEnergy = [] { RequestOf<BuyEnergyRequest>()->Send(BuyEnergyRequest::kFromHeader); };

  PanelPool::Announce<ModerSpecialContainer>();
  PanelPool::Announce<UISafe>();
  PanelPool::Announce<UIStarterPack>();
  UIStarterPack::Init();
  // One sales answer feeds two subscribers: its "sale" goes to the starter pack here, its
  // "salesList" to the prices in WireShop.
  MainStateEvents::sales.SubscribeForever(
      [](const JSONObject& answer) { UIStarterPack::SetPanelData(answer.GetObject("sale")); });
  NetHooks::start.offerStarterPack = [] { return UIStarterPack::TryToShowScreen(true); };
}
