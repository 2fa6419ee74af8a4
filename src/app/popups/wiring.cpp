#include "app/popups/wiring.h"

#include "app/hud/Hooks.h"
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
  HudHooks::newLevel.setReward = [](const JSONObject& reward, int) { UINewLevel::SetReward(reward); };
  HudHooks::newLevel.pendingGold = UINewLevel::PendingGold;
  HudHooks::newLevel.show = UINewLevel::Show;
  HudHooks::newLevel.isShown = UINewLevel::IsShown;
  NetHooks::mainState.isNewLevelShown = UINewLevel::IsShown;
}
