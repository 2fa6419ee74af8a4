/*
 * Keeps one constant row per reward source: how its JSON is read, how its steps are lined up, its
 * traits and its way back. `UIReward_v03` looks the row up through `Of`, first to `parse` into a
 * fresh record, later to `prepare` the filled one. Rows are found by the number of their source,
 * so the table must keep the order of the enum, and the build stops when it doesn't.
 */
#include "reward/screen/RewardSource.h"

#include <iterator>

#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "events/towers/UITowerReward.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "net/Queue.h"
#include "reward/prepare/Preparator_Safe.h"
#include "reward/prepare/Preparators.h"
#include "shell/StateMachine.h"

namespace {

using Source = RewardSource;
using enum RewardSourceRules::Trait;

void ToTournament() { Queue("BACK_TO_TOURNAMENT", &FightTournamentRequest::Send); }
void ToClanWar() { ClanWarRequest::Open("clanwar_main"); }
// Goes back by closing a panel, where the two above ask for a screen by request.
void ToTower() { PanelOf<UITowerReward>()->OnClose(); }

// `parse` runs before `prepare`, although it stands after it. A row that leaves out the last
// columns gets no traits and a null way back, so one with a way back but no traits must spell out
// the 0. Traits are bits: `Sale` has 1 | 4 = 5, so `Has(kOwnSafe)` tests 5 & 2 and is false.
constexpr RewardSourceRules kSources[] = {
    {Source::None, Preparator_Common::Set, Preparator_Common::ParseJSON},
    {Source::Shop, Preparator_ShopChest::Set, Preparator_Common::ParseJSON, kNotForSafe},
    {Source::Present, Preparator_Common::Set, Preparator_Common::ParseJSON},
    {Source::Exploration, Preparator_Exploration::Set, Preparator_Common::ParseJSON},
    {Source::Raid, Preparator_Raid::Set, Preparator_Raid::ParseJSON, kRepeatable},
    {Source::Arena, Preparator_Arena::Set, Preparator_Common::ParseJSON},
    {Source::Tournament, Preparator_Tournament::Set, Preparator_Common::ParseJSON, 0, ToTournament},
    {Source::Sale, Preparator_Common::Set, Preparator_Common::ParseJSON, kRepeatable | kNotForSafe},
    {Source::AutoFight, Preparator_Common::Set, Preparator_Common::ParseJSON},
    {Source::ClanTower, Preparator_CardsAndResources::Set, Preparator_CardsAndResources::ParseJSON},
    {Source::StarterPack, Preparator_StarterPack::Set, Preparator_StarterPack::ParseJSON},
    {Source::Halloween, Preparator_Event::Set, Preparator_Event::ParseJSON},
    {Source::NewLevel, Preparator_NewLevel::Set, Preparator_Common::ParseJSON},
    {Source::QuestDaily, Preparator_Quest::Set, Preparator_Common::ParseJSON, kRepeatable},
    {Source::QuestChapter, Preparator_Quest::Set, Preparator_Common::ParseJSON, kRepeatable},
    {Source::QuestMission, Preparator_Quest::Set, Preparator_Common::ParseJSON, kRepeatable},
    {Source::QuestClan, Preparator_Quest::Set, Preparator_Common::ParseJSON},
    {Source::QuestChest, Preparator_CardsAndResources::Set, Preparator_CardsAndResources::ParseJSON},
    {Source::TournamentChest, Preparator_TournamentChest::Set, Preparator_TournamentChest::ParseJSON, 0, ToTournament},
    {Source::ClanWarFight, Preparator_ClanWarFight::Set, Preparator_ClanWarFight::ParseJSON, kOwnSafe, ToClanWar},
    {Source::ClanWarResult, Preparator_Common::Set, Preparator_ClanWarResult::ParseJSON},
    {Source::ChampionshipMain, Preparator_ChampionshipMain::Set, Preparator_ChampionshipMain::ParseJSON},
    {Source::ChampionshipFight, Preparator_ChampionshipFight::Set, Preparator_ChampionshipFight::ParseJSON, kOwnSafe,
     ChampionshipRequest::Open},
    {Source::ShopResources, Preparator_Resources::Set, Preparator_Common::ParseJSON, kRepeatable},
    {Source::Gacha, Preparator_ChestPack::Set, Preparator_ChestPack::ParseJSON, kRepeatable},
    {Source::LeagueRewards, Preparator_LeagueRewards::Set, Preparator_LeagueRewards::ParseJSON},
    {Source::ClanChest, Preparator_ClanChest::Set, Preparator_Common::ParseJSON},
    {Source::Duel, Preparator_Duel::Set, Preparator_Common::ParseJSON},
    {Source::DuelReplay, Preparator_DuelReplay::Set, Preparator_Common::ParseJSON},
    {Source::FreeChest, Preparator_ShopChest::Set, Preparator_Common::ParseJSON},
    {Source::Towers, Preparator_Common::Set, Preparator_Common::ParseJSON, 0, ToTower},
    {Source::NewYearTree, Preparator_NewYearTree::Set, Preparator_NewYearTree::ParseJSON},
    {Source::NewYear, Preparator_Event::Set, Preparator_Event::ParseJSON},
    {Source::BigBundle, Preparator_BigBundle::Set, Preparator_BigBundle::ParseJSON, kRepeatable | kNotForSafe},
    {Source::Valentine, Preparator_Event::Set, Preparator_Event::ParseJSON},
    {Source::GoblinsShop, Preparator_Event::Set, Preparator_Event::ParseJSON},
    {Source::GoblinsFight, Preparator_GoblinsFight::Set, Preparator_GoblinsFight::ParseJSON},
    {Source::Safe, Preparator_Safe::Set, Preparator_Safe::ParseJSON, kRepeatable | kOwnSafe},
    {Source::SafeBuy, Preparator_Safe_Buy::Set, Preparator_Common::ParseJSON},
};

constexpr bool IsInOrder() {
  // With `Exploration` (3) and `Raid` (4) swapped, row 3 would hold source 4 and the check would
  // fail.
  for (size_t row = 0; row < std::size(kSources); ++row)
    if (kSources[row].source != static_cast<Source>(row)) return false;
  // The loop only walks the rows there are, so a table cut short would pass it; naming the last
  // source catches that. A source added at the end of the enum needs a row above and its name
  // here.
  return std::end(kSources)[-1].source == Source::SafeBuy;
}
static_assert(IsInOrder());

}  // namespace

const RewardSourceRules& RewardSourceRules::Of(RewardSource source) {
  // As an unsigned number a negative value is huge, so one comparison covers both ends: -1 and 39
  // both lead to row 0, that of `None`.
  size_t row = static_cast<size_t>(source);
  return kSources[row < std::size(kSources) ? row : 0];
}
