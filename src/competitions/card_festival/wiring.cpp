/*
 * Announces the festival's three windows and keeps UICardFest::currentData in step with the main
 * state; when that brings no festival, the previous data stays.
 */
#include "competitions/card_festival/wiring.h"

#include "competitions/card_festival/CardFestScreens.h"
#include "net/session/MainStateEvents.h"

void WireCardFestival() {
  PanelPool::Announce<UICardFest>();
  PanelPool::Announce<UICardFestChooseSide>();
  PanelPool::Announce<UICardFestResults>();
  MainStateEvents::cardFestival.SubscribeForever([](const JSONObject& fest) {
    if (fest) UICardFest::currentData = CardFestData(fest);
  });
}
