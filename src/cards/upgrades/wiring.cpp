/*
 * Ties the upgrade screens and requests to the rest of the game. It announces the screens to the
 * panel pool and then fills the hooks through which other code opens the inventory, finishes an
 * upgrade or views a timer without including these headers. The hooks do this only once
 * `WireUpgrades` has run.
 */
#include "cards/upgrades/wiring.h"

#include "app/hud/Hooks.h"
#include "cards/upgrades/UpgradeRequests.h"
#include "cards/upgrades/frames/UpgradeFrames.h"
#include "cards/upgrades/items/GemCombineRequest.h"
#include "cards/upgrades/items/GemScreens.h"
#include "cards/upgrades/items/InventoryRequests.h"
#include "cards/upgrades/items/ItemDetails.h"
#include "cards/upgrades/items/UIItemConsumableSpeedUp.h"
#include "cards/upgrades/items/UIItemScrap.h"
#include "cards/upgrades/items/UIItems.h"
#include "cards/upgrades/timers/TimerScreens.h"
#include "net/Queue.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

void WireUpgrades() {
  PanelPool::Announce<UIItems>();
  PanelPool::Announce<UIItemDetailed>();
  PanelPool::Announce<UIItemConsumableDetailed>();
  PanelPool::Announce<UIItemCardParticleDetailed>();
  PanelPool::Announce<UIItemGemDetailed>();
  PanelPool::Announce<UIItemGemCombineTimer>();
  PanelPool::Announce<UIItemConsumableSpeedUp>();
  PanelPool::Announce<UIItemScrap>();
  PanelPool::Announce<UICardUpgradeTimer>();
  // Their common base `CardTimerScreen` is abstract and can't be made by itself, so only its
  // concrete kinds are announced.
  PanelPool::Announce<UICardLevelUpTimer>();
  PanelPool::Announce<UICardQualityUpTimer>();
  PanelPool::Announce<UICardEvolutionTimer>();
  PanelPool::Announce<UICardLevelupFrame>();
  PanelPool::Announce<UICardQualityUpFrame>();
  PanelPool::Announce<UICardEvolution>();

  // The request is looked up when the hook is called, not while wiring.
  HudHooks::screens.inventory = [] { RequestOf<ItemInventoryRequest>()->Send(UIItems::kStoredTab); };

  // This has to be a reference: with a copy, the assignments below would never reach the shared
  // hooks.
  UpgradeTimerHelper::Hooks& timer = UpgradeTimerHelper::hooks;
  // Combining gems concerns no card, so this hook takes no card id, unlike the next three; `isBuy`
  // is passed on unchanged in all four.
  timer.finishGemCombine = [](bool isBuy) { RequestOf<GemCombineRequest>()->SendFinish(isBuy); };
  timer.finishQuality = [](int cardId, bool isBuy) { RequestOf<QualityRequest>()->SendFinish(cardId, isBuy); };
  timer.finishEvolution = [](int cardId, bool isBuy) { RequestOf<EvolutionRequest>()->SendFinish(cardId, isBuy); };
  timer.finishLevelUp = [](int cardId, bool isBuy) { RequestOf<LevelUpCardRequest>()->SendFinish(cardId, isBuy); };
  timer.refreshItems = UIItems::Actualize;
  timer.viewTimer = [] { RequestOf<UpgradeTimerRequest>()->SendView(); };
  timer.viewSpeedUp = [] { RequestOf<ItemConsumableRequest>()->SendViewConsumableSpeedUp(); };
}
