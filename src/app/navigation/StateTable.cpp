/*
 * Holds, as plain data, what the screen looks like in each state of the game. A row pairs a
 * GameState with steps that ConfigureScreen carries out from first to last; the small builder
 * functions here only fill in a StateStep and touch no panel. Conditions and calls are kept as
 * pointers to members of StateCalls and meet StateCalls::all only when a step runs. A second table
 * gives the header's depth and shape over certain panels. RowOf and HeaderOf search the two tables
 * and return null when there is no entry.
 */
#include "app/navigation/StateTable.h"

#include <algorithm>
#include <iterator>

#include "app/hud/CommonPanelHeader.h"
#include "shell/AudioManager.h"

// The one set of hooks behind all steps. Since the table stores member pointers and not the hooks
// themselves, it can be built before anyone has filled these in.
StateCalls StateCalls::all;

namespace {

using Panels = std::vector<std::string>;

// Joins two lists in order and keeps duplicates: kMenu + kBars gives UIMainMenu, UIMainBackground,
// CommonPanelHeader, CommonPanelFooter_v05. The left list is taken by value, so the shared
// constants stay as they are. A bare braced list can't be an operand, which is why the rows spell
// out Panels{...}.
Panels operator+(Panels left, const Panels& right) {
  left.insert(left.end(), right.begin(), right.end());
  return left;
}

// Panels that often stand together.
const Panels kMenu{"UIMainMenu", "UIMainBackground"};
// Showing the footer also lets the tab be chosen: SelectTab returns at once while the footer is
// hidden.
const Panels kBars{"CommonPanelHeader", "CommonPanelFooter_v05"};
// In a Ground list these count as something to stand behind a window, so the background isn't
// called for while one of them shows.
const Panels kHubs{"UIExploration", "UIFightWait_v02", "UIFightTournament"};
// SelectTab looks for these same two names to tell whether a clan is on the screen.
const Panels kClan{"UIClan", "UIClanHeader"};
// Kept behind the frames and timers of cards and gems, so that the player returns to the list or
// card they came from.
const Panels kCardScreens{"UICardColl", "UIItems", "UIBigCardInfo"};
// The background comes first because Ground shows the first name when none of the list is up;
// starting with kMenu would bring UIMainMenu instead. The bars are left out on purpose: a visible
// header would count as ground and leave the profile with nothing behind it. kHubs and kClan must
// be defined above this line, since constants of one file are initialized from top to bottom.
const Panels kBehindProfile =
    Panels{"UIMainBackground", "UIMainMenu"} + kHubs + kClan +
    Panels{"UIFight",          "UIChampionship", "UIChampionshipMainReward", "UIClanWar",
           "UIHalloweenChest", "UIRating",       "UIGoblinsStagedRating",    "UIGoblinsMainScreen"};
// The bars may stay under a profile as well, but they are no ground, hence two lists. The
// profile's card and trophy collections and the spell book keep the same panels.
const Panels kUnderProfile = kBars + kBehindProfile;

using Kind = StateStep::Kind;

// Names panels that may stay if they are up; it opens none of them. In the rows it stands ahead of
// Show, so that the pool knows what to spare before it activates the new panels. A name that isn't
// up at the time does no harm, which lets one list serve many ways into a state.
StateStep Keep(Panels panels) { return {.kind = Kind::Keep, .panels = std::move(panels)}; }
// Has to come before Show as well, so that the pool knows of it in time. Only RewardTemp uses it,
// for the shop and the quests.
StateStep NoAnimation(Panels panels) { return {.kind = Kind::NoAnimation, .panels = std::move(panels)}; }
// Besides opening the panels, this step looks each name up in kHeaders and sets the header over
// those that have an entry.
StateStep Show(Panels panels) { return {.kind = Kind::Show, .panels = std::move(panels)}; }
// For a panel laid over whatever is there: its rows need no Keep list, whichever screen the player
// comes from. It takes a single name because CarryOut reads only the first.
StateStep ShowOnTop(std::string panel) { return {.kind = Kind::ShowOnTop, .panels = {std::move(panel)}}; }
// Gives a window something to lie over. With the settings open and UIClan still up, nothing
// happens; if none of the listed panels is up, the first one, UIMainBackground, is opened. It goes
// after Show in a row and needs at least one name.
StateStep Ground(Panels panels) { return {.kind = Kind::Ground, .panels = std::move(panels)}; }
/// While this panel shows.
StateStep Music(std::string panel, std::string name) {
  // The panel comes first and the track second; both are strings, so the compiler won't notice a
  // swap.
  return {.kind = Kind::Music, .panels = {std::move(panel)}, .name = std::move(name)};
}
// The format changes only through such a step. A row without one leaves the screen in the format
// of the state before.
StateStep LongFormat() { return {.kind = Kind::Format, .isLong = true}; }
// Leaves isLong at its default. Login is the only row that asks for this format.
StateStep DefaultFormat() { return {.kind = Kind::Format}; }
// Takes the hook's place within StateCalls, not the hook, so a function filled in later is still
// the one called.
StateStep Call(Hook<void()> StateCalls::* call) { return {.kind = Kind::Call, .call = call}; }

// Works on its own copy of the step and returns it. A step holds one condition, so wrapping it a
// second time replaces the first condition instead of joining the two.
StateStep When(Hook<bool()> StateCalls::* condition, StateStep step) {
  step.condition = condition;
  return step;
}
// The counterpart of When: the step runs if the condition says false. For a choice of two, as in
// Chat, both are written one after the other, and the condition is asked once for each. It must
// give the same answer both times, or both variants or neither would run.
StateStep Unless(Hook<bool()> StateCalls::* condition, StateStep step) {
  step.condition = condition;
  step.wanted = false;
  return step;
}
/// The change of the screen ends here, with this call.
StateStep EndWhen(Hook<bool()> StateCalls::* condition, Hook<void()> StateCalls::* call) {
  // Put first in a row, as in MainMenu: if isMainMenuBlocked says true, requestExploration is
  // called, ConfigureScreen returns false and the menu's panels are never touched. If it says
  // false, the step is skipped and the row goes on with Show. Further down it would leave a
  // half-changed screen, since nothing is taken back.
  return {.kind = Kind::End, .call = call, .condition = condition};
}

// For panels that need no depth of their own.
constexpr int kBaseDepth = CommonPanelHeader::kBaseDepth;
// Gives the bare flag a name in the rows below; !kShort means that the header is served without
// ServeShort.
constexpr bool kShort = true;

// Read when a Show or ShowOnTop step opens a panel; Keep and Ground don't consult it. In the Shop
// state, UIShop_v02 finds its row, so the header is served over it at depth 43 and then made
// short, while CommonPanelHeader in the same step has no row and is passed over.
// UIRewardResourcesSimple gets depth 42 and stays long. One row per panel: a second would never be
// found.
const ScreenHeader kHeaders[] = {
    {"UICardColl", 35, kShort},
    {"UIClanBank", kBaseDepth, kShort},
    {"UIClanCreate", 43, kShort},
    {"UIGoblinsMainScreen", 15, kShort},
    {"UIGoblinsRewardScreen", 145, kShort},
    {"UIGoblinsStagedRating", 20, kShort},
    {"UIItems", kBaseDepth, kShort},
    {"UILeagueReward", 17, kShort},
    {"UIProfile", kBaseDepth, !kShort},  // over a rating
    {"UIQuests", 22, kShort},
    {"UIRaidSquad", kBaseDepth, kShort},
    {"UIRating", 19, kShort},
    {"UIRewardResourcesSimple", 42, !kShort},
    {"UIShopGachaChest", 43, kShort},
    {"UIShopGachaChestInfo", 53, kShort},
    {"UIShop_v02", 43, kShort},
    {"UISpellBook", 64, kShort},
    {"UITowerDetailed", kBaseDepth, kShort},
    {"UIValentine", 46, kShort},
};

}  // namespace

