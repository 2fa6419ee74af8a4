#include "app/popups/wiring.h"

#include "app/hud/Hooks.h"
#include "app/popups/UINewLevel.h"
#include "app/popups/UIRateGame.h"
#include "app/popups/UIRewardResourcesSimple.h"
#include "net/Hooks.h"
#include "shell/Gallery.h"
#include "shell/StateMachine.h"

namespace {

void AddNewLevelExhibits() {
  auto add = [](const char* name, LevelUpReward reward) {
    Gallery::Add(
        name,
        [reward] {
          UINewLevel::rewards = reward;
          Ref<UINewLevel> panel = PanelOf<UINewLevel>();
          panel->Set(7, 8);
          panel->undertape->SetActive(reward.trainExp > 0);
        },
        [] { PanelOf<UINewLevel>()->SetActive(false); });
  };
  add("New level", {.energy = 30, .gold = 25, .trainExp = 140});
  add("New level with gold alone", {.gold = 12500});
}

}  // namespace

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
  AddNewLevelExhibits();
}
