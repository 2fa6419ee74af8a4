/*
 * Announces the championship's screens to the panel pool and fills the hooks through which the
 * network and HUD code reach it. The admin panel is registered as a layout component instead of
 * being announced.
 */
#include "competitions/championship/wiring.h"

#include "app/hud/Hooks.h"
#include "competitions/championship/CardGrids.h"
#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/championship/UIChampionship.h"
#include "competitions/championship/UIChampionshipAdminPanel.h"
#include "competitions/championship/UIChampionshipReward.h"
#include "competitions/championship/UIFightChampionship.h"
#include "competitions/championship/rewards/UIChampionshipMainReward.h"
#include "competitions/championship/rewards/UIChampionshipRating.h"
#include "competitions/championship/rewards/UIChampionshipRewardPanel.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"

LAYOUT_COMPONENT(UIChampionshipAdminPanel)

void WireChampionship() {
  PanelPool::Announce<UIChampionship>();
  PanelPool::Announce<UIChampionshipCardList>();
  PanelPool::Announce<UIChampionshipMainReward>();
  PanelPool::Announce<UIChampionshipRating>();
  PanelPool::Announce<UIChampionshipReward>();
  PanelPool::Announce<UIChampionshipRewardPanel>();
  PanelPool::Announce<UIFightChampionship>();
  // The request object is looked up when the hook is called, not while wiring, so nothing is
  // fetched from here at this point.
  NetHooks::answers.returnToChampionship = [] { RequestOf<ChampionshipRequest>()->CallIn(); };
  HudHooks::screens.championship = &ChampionshipRequest::Open;
}
