#include "reward/screen/RewardSource.h"

#include <iterator>

#include "reward/parse/Parsers.h"

namespace {

namespace Read = RewardParsers;
using Source = RewardSource;
using enum RewardSourceRules::Trait;

constexpr RewardSourceRules kSources[] = {
    {Source::None, nullptr, Read::Common},
    {Source::Shop, nullptr, Read::Common, kNotForSafe},
    {Source::Present, nullptr, Read::Common},
    {Source::Exploration, nullptr, Read::Common},
    {Source::Raid, nullptr, Read::OneChest, kRepeatable},
    {Source::Arena, nullptr, Read::Common},
    {Source::Tournament, nullptr, Read::Common, kToTournament},
    {Source::Sale, nullptr, Read::Common, kRepeatable | kNotForSafe},
    {Source::AutoFight, nullptr, Read::Common},
    {Source::ClanTower, nullptr, Read::CardsAndResources},
    {Source::StarterPack, nullptr, Read::StarterPack},
    {Source::Halloween, nullptr, Read::Event},
    {Source::NewLevel, nullptr, Read::Common},
    {Source::QuestDaily, nullptr, Read::Common, kRepeatable},
    {Source::QuestChapter, nullptr, Read::Common, kRepeatable},
    {Source::QuestMission, nullptr, Read::Common, kRepeatable},
    {Source::QuestClan, nullptr, Read::Common},
    {Source::QuestChest, nullptr, Read::CardsAndResources},
    {Source::TournamentChest, nullptr, Read::TournamentChest, kToTournament},
    {Source::ClanWarFight, nullptr, Read::ClanWarFight, kOwnSafe},
    {Source::ClanWarResult, nullptr, Read::ClanWarResult},
    {Source::ChampionshipMain, nullptr, Read::ChampionshipMain},
    {Source::ChampionshipFight, nullptr, Read::ChampionshipFight, kOwnSafe},
    {Source::ShopResources, nullptr, Read::Common, kRepeatable},
    {Source::Gacha, nullptr, Read::ChestPack, kRepeatable},
    {Source::LeagueRewards, nullptr, Read::LeagueRewards},
    {Source::ClanChest, nullptr, Read::Common},
    {Source::Duel, nullptr, Read::Common},
    {Source::DuelReplay, nullptr, Read::Common},
    {Source::FreeChest, nullptr, Read::Common},
    {Source::Towers, nullptr, Read::Common},
    {Source::NewYearTree, nullptr, Read::NewYearTree},
    {Source::NewYear, nullptr, Read::Event},
    {Source::BigBundle, nullptr, Read::OneChest, kRepeatable | kNotForSafe},
    {Source::Valentine, nullptr, Read::Event},
    {Source::GoblinsShop, nullptr, Read::Event},
    {Source::GoblinsFight, nullptr, Read::GoblinsFight},
    {Source::Safe, nullptr, Read::Safe, kRepeatable | kOwnSafe},
    {Source::SafeBuy, nullptr, Read::Common},
};

constexpr bool IsInOrder() {
  for (size_t row = 0; row < std::size(kSources); ++row)
    if (kSources[row].source != static_cast<Source>(row)) return false;
  return std::end(kSources)[-1].source == Source::SafeBuy;
}
static_assert(IsInOrder());

}  // namespace

const RewardSourceRules& RewardSourceRules::Of(RewardSource source) {
  size_t row = static_cast<size_t>(source);
  return kSources[row < std::size(kSources) ? row : 0];
}
