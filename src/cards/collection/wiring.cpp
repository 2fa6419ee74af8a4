/*
 * Connects the collection's panels and requests to the hooks through which other parts of the
 * program reach them. `WireCollection` only registers: each lambda looks up its request when it is
 * called, so nothing is sent during the wiring. A hook has to be wired before its first use.
 */
#include "cards/collection/wiring.h"

#include "app/hud/Hooks.h"
#include "app/services/FPS.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/UICopySquad.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/info/UICardInfoDetailed.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "cards/upgrades/panel/UICardInfoUpgradeButtons.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "ui/text/LocalURL.h"

void WireCollection() {
  PanelPool::Announce<UICardColl>();
  PanelPool::Announce<UIBigCardInfo>();
  PanelPool::Announce<UICardInfoDetailed>();
  Overlays::Announce<UICopySquad>();

  constexpr int kLevel = 1;
  using Entry = const ActionManager::RequestClass&;
  ActionManager::SendsWith(RequestTypes::Collection, [](Entry) { RequestOf<CollectionRequest>()->Send(); });
  // The entry must carry at least one integer parameter, which goes on together with the fixed 1.
  ActionManager::SendsWith(RequestTypes::Admin_CardLevelUp, [](Entry entry) {
    RequestOf<CollectionRequest>()->SendCardLevelUp(entry.V_int_params.at(0), kLevel);
  });
  ActionManager::SendsWith(RequestTypes::Admin_CardLevelDown, [](Entry entry) {
    RequestOf<CollectionRequest>()->SendCardLevelDown(entry.V_int_params.at(0), kLevel);
  });

  NetHooks::start.loadCollection = [] { RequestOf<CollectionRequest>()->Send(); };
  // Reads the flag at each call, so the caller gets its present value and not the one at wiring
  // time.
  NetHooks::start.isCollectionLoading = [] { return CollectionRequest::in_process; };
  NetHooks::refusals.refreshCollection = [] { UICardColl::inst()->Set(); };
  HudHooks::screens.collection = [] { RequestOf<CollectionRequest>()->SendAndOpen(); };
  LocalURL::calls.card = UIBigCardInfo::Show;

  // Both handlers are plain functions bound to no object, so a subscription that is never removed
  // can't outlive its target.
  UICardColl::OnStartFirstLookAtCollection.SubscribeForever(FPS::StartFPS);
  UICardColl::OnEndFirstLookAtCollection.SubscribeForever(FPS::SetAnimationSettingsInCollection);
}
