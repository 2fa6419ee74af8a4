/*
 * Runs the wiring of the game's areas in a fixed order, from data, platform and net through text,
 * toolkit and app to the menu screens and the fight.
 */
#include "screens/wiring.h"

#include "app/wiring.h"
#include "data/wiring.h"
#include "fight/screen/wiring.h"
#include "net/wiring.h"
#include "platform/wiring.h"
#include "screens/menu/banners/wiring.h"
#include "screens/menu/hub/wiring.h"
#include "screens/menu/login/wiring.h"
#include "screens/menu/settings/wiring.h"
#include "ui/text/wiring.h"
#include "ui/toolkit/wiring.h"

void WireGame() {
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
}
