/*
 * Judges panels by looking up their class names, letter for letter, in three fixed lists.
 * CanBeUnloaded and IsMainScene also need PanelPool to know the name, so for a name that isn't
 * announced both are false.
 */
#include "app/startup/SceneLoaderConf.h"

#include <algorithm>

#include "app/startup/SceneLoader.h"
#include "shell/PanelPool.h"

namespace {

constexpr std::string_view scene_not_unload[] = {
    "UILogin",     "UISharedPrefabs",        "UIFakeFrame",  "UIReward_v03",      "UITutorial",
    "UIParticles", "CommonGameNotification", "UIClanHeader", "CommonPanelHeader", "DailyQuestReward"};
// A name may stand in several lists, since each question reads its own: UIPresent is no main scene
// and also locks the screen while it loads.
constexpr std::string_view scene_always_unload[] = {"UISavePlayer", "UIPresent"};
constexpr std::string_view scene_with_loading_lock[] = {
    "UIExploration",  "UIFight",           "UIShop_v02",      "UIShopAbilityInfo", "UIShopChestInfo",
    "UIShopCardInfo", "UIShopPremiumInfo", "UIFightWait_v02", "UIQuests",          "UIPresent"};

}  // namespace

bool SceneLoaderConf::SceneNeedLoadingLock(std::string_view panel) {
  // Until SceneLoader is initialized this is false even for a listed panel.
  return SceneLoader::IsInitialized() && std::ranges::count(scene_with_loading_lock, panel) > 0;
}

bool SceneLoaderConf::CanBeUnloaded(std::string_view panel) {
  return PanelPool::IsAnnounced(panel) && CheckCanUnload(panel);
}

bool SceneLoaderConf::CheckCanUnload(std::string_view panel) {
  return std::ranges::count(scene_not_unload, panel) == 0;
}

bool SceneLoaderConf::IsMainScene(std::string_view panel) {
  return PanelPool::IsAnnounced(panel) && std::ranges::count(scene_always_unload, panel) == 0;
}
