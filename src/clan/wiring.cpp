/*
 * Ties the clan's screens to the rest of the program in one call. It first makes the panels and
 * the dialog known, then fills in the hooks through which the network, the HUD, links and the
 * state table reach clan code. Requests go out through ClanRequest with a clan's id, and a clan
 * that arrives is handed to the main clan panel and then to those related panels that show at that
 * moment.
 */
#include "clan/wiring.h"

#include "app/hud/Hooks.h"
#include "app/navigation/StateTable.h"
#include "clan/UIDialogLeaveClan.h"
#include "clan/economy/UIClanBank.h"
#include "clan/economy/UIClanCitadel.h"
#include "clan/home/Membership.h"
#include "clan/home/NoClan.h"
#include "clan/home/UIClan.h"
#include "clan/home/UIClanAbout.h"
#include "clan/home/UIClanSettings.h"
#include "clan/people/UIClanHistory.h"
#include "clan/people/UIClanMembers.h"
#include "clan/people/UIClanRecruit.h"
#include "clan/people/UIClanStatistic.h"
#include "clan/requests/ClanRequest.h"
#include "clan/tasks/UIClanTasks.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "ui/text/LocalURL.h"

// Meant to run once: another call would subscribe FollowMembership again, whereas the plain hooks
// would just be assigned anew.
void WireClans() {
  PanelPool::Announce<UIClan>();
  PanelPool::Announce<UIClanHeader>();
  PanelPool::Announce<UIClanAbout>();
  PanelPool::Announce<UIClanAdvert>();
  PanelPool::Announce<UIClanBank>();
  PanelPool::Announce<UIClanCitadel>();
  PanelPool::Announce<UIClanCommonBuildings>();
  PanelPool::Announce<UIClanCreate>();
  PanelPool::Announce<UIClanHistory>();
  PanelPool::Announce<UIClanMembers>();
  PanelPool::Announce<UIClanRecruit>();
  PanelPool::Announce<UIClanSettings>();
  PanelPool::Announce<UIClanStatistic>();
  PanelPool::Announce<UIClanTasks>();
  PanelPool::Announce<UIClanYouAreNotIn>();
  Overlays::Announce<UIDialogLeaveClan>();

  EventList::MembershipChanged.SubscribeForever(FollowMembership);
  NetHooks::answers.clan = [](const JSONObject& clan) {
    // One that the player has asked to see, and no longer waits for, would take the place of the one that shows.
    if (clan.GetInt("id") != UIClan::IdClan() && StateMachine::HasMovedOn()) return;
    // UIClan gets the data whether or not it shows. The panels below are looked up with
    // ShownPanelOf and passed over when it gives nothing.
    PanelOf<UIClan>()->Set(ClanRequest::CookClanData(clan));
    if (auto tasks = ShownPanelOf<UIClanTasks>()) tasks->Set();
    if (auto building = ShownPanelOf<UIClanCommonBuildings>()) building->Reset();  // others build too
    // An answer without "tower" leaves the citadel as it stands, as there is nothing to build its
    // data from.
    if (auto citadel = ShownPanelOf<UIClanCitadel>(); citadel && clan.ContainsKey("tower"))
      citadel->Set(UIClanCitadel::PanelData(clan.GetObject("tower")));  // others sit down too
  };
  NetHooks::mainState.clanSearched = [](bool found) { PanelOf<UIClanYouAreNotIn>()->ClanWasFound(found); };
  HudHooks::screens.clan = [](int id) { RequestOf<ClanRequest>()->Send(id); };
  // Links bring a 64-bit id and the request takes an int, so a clan's id has to fit into 32 bits.
  LocalURL::calls.clan = [](std::int64_t id) { RequestOf<ClanRequest>()->Send(static_cast<int>(id)); };
  // Does nothing while there is no clan screen; its marks alone are no reason to build one.
  HudHooks::marks.clanMenu = [] {
    if (auto screen = BuiltPanelOf<UIClan>()) screen->right_menu->SetHighlights();
  };
  // Stores the function and not its result, so membership is looked up at each call.
  StateCalls::all.isMyClan = UIClan::IsMyClan;
}
