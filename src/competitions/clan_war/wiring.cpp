/*
 * Registers the clan war's panels with PanelPool and sets the hook that calls the player back into
 * a war.
 */
#include "competitions/clan_war/wiring.h"

#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/UIClanWar.h"
#include "competitions/clan_war/lobby/UIClanWarPrepareLog.h"
#include "competitions/clan_war/lobby/UIFightClanWar.h"
#include "competitions/clan_war/lobby/UIFightClanWarPreparing.h"
#include "competitions/clan_war/results/UIClanWarFinish.h"
#include "competitions/clan_war/results/UIClanWarNextFight.h"
#include "competitions/clan_war/results/UIClanWarRating_v2.h"
#include "competitions/clan_war/results/UIClanWarResult.h"
#include "competitions/clan_war/results/UIClanWarStatistic.h"
#include "net/Hooks.h"
#include "net/Queue.h"

void WireClanWar() {
  PanelPool::Announce<UIClanWar>();
  PanelPool::Announce<UIClanWarFinish>();
  PanelPool::Announce<UIClanWarNextFight>();
  PanelPool::Announce<UIClanWarPrepareLog>();
  PanelPool::Announce<UIClanWarRating_v2>();
  PanelPool::Announce<UIClanWarResult>();
  PanelPool::Announce<UIClanWarStatistic>();
  PanelPool::Announce<UIFightClanWar>();
  PanelPool::Announce<UIFightClanWarPreparing>();
  // The request object is looked up when the hook fires, not during wiring. Answers may fire it
  // repeatedly: CallIn starts nothing while an earlier call is still running.
  NetHooks::answers.returnToClanWar = [] { RequestOf<ClanWarRequest>()->CallIn(); };
}
