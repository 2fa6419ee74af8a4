/*
 * Announces every panel name in the two lists to the PanelPool, each with a factory that makes an
 * UnbuiltPanel. Screens go first and windows second, and the flag passed along tells the pool
 * which of them are pop-ups. The names are the keys by which the state table and the pool's
 * lookups find a panel, so they must agree to the letter.
 */
#include "app/navigation/Panels.h"

#include "app/navigation/UnbuiltPanel.h"
#include "shell/PanelPool.h"

namespace {

// Position counts, because AnnouncePanels walks the list from front to back. A new name belongs
// where the panel should stand among the others, not simply at the end. A name should stand in one
// of the two lists only, as the list decides whether it is a pop-up.
constexpr const char* kScreens[] = {
    "BlockScreen", "BlockScreenTimed", "CommonGameNotification", "CommonPanelFooter_v05", "CommonPanelHeader",
    "DailyQuestReward", "ModerSpecialContainer", "UIBanHistory", "UIBanUser", "UIBigCardInfo", "UIBossPreview",
    "UICardColl", "UICardEvolution", "UICardEvolutionTimer", "UICardLevelUpTimer", "UICardLevelupFrame",
    "UICardQualityUpFrame", "UICardQualityUpTimer", "UICardSelectionCommon", "UICardUpgradeTimer", "UIChampionship",
    "UIChampionshipCardList", "UIChampionshipMainReward", "UIChampionshipRating", "UIChampionshipReward",
    "UIChampionshipRewardPanel", "UIClan", "UIClanChestReward", "UIClanHeader", "UIClanWar", "UIClanWarFinish",
    "UIClanWarRating", "UIClanWarRating_v2", "UIDuelInfo", "UIExploration", "UIFakeFrame", "UIFight", "UIFight3D",
    "UIFightChampionship", "UIFightClanWar", "UIFightLog", "UIFightResurrectCards", "UIFightSettings",
    "UIFightSettingsAdmin", "UIFightTournament", "UIFightWait_v02", "UIForumCreationPanel", "UIForumCreationPollPanel",
    "UIFriendlyFight", "UIGoblinsMainScreen", "UIGoblinsRewardScreen", "UIGoblinsStagedRating", "UIHalloween",
    "UIHalloweenChest", "UIItemCardParticleDetailed", "UIItemConsumableDetailed", "UIItemConsumableSpeedUp",
    "UIItemDetailed", "UIItemGemCombineTimer", "UIItemGemDetailed", "UIItemScrap", "UIItems", "UILeagueReward",
    "UILogin", "UILoginBackground", "UIMainBackground", "UIMainMenu", "UIMainMenuSettingsAdmin", "UINewLevel",
    "UINewYearShop", "UINewYearTree", "UIParticles", "UIPromoDailyBanner", "UIQuestMissionsChooseScreen", "UIQuests",
    "UIRaid", "UIRaidSquad", "UIRating", "UIRestoreSocial", "UIRewardResourcesSimple", "UIRewardShop", "UIReward_v03",
    "UISceneFrame", "UISharedPrefabs", "UIShopAbilityInfo", "UIShopCardInfo", "UIShopChestInfo", "UIShopGachaChest",
    "UIShopGachaChestInfo", "UIShopGemsInfo", "UIShopPremiumInfo", "UIShopPromoInfo", "UIShopSpecialPromoInfo",
    "UIShop_v02", "UISpellBook", "UISpellDetailed", "UISpellSelection", "UIStarterPack", "UISupportCreateTicket",
    "UISupportRateDialog", "UISwitchLang", "UITestPanel", "UITowerDetailed", "UITowerReward", "UITowerStageDetailed",
    "UITowersMain", "UITutorial", "UIValentine",
};

/// They open and close with a transition.
constexpr const char* kWindows[] = {
    "UIAchievements", "UICardFest", "UICardFestChooseSide", "UICardFestResults", "UICardInfoDetailed",
    "UIChampionshipShedule", "UIChat", "UIChatV2", "UIClanAbout", "UIClanAdvert", "UIClanBank", "UIClanCitadel",
    "UIClanCommonBuildings", "UIClanCreate", "UIClanHistory", "UIClanMembers", "UIClanRecruit", "UIClanSettings",
    "UIClanStatistic", "UIClanTasks", "UIClanWarPrepareLog", "UIClanWarResult", "UIClanWarStatistic",
    "UIClanYouAreNotIn", "UICommunicationPanel", "UIEventRating", "UIFightClanWarPreparing", "UIForum",
    "UIFriendsList", "UIInformationState", "UILanguageChange", "UIMail", "UIMainMenuSettings", "UIModerators",
    "UIPresent", "UIPrivacyPolicy", "UIProfile", "UIProfileCardColl", "UIProfileTrophyColl", "UIRatingTournament",
    "UISafe", "UISale", "UISavePlayer", "UISocialPlatform", "UISupportService",
};

// The factory keeps the bare pointer and may run long after this call. That holds for the string
// literals of the lists, which live as long as the program; a pointer into a temporary string
// would dangle.
void AnnounceUnbuilt(const char* name, bool isPopUp) {
  PanelPool::AnnounceUnbuilt(name, isPopUp,
                             [name](Object& object) -> Component& { return object.Add<UnbuiltPanel>(name); });
}

}  // namespace

void AnnouncePanels() {
  // All screens come before the first window, so moving a name from one list to the other changes
  // both its kind and its place in the order.
  for (const char* name : kScreens) AnnounceUnbuilt(name, false);
  for (const char* name : kWindows) AnnounceUnbuilt(name, true);
}
