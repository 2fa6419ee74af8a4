/*
 * Wires the schedules that championship and clan war share, then the competitions one by one.
 */
#include "competitions/wiring.h"

#include "competitions/card_festival/wiring.h"
#include "competitions/championship/wiring.h"
#include "competitions/clan_war/wiring.h"
#include "competitions/common/wiring.h"

void WireCompetitions() {
  WireSchedules();
  WireChampionship();
  WireCardFestival();
  WireClanWar();
}
