/*
 * Translates between game states and their names through one table. NameOf uses the state's number
 * as an index; GameStateByName searches the table and turns the place it finds back into a state.
 * Both rely on the table keeping the order of the enum.
 */
#include "shell/GameState.h"

#include <algorithm>
#include <iterator>

namespace {

// The place of a name is the number of its state: "MainMenu" is 0, "MainMenuSettings" 1, "Login"
// 2. A state added to the enum needs its name at the same place here.
constexpr std::string_view kNames[] = {
    "MainMenu", "MainMenuSettings", "Login", "FightPvP", "FightPvPWait", "FightPvPWait_v02", "FightTournament",
    "FightChampionship", "ChampionshipCardList", "ChampionshipEnter", "ChampionshipRating", "ChampionshipShedule",
    "ChampionshipReward", "ChampionshipRewardPanel", "ChampionshipMainReward", "LeagueReward", "Collection",
    "Profile", "ProfileCollection", "ProfileTrophies", "BanUser", "ModerGetSales", "BanHistory", "RewardTemp",
    "RewardFight", "RewardQuest", "RewardResourcesSimple", "Shop", "ShopCardUpgrade", "SavePlayer", "Exploration",
    "BossPreview", "QuestDaily", "QuestMissionChoose", "QuestReward", "Error", "CardInfo", "CardInfoDetailed",
    "CardInfoLevelUp", "CardInfoLevelUpTimer", "CardUpgradeTimer", "CardInfoFromFight", "Present", "Chat",
    "ChatClanWar", "Forum", "Mail", "Rating", "RatingTournament", "FightLog", "LanguageChange", "CommunicationPanel",
    "RestoreSocial", "Sale", "Safe", "StarterPack", "Achievements", "FriendlyFight", "DuelInfo",
    "CardSelectionInFight", "CardSelectionGiveClanWar", "SpellSelectionInFight", "Clan", "ClanCreate",
    "ClanYouAreNotIn", "ClanSettings", "ClanMembers", "ClanRecruit", "ClanAbout", "ClanHeader", "ClanStatistic",
    "ClanTreasury", "ClanCitadel", "ClanCommonBuilding", "ClanAdvert", "ClanHistory", "ClanWar", "ClanWarReward",
    "ClanWarStatistic", "ClanWarResult", "ClanWarRating", "FightClanWar", "ClanWarPrepareLog", "ClanWarLog",
    "ClanTasks", "ClanTasksChestReward", "RaidFight", "RaidSquad", "SocialMenu", "Support", "SupportRate",
    "Moderators", "Information", "Halloween", "RatingHalloween", "NewYearTree", "NewYearShop", "Valentine",
    "ValentineRating", "Towers", "TowerDetailed", "TowerStageDetailed", "TowerReward", "CardFestChooseSide",
    "CardFest", "CardFestResult", "ItemsList", "ItemDetailed", "ItemConsumableDetailed", "ItemConsumableSpeedUp",
    "ItemGemDetailed", "ItemGemTimer", "ItemCardParticleDetailed", "ItemScrap", "CardEvolution", "CardEvolutionTimer",
    "CardQuality", "CardQualityTimer", "ShopGachaChest", "ShopGachaChestInfo", "ShopChestDetailed",
    "ShopGemsDetailed", "SpellBook", "SpellDetailed", "TestGachaReward", "TestListPanel", "PromoDailyBanner",
    "Goblins", "GoblinsRewards", "GoblinsRating", "FriendsList",
};
// Stops the build when a name is missing or extra, but cannot notice two names that have changed
// places.
static_assert(std::size(kNames) == kGameStateCount);

}  // namespace

// A number outside the table gives "?" instead of a read past its end. The views point at string
// literals, so they stay valid for the whole run.
std::string_view NameOf(GameState state) {
  int number = static_cast<int>(state);
  return number >= 0 && number < kGameStateCount ? kNames[number] : "?";
}

GameState GameStateByName(std::string_view name) {
  // The comparison is exact and minds the case: "Login" is found at place 2 and gives state 2,
  // while "login" is not found and gives GameState::Error.
  const auto* found = std::ranges::find(kNames, name);
  return found == std::end(kNames) ? GameState::Error : static_cast<GameState>(found - kNames);
}