// The result points into the constant array, so it stays valid for the whole run and belongs to
// nobody who calls this. Null is an ordinary answer, meaning that the panel makes no demands on
// the header.
const ScreenHeader* HeaderOf(std::string_view panel) {
  // Compares the text of the names, so the spelling has to match the panel's exactly.
  const auto* found = std::ranges::find(kHeaders, panel, &ScreenHeader::panel);
  return found == std::end(kHeaders) ? nullptr : found;
}

// The steps of a row run in the order they are written: what may stay, what opens, what lies
// behind, then calls, music and format. Calls placed after Show find the panels already activated,
// as updateRaidData does in Exploration. Where all steps carry a condition, as in
// CardSelectionInFight, an unmet condition means that no panel changes, yet the change of state
// still counts as done.
const std::vector<StateRow>& StateTable() {
  // Built once, at the first call, and kept until the program ends. By then the lists above have
  // to be initialized, so no static object of another file should ask for the table while it is
  // being constructed. To trace one row: Profile spares what is in kUnderProfile, opens UIProfile,
  // and then adds UIMainBackground only if nothing from kBehindProfile shows. A new state needs
  // one row here; a second row for the same state would be ignored.
  static const std::vector<StateRow> table{
      {GameState::MainMenu,
       {EndWhen(&StateCalls::isMainMenuBlocked, &StateCalls::requestExploration), Show(kMenu + kBars),
        Call(&StateCalls::requestMainState), Call(&StateCalls::hideBackShadow), Call(&StateCalls::logAttributionId),
        LongFormat()}},
      {GameState::MainMenuSettings,
       {Keep(kMenu + kBars + kHubs + kClan + Panels{"UIChampionship", "UIClanWar"}), Show({"UIMainMenuSettings"}),
        Ground(Panels{"UIMainBackground", "UIChampionship", "UIClanWar"} + kHubs + kClan)}},
      {GameState::Login, {Show({"UILogin"}), Music("UILogin", AudioList::BackgroundLoader), DefaultFormat()}},
      {GameState::FightPvP,
       {When(&StateCalls::isTournamentFight, Keep({"UIFightTournament"})),
        Unless(&StateCalls::isTournamentFight, Keep({"UIFightWait_v02"})), Keep({"UIFightResurrectCards"}),
        Show({"UIFight"}), Music("UIFight", AudioList::BackgroundBattle), Call(&StateCalls::hideBackShadow),
        LongFormat()}},
      {GameState::FightPvPWait_v02, {Show(kBars + Panels{"UIFightWait_v02"}), LongFormat()}},
      {GameState::FightTournament, {Show(kBars + Panels{"UIFightTournament"}), LongFormat()}},
      {GameState::FightChampionship, {Show({"UIFight", "UIFightChampionship", "CommonPanelHeader"})}},
      {GameState::ChampionshipCardList, {Keep(kBars), Show({"UIChampionship", "UIChampionshipCardList"})}},
      {GameState::ChampionshipEnter,
       {Keep({"CommonPanelHeader"}), Show({"UIChampionship", "CommonPanelFooter_v05"}), LongFormat()}},
      {GameState::ChampionshipRating, {Show(kBars + Panels{"UIChampionship", "UIChampionshipRating"})}},
      {GameState::ChampionshipShedule,
       {Keep(kBars + Panels{"UIChampionship", "UIClanWar"}), Show({"UIChampionshipShedule"})}},
      {GameState::ChampionshipReward, {Show({"UIReward_v03", "UIChampionshipReward", "UIFight", "CommonPanelHeader"})}},
      {GameState::ChampionshipRewardPanel, {Show(kBars + Panels{"UIChampionshipRewardPanel", "UIChampionship"})}},
      {GameState::ChampionshipMainReward, {Show({"UIChampionshipMainReward", "CommonPanelHeader"})}},
      {GameState::LeagueReward, {Show({"UILeagueReward", "CommonPanelHeader"})}},
      {GameState::Collection,
       {Keep({"UIExploration", "UIFight"}), Show({"UICardColl", "CommonPanelHeader"}), LongFormat()}},
      {GameState::Profile, {Keep(kUnderProfile), Show({"UIProfile"}), Ground(kBehindProfile)}},
      {GameState::ProfileCollection, {Keep(kUnderProfile), Show({"UIProfileCardColl"})}},
      {GameState::ProfileTrophies, {Keep(kUnderProfile), Show({"UIProfileTrophyColl"})}},
      {GameState::BanUser, {Keep(kMenu + kBars + kHubs + kClan + Panels{"UIProfile", "UIFight"}), Show({"UIBanUser"})}},
      {GameState::ModerGetSales,
       {Keep(kMenu + kBars + kHubs + kClan + Panels{"UIProfile", "UIFight"}), Show({"ModerSpecialContainer"})}},
      {GameState::BanHistory,
       {Keep(kMenu + kBars + kHubs + kClan + Panels{"UIProfile", "UIFight", "UIBanUser"}), Show({"UIBanHistory"})}},
      {GameState::RewardTemp,
       {Keep({"UIFight", "UITowerReward"}), NoAnimation({"UIShop_v02", "UIQuests"}),
        Show({"UIReward_v03", "CommonPanelHeader"})}},
      {GameState::RewardResourcesSimple,
       {ShowOnTop("UIRewardResourcesSimple"), Music("UIRewardResourcesSimple", AudioList::BackgroundReward)}},
      {GameState::Shop,
       {Keep(kHubs + Panels{"UIMainBackground", "UIClan", "UIChampionship"}), Show({"UIShop_v02", "CommonPanelHeader"}),
        LongFormat()}},
      {GameState::ShopCardUpgrade, {ShowOnTop("UIShopCardInfo")}},
      {GameState::SavePlayer,
       {Keep(kMenu + kBars + Panels{"UIFightWait_v02"}), Show({"UISavePlayer"}),
        Ground({"UIMainBackground", "UIFightWait_v02"})}},
      {GameState::Exploration,
       {Show(kBars + Panels{"UIExploration"}), Call(&StateCalls::updateRaidData), LongFormat()}},
      {GameState::BossPreview, {Show({"UIBossPreview", "CommonPanelFooter_v05", "UIExploration"})}},
      {GameState::QuestDaily, {Keep({"CommonPanelHeader"}), Show({"UIQuests", "CommonPanelHeader"})}},
      {GameState::QuestMissionChoose,
       {Keep(kBars + kHubs + kClan + Panels{"UIMainBackground", "UIChampionship", "UIQuests"}),
        Show({"UIQuestMissionsChooseScreen"})}},
      {GameState::QuestReward, {ShowOnTop("DailyQuestReward")}},
      {GameState::CardInfo, {ShowOnTop("UIBigCardInfo")}},
      {GameState::CardInfoDetailed, {ShowOnTop("UICardInfoDetailed")}},
      {GameState::CardInfoLevelUp, {Keep(kMenu + kBars + kCardScreens), Show({"UICardLevelupFrame"})}},
      {GameState::CardInfoLevelUpTimer, {Keep(kMenu + kBars + kCardScreens), Show({"UICardLevelUpTimer"})}},
      {GameState::CardUpgradeTimer, {Keep(kMenu + kBars + kCardScreens), Show({"UICardUpgradeTimer"})}},
      {GameState::CardInfoFromFight, {ShowOnTop("UIBigCardInfo")}},
      {GameState::Present, {Keep(kMenu + kBars), Show({"UIPresent", "CommonPanelHeader"})}},
      {GameState::Chat,
       {Keep(kMenu + kBars + kClan + Panels{"UIExploration", "UIFightWait_v02", "UIFightClanWar"}),
        When(&StateCalls::isClanChat, Show({"UIChatV2", "UIClan"})),
        Unless(&StateCalls::isClanChat, Show({"UIChatV2", "UIMainBackground"}))}},
      {GameState::ChatClanWar, {Keep({"UIFight"}), Show({"UIChatV2", "UIFightClanWar"})}},
      {GameState::Forum,
       {Keep(kMenu + kClan + Panels{"UIExploration", "UIFightWait_v02", "CommonPanelHeader"}),
        Show({"UIForum", "CommonPanelFooter_v05"})}},
      {GameState::Mail, {Keep(kMenu + kBars + kHubs + kClan + Panels{"UIClanWar", "UIRating"}), Show({"UIMail"})}},
      {GameState::Rating, {Show({"UIRating", "CommonPanelHeader"})}},
      {GameState::RatingTournament, {Keep(kMenu + kHubs), Show(kBars + Panels{"UIRatingTournament"})}},
      {GameState::FightLog, {ShowOnTop("UIFightLog")}},
      {GameState::LanguageChange,
       {Keep(kMenu + kHubs + kClan + Panels{"UIClanWar", "CommonPanelHeader", "UIChampionship"}),
        Show({"UILanguageChange", "CommonPanelFooter_v05"})}},
      {GameState::CommunicationPanel, {Keep(kMenu), Show(kBars + Panels{"UICommunicationPanel"})}},
      {GameState::RestoreSocial, {Keep(kMenu + kBars + Panels{"UICommunicationPanel"}), Show({"UIRestoreSocial"})}},
      {GameState::Sale, {Keep(kMenu + kHubs + Panels{"UIClan", "UIChampionship"}), Show(kBars + Panels{"UISale"})}},
      {GameState::Safe, {Keep(kMenu + kHubs + Panels{"UIClan", "UIChampionship"}), Show(kBars + Panels{"UISafe"})}},
      {GameState::StarterPack,
       {Keep(kMenu + Panels{"UIExploration", "UIFightWait_v02", "UIQuests"}), Show({"UIStarterPack"}), LongFormat()}},
      {GameState::Achievements,
       {Keep(kMenu + kHubs + kClan + Panels{"CommonPanelHeader"}), Show({"UIAchievements", "CommonPanelFooter_v05"})}},
      {GameState::FriendlyFight, {Keep(kMenu + kBars + kClan + Panels{"UIChatV2"}), Show({"UIFriendlyFight"})}},
      {GameState::DuelInfo, {Keep(kMenu + kBars + kClan + Panels{"UIChatV2"}), Show({"UIDuelInfo"})}},
      {GameState::CardSelectionInFight,
       {When(&StateCalls::areCardsToSelect, Keep({"UIFightClanWar", "CommonPanelHeader", "UIFightClanWarPreparing"})),
        When(&StateCalls::areCardsToSelect, Show({"UICardSelectionCommon", "UIFight"}))}},
      {GameState::CardSelectionGiveClanWar,
       {When(&StateCalls::areCardsToSelect, Keep({"UIFightClanWar", "CommonPanelHeader", "UIFightClanWarPreparing"})),
        When(&StateCalls::areCardsToSelect, Show({"UICardSelectionCommon", "UIFight"}))}},
      {GameState::SpellSelectionInFight,
       {When(&StateCalls::areSpellsToSelect, Keep({"UIFightClanWar", "CommonPanelHeader", "UIFightClanWarPreparing"})),
        When(&StateCalls::areSpellsToSelect, Show({"UISpellSelection", "UIFight"}))}},
      {GameState::Clan, {Show(kClan + Panels{"CommonPanelFooter_v05"}), LongFormat()}},
      {GameState::ClanCreate,
       {Keep(kMenu + kHubs + Panels{"CommonPanelHeader"}), Show(kBars + Panels{"UIClanCreate"})}},
      {GameState::ClanYouAreNotIn,
       {Keep(kMenu + kHubs + kClan + Panels{"CommonPanelHeader", "UIChampionship"}),
        Show({"UIClanYouAreNotIn", "CommonPanelFooter_v05"}),
        Ground(Panels{"UIMainBackground", "UIMainMenu", "UIChampionship"} + kHubs + kClan)}},
      {GameState::ClanSettings, {Keep({"UIClan"}), Show({"UIClanSettings", "CommonPanelFooter_v05", "UIClanHeader"})}},
      {GameState::ClanMembers, {Keep({"UIClan"}), Show({"UIClanMembers", "CommonPanelFooter_v05", "UIClanHeader"})}},
      {GameState::ClanRecruit, {Keep({"UIClan"}), Show({"UIClanRecruit", "CommonPanelFooter_v05", "UIClanHeader"})}},
      {GameState::ClanAbout, {Keep({"UIClan"}), Show({"UIClanAbout", "CommonPanelFooter_v05", "UIClanHeader"})}},
      {GameState::ClanStatistic,
       {Keep({"UIClan"}), Show({"UIClanStatistic", "CommonPanelFooter_v05", "UIClanHeader"})}},
      {GameState::ClanTreasury, {Keep({"UIClan"}), Show(kBars + Panels{"UIClanBank"})}},
      {GameState::ClanCitadel, {Show(kClan + Panels{"UIClanCitadel", "CommonPanelFooter_v05"})}},
      {GameState::ClanCommonBuilding,
       {Keep({"UIClan"}), Show({"UIClanCommonBuildings", "CommonPanelFooter_v05", "UIClanHeader"})}},
      {GameState::ClanAdvert, {Show(kClan + Panels{"UIClanAdvert", "CommonPanelFooter_v05"})}},
      {GameState::ClanHistory, {Keep({"UIClan"}), Show({"UIClanHistory", "CommonPanelFooter_v05", "UIClanHeader"})}},
      {GameState::ClanWar, {Show(kBars + Panels{"UIClanWar"}), LongFormat()}},
      {GameState::ClanWarReward, {Show({"UIFight", "UIClanWarFinish", "CommonPanelHeader"})}},
      {GameState::ClanWarStatistic, {Show(kBars + Panels{"UIClanWarStatistic", "UIClanWar"})}},
      {GameState::ClanWarResult, {Show(kBars + Panels{"UIClanWarResult", "UIClanWar"})}},
      {GameState::ClanWarRating, {Show(kBars + Panels{"UIClanWarRating_v2", "UIClanWar"})}},
      {GameState::FightClanWar, {Show({"UIFight", "UIFightClanWar", "UIFightClanWarPreparing"})}},
      {GameState::ClanWarPrepareLog, {Keep({"UIFight", "UIFightClanWar"}), Show({"UIClanWarPrepareLog"})}},
      {GameState::ClanWarLog, {Keep({"UIClanWar"}), Show(kBars + Panels{"UIClanWarPrepareLog"})}},
      {GameState::ClanTasks, {Show(kClan + Panels{"UIClanTasks", "CommonPanelFooter_v05"})}},
      {GameState::ClanTasksChestReward, {Show(kClan)}},  // the chest itself opens on the reward screen
      {GameState::RaidFight, {Show({"UIRaid", "UIExploration"})}},
      {GameState::RaidSquad, {Show({"UIRaidSquad", "CommonPanelHeader", "UIExploration"})}},
      {GameState::SocialMenu, {Keep(kMenu), Show(kBars + Panels{"UISocialPlatform"})}},
      {GameState::Support,
       {Keep(kMenu + kHubs + Panels{"UIChampionship"}), Show(kBars + Panels{"UISupportService"}),
        Ground(Panels{"UIMainBackground", "UIChampionship"} + kHubs)}},
      {GameState::SupportRate,
       {Keep(kMenu + kHubs + Panels{"UIChampionship", "UISupportService"}),
        Show(kBars + Panels{"UISupportRateDialog"})}},
      {GameState::Moderators,
       {Keep(kMenu + kClan + Panels{"CommonPanelHeader"}), Show({"UIModerators", "CommonPanelFooter_v05"})}},
      {GameState::Information,
       {Keep(kMenu + kClan + Panels{"CommonPanelHeader"}), Show({"UIInformationState", "CommonPanelFooter_v05"})}},
      {GameState::Halloween, {Show({"UIHalloween"})}},
      {GameState::RatingHalloween,
       {Keep({"UIExploration", "UIFightWait_v02"}), Show(kMenu + kBars + Panels{"UIEventRating"})}},
      {GameState::NewYearTree, {Show({"UINewYearTree"})}},
      {GameState::NewYearShop, {Show({"UINewYearShop"})}},
      {GameState::Valentine, {Show({"UIValentine", "CommonPanelHeader"})}},
      {GameState::Towers, {Show(kBars + Panels{"UITowersMain"})}},
      {GameState::TowerDetailed, {Show({"UITowerDetailed", "CommonPanelHeader"})}},
      {GameState::TowerStageDetailed,
       {Keep({"UITowerDetailed", "UITowersMain"}), Show({"UITowerStageDetailed", "CommonPanelHeader"})}},
      {GameState::TowerReward, {Keep({"UIFight"}), Show({"UITowerReward"})}},
      {GameState::CardFestChooseSide,
       {Keep(kMenu + Panels{"CommonPanelHeader"}), Show({"UICardFestChooseSide", "CommonPanelFooter_v05"})}},
      {GameState::CardFest, {Keep(kMenu + Panels{"CommonPanelHeader"}), Show({"UICardFest", "CommonPanelFooter_v05"})}},
      {GameState::CardFestResult,
       {Keep(kMenu + Panels{"CommonPanelHeader"}), Show({"UICardFestResults", "CommonPanelFooter_v05"})}},
      {GameState::ItemsList,
       {Keep({"UIMainBackground", "UIExploration"}), Show({"UIItems", "CommonPanelHeader"}), LongFormat()}},
      {GameState::ItemDetailed, {Keep(kMenu + Panels{"UIItems"}), Show({"UIItemDetailed", "CommonPanelHeader"})}},
      {GameState::ItemConsumableDetailed,
       {Keep(kMenu + Panels{"UIItems"}), Show({"UIItemConsumableDetailed", "CommonPanelHeader"})}},
      {GameState::ItemConsumableSpeedUp, {Keep(kMenu + kBars + kCardScreens), Show({"UIItemConsumableSpeedUp"})}},
      {GameState::ItemGemDetailed,
       {Keep(kMenu + kCardScreens + Panels{"CommonPanelFooter_v05"}),
        Show({"UIItemGemDetailed", "CommonPanelHeader"})}},
      {GameState::ItemGemTimer, {Keep(kMenu + kBars + kCardScreens), Show({"UIItemGemCombineTimer"})}},
      {GameState::ItemCardParticleDetailed,
       {Keep(kMenu + Panels{"UIItems", "CommonPanelFooter_v05"}),
        Show({"UIItemCardParticleDetailed", "UIItems", "CommonPanelHeader"})}},
      {GameState::ItemScrap, {Keep({"UIItems"}), Show({"UIItemScrap", "CommonPanelHeader"})}},
      {GameState::CardEvolution, {Keep(kMenu + kBars + kCardScreens), Show({"UICardEvolution"})}},
      {GameState::CardEvolutionTimer, {Keep(kMenu + kBars + kCardScreens), Show({"UICardEvolutionTimer"})}},
      {GameState::CardQuality, {Keep(kMenu + kBars + kCardScreens), Show({"UICardQualityUpFrame"})}},
      {GameState::CardQualityTimer, {Keep(kMenu + kBars + kCardScreens), Show({"UICardQualityUpTimer"})}},
      {GameState::ShopGachaChest,
       {Keep(kMenu + Panels{"CommonPanelFooter_v05"}), Show({"UIShopGachaChest", "CommonPanelHeader"})}},
      {GameState::ShopGachaChestInfo,
       {Keep(kMenu + Panels{"CommonPanelFooter_v05"}), Show({"UIShopGachaChestInfo", "CommonPanelHeader"})}},
      {GameState::ShopChestDetailed,
       {Keep(kMenu + Panels{"CommonPanelFooter_v05"}), Show({"UIShopChestInfo", "CommonPanelHeader", "UIShop_v02"})}},
      {GameState::ShopGemsDetailed, {Show({"UIShopGemsInfo", "CommonPanelHeader", "UIShop_v02"})}},
      {GameState::SpellBook, {Keep(kUnderProfile), Show({"UISpellBook", "CommonPanelHeader"})}},
      {GameState::SpellDetailed, {ShowOnTop("UISpellDetailed")}},
      {GameState::TestListPanel, {Keep(kMenu + kClan + Panels{"CommonPanelHeader"}), Show({"UITestPanel"})}},
      {GameState::PromoDailyBanner,
       {Keep(kMenu + Panels{"CommonPanelHeader"}), Show(kMenu + kBars + Panels{"UIPromoDailyBanner"}), LongFormat()}},
      {GameState::Goblins, {Show({"UIGoblinsMainScreen", "CommonPanelHeader"})}},
      {GameState::GoblinsRewards, {Show({"UIGoblinsRewardScreen", "CommonPanelHeader"})}},
      {GameState::GoblinsRating, {Show({"UIGoblinsStagedRating", "CommonPanelHeader"})}},
      {GameState::FriendsList,
       {Keep(kMenu + kBars + kHubs + kClan + Panels{"UIClanWar", "UIRating"}), Show({"UIFriendsList"})}},
  };
  // Returned by reference, so callers share the one table and RowOf may point into it.
  return table;
}

// Null for a state without a row, which ConfigureScreen takes as nothing to rearrange. The pointer
// stays good because the table is constant and never grows.
const StateRow* RowOf(GameState state) {
  // Searches from the front and stops at the first match. The rows needn't follow the order of the
  // enum.
  auto found = std::ranges::find(StateTable(), state, &StateRow::state);
  // The end iterator must not be dereferenced, so it is turned into null before &* makes a plain
  // pointer of the iterator.
  return found == StateTable().end() ? nullptr : &*found;
}
