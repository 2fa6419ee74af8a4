/*
 * Announces two overlays and two panels to their registries, and lets the net code ask whether the
 * new level panel is shown.
 */
#include "app/popups/wiring.h"

#include "app/popups/UINewLevel.h"
#include "app/popups/UIRateGame.h"
#include "app/popups/UIRewardResourcesSimple.h"
#include "net/Hooks.h"
#include "shell/StateMachine.h"

void WireAppPopUps() {
  Overlays::Announce<UIRateGame>();
  Overlays::Announce<UIRateGameReview>();
  PanelPool::Announce<UINewLevel>();
  PanelPool::Announce<UIRewardResourcesSimple>();
  NetHooks::mainState.isNewLevelShown = UINewLevel::IsShown;
}
