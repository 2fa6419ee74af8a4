/*
 * Announces the goblin panels to the pool and hands the goblins part of the main state to their
 * controller.
 */
#include "events/goblins/wiring.h"

#include "events/goblins/GoblinsController.h"
#include "events/goblins/UIGoblinsMainScreen.h"
#include "events/goblins/UIGoblinsRewardScreen.h"
#include "events/goblins/UIGoblinsStagedRating.h"
#include "net/Hooks.h"

void WireGoblins() {
  PanelPool::Announce<UIGoblinsMainScreen>();
  PanelPool::Announce<UIGoblinsRewardScreen>();
  PanelPool::Announce<UIGoblinsStagedRating>();
  // The controller is looked up when the hook runs, not here.
  NetHooks::mainState.goblins = [](const JSONObject& invasion) { GoblinsController::Instance().OnMainState(invasion); };
}
