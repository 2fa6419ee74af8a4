/*
 * Calls the wiring of each part of the game once, one after the other. The calls fill in hooks and
 * senders that the parts later use to reach each other, so all of them must run before the scene
 * starts.
 */
#include "game/wiring.h"

#include "app/wiring.h"
#include "cards/collection/wiring.h"
#include "cards/upgrades/wiring.h"
#include "clan/wiring.h"
#include "competitions/wiring.h"
#include "data/wiring.h"
#include "events/wiring.h"
#include "fight/lobby/wiring.h"
#include "fight/screen/wiring.h"
#include "net/wiring.h"
#include "platform/wiring.h"
#include "profile/wiring.h"
#include "pve/wiring.h"
#include "reward/wiring.h"
#include "screens/menu/banners/wiring.h"
#include "screens/menu/hub/wiring.h"
#include "screens/menu/login/wiring.h"
#include "screens/menu/settings/wiring.h"
#include "shop/promo/wiring.h"
#include "shop/wiring.h"
#include "social/wiring.h"
#include "staff/wiring.h"
#include "tutorial/wiring.h"
#include "ui/text/wiring.h"
#include "ui/toolkit/wiring.h"

void WireGame() {
  // Order counts where two parts set the same hook or sender: the later call replaces the earlier
  // one.
  WireData();
  WirePlatform();
  WireNet();
  WireRichText();
  WireToolkit();
  WireApp();
  WireLogin();
  WireSettings();
  WireMenu();
  WireBanners();
  WireFight();
  WireReward();
  WireCollection();
  WireUpgrades();
  WireLobby();
  WireShop();
  WirePromotions();
  WireAdventures();
  WireTutorials();
  WireClans();
  WireCompetitions();
  WireSocial();
  WireProfile();
  WireStaff();
  WireEvents();
}
