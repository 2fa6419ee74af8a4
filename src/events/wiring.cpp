/*
 * Announces the event panels to the pool and installs the hooks that carry server data to them.
 * Goblins have their own wiring, called first. The hooks capture nothing: they look up a panel or
 * write to static data at the moment the data arrives.
 */
#include "events/wiring.h"

#include "app/hud/Hooks.h"
#include "events/goblins/wiring.h"
#include "events/halloween/UIHalloween.h"
#include "events/newyear/UIHalloweenChest.h"
#include "events/newyear/UINewYearShop.h"
#include "events/newyear/UINewYearTree.h"
#include "events/towers/UITowerDetailed.h"
#include "events/towers/UITowerReward.h"
#include "events/towers/UITowersMain.h"
#include "events/valentine/UIValentine.h"
#include "net/Hooks.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/StateMachine.h"

namespace {

void WireTowers() {
  PanelPool::Announce<UITowersMain>();
  PanelPool::Announce<UITowerDetailed>();
  PanelPool::Announce<UITowerStageDetailed>();
  PanelPool::Announce<UITowerReward>();
}

void WireSeasons() {
  PanelPool::Announce<UIValentine>();
  PanelPool::Announce<UINewYearTree>();
  PanelPool::Announce<UINewYearShop>();
  PanelPool::Announce<UIHalloween>();
  PanelPool::Announce<UIHalloweenChest>();

  // Balances go to the tree's static data, so they are kept without the tree being open.
  HudHooks::marks.newYear = [](const JSONObject& user) { UINewYearTree::data.SetBalances(user); };
  NetHooks::mainState.newYear = [](const JSONObject& newYear) {
    UINewYearTree::data.SetJson(newYear);
    // The data is stored first in any case; only a tree or chest that is on screen needs
    // redrawing.
    if (auto tree = ShownPanelOf<UINewYearTree>()) tree->Set();
    if (auto chest = ShownPanelOf<UIHalloweenChest>()) chest->Set();
  };
  NetHooks::mainState.halloween = [](const JSONObject& halloween) {
    // Stored before the menu is told, so that the menu's button and the event's own screen work
    // from the same data.
    UIHalloween::data = UIHalloween::Data(halloween);
    PanelOf<UIMainMenu>()->halloween_controller->Set(UIHalloween::data);
  };
  NetHooks::mainState.valentine = [](const JSONObject& valentine) {
    // The menu gets a fresh summary each time, and nothing is kept here.
    PanelOf<UIMainMenu>()->valentineController->Set(ValentineMainMenuData(valentine));
  };
}

}  // namespace

void WireEvents() {
  WireGoblins();
  WireTowers();
  WireSeasons();
}
