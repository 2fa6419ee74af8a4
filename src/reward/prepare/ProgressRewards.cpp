// What bosses, raids, quests and new levels give.

#include "data/Bosses.h"
#include "pve/quests/UIQuests.h"
#include "reward/prepare/Recipe.h"
#include "shell/Log.h"
#include "text/Emphasis.h"

namespace {

/// Why the boss still stands, and what helps.
std::string AfterDefeat(const RewardData& data) {
  // The rounds and the hint each add a line when they apply; the closing text follows in either
  // case.
  std::string text;
  if (data.ranOutOfRounds) text += Loc::Get("Шесть раундов прошли, а перевеса нет") + "\n";
  if (!data.pve_hint.empty()) text += Emphasis::Gain(data.pve_hint) + "\n";
  return text + Loc::Get("pve_defeat_undertape");
}

// Without the quests' data this is 0, so the daily bonus isn't shown.
int DailyTasksDone() { return UIQuests::panel_data ? UIQuests::panel_data->progress_current : 0; }

}  // namespace

void Preparator_Exploration::Set(UIReward_v03& screen, RewardData& data) {
  Log::Write("Preparator_Exploration");

  constexpr int kAllStars = 3;
  // OnCloseReward raises the number of beaten bosses to at least 1, so the tape is left out only
  // until a first reward has been closed.
  const bool givesAnything = Recipe::CountRewards(data, true) > 0, hasUndertape = Bosses::beaten >= 1;
  screen.footer_controller->Set(Footer::Normal);
  screen.Add<RA_FightShadow>(data.is_win);
  if (hasUndertape) {
    std::vector<std::string> advice;
    // Advice needs both an empty reward and fewer than three stars; otherwise the tape gets an
    // empty list.
    if (!givesAnything && data.pve_stars < kAllStars) advice.push_back(AfterDefeat(data));
    screen.Add<RA_Undertape>(advice);
  }
  screen.Add<RA_SplashExplore>(data.is_win);
  // With something to give, the splash and the tape make way for the chest. With nothing, they
  // stay for the long wait below.
  if (givesAnything) screen.Add<RA_SplashExploreHide>(data.is_win, 0.5f);
  if (givesAnything && hasUndertape) screen.Add<RA_UndertapeHide>(1.f);
  if (!data.boosters.empty()) Recipe::AddBooster(screen, data.boosters.front());
  if (!givesAnything) screen.Add<RA_Wait>(kLongLook);
  Recipe::AddCardBack(screen, data);
}

void Preparator_Raid::Set(UIReward_v03& screen, RewardData& data) {
  const std::string title = Loc::Get("НАБЕГ ЗАВЕРШЕН");
  // A single raid opens its first chest under the splash, as a boss does. Other values put the
  // whole reward into one scrollable list.
  const bool isSingle = data.custom_int_1 == 1;
  screen.footer_controller->Set(isSingle ? Footer::Normal : Footer::GachaOK);
  if (isSingle) {
    screen.Add<RA_FightShadow>(true);
    screen.Add<RA_SplashExplore>(true, title);
    screen.Add<RA_SplashExploreHide>(true, 0.5f);
    if (!data.boosters.empty()) Recipe::AddBooster(screen, data.boosters.front());
  } else {
    screen.Add<RA_SetFooter>(Footer::GachaOK, false);
    screen.Add<RA_CorrectPvESplashPosition>(Vec2{0, 188});
    screen.Add<RA_ScrollableResourceList>(data, 0, screen.pve_win_splash, title, true);
  }
}

/// Flies to the header by itself; more than that waits for the tap.
bool IsPocketMoney(const RewardResources& sum) {
  constexpr int kGold = 5, kSilver = 300;
  // Anything besides gold, silver and experience makes the two counts differ. So 5 gold and 300
  // silver pass with however much experience, while 6 gold don't.
  bool isMoneyAlone = sum.Count() == RewardResources::CountIntResources({sum.gold, sum.silver, sum.exp});
  return isMoneyAlone && sum.gold <= kGold && sum.silver <= kSilver;
}

void Preparator_Quest::Set(UIReward_v03& screen, RewardData& data) {
  constexpr int kTasksForTheBonus = 6, kInAShortRow = 3;
  constexpr float kLook = 2;
  // Missions and clan tasks leave the music as it is.
  if (screen.initiator_type == RewardSource::QuestDaily || screen.initiator_type == RewardSource::QuestChapter)
    screen.Add<RA_SetAudioBackground>(AudioList::BackgroundReward);
  screen.Add<RA_SetAudioClip>(AudioList::TaskComplete);
  screen.Add<RA_SetBackgroundGradient>(true, false);
  screen.Add<RA_SplashQuest>(0.f);
  const RewardResources sum = data.GetResources();
  // The time is chosen by the whole sum and not by the row, so the rows of a large reward don't go
  // by themselves just because one of them is small.
  for (const RewardResources& row : sum.Split(kInAShortRow))
    screen.Add<RA_ResourcesUnderSplash>(row, IsPocketMoney(sum) ? kLook : -1);
  if (screen.initiator_type == RewardSource::QuestChapter) {
    screen.Add<RA_SetBackgroundGradient>(false, false);
    Recipe::ShowTrophy(screen, data);
    screen.Add<RA_SetBackgroundGradient>(false, false);
    Recipe::ShowSpell(screen, data.spells);
  }
  // Read while the steps are lined up, not when they play. The test is for exactly six, so a
  // higher count doesn't show the bonus again.
  if (screen.initiator_type == RewardSource::QuestDaily && DailyTasksDone() == kTasksForTheBonus) {
    screen.Add<RA_SetBackgroundGradient>(false, false);
    screen.Add<RA_SetAudioClip>(AudioList::TaskComplete);
    screen.Add<RA_SplashQuestMulti>();
    screen.Add<RA_QuestPremiumMulti>();
    Recipe::AddTapWait(screen);
  }
}

void Preparator_NewLevel::Set(UIReward_v03& screen, RewardData& data) {
  Log::Write("Preparator_NewLevel");

  // Empties the stage first, as this may follow another reward whose things are still there.
  screen.Add<RA_Clear>();
  screen.Add<RA_SetBackgroundGradient>(true, false);
  screen.Add<RA_SplashNewLevel>(data.player_level_old, data.player_level_new, data.player_trainExp);
  screen.Add<RA_SetAudioClip>(AudioList::RewardResources);
  screen.Add<RA_ResourcesUnderSplash>(data.GetResources());
}

void Preparator_CardsAndResources::Set(UIReward_v03& screen, RewardData& data) {
  // Comes before the counting and the chests, because it is told to transfer shards and may change
  // the data that both read. The cards it returns are shown after the chests' content.
  const RewardCards newCards = Recipe::GetNewCards(data, true);
  screen.Add<RA_SetAudioBackground>(AudioList::BackgroundReward);
  screen.Add<RA_JumpingChest>(screen.chest, 0.f, true);
  screen.Add<RA_SetChestCounter>(Recipe::CountRewards(data, true));
  Recipe::AddTapWait(screen);
  if (data.GetResources().HasResources()) screen.Add<RA_ResourceFromChest>(data.GetResources());
  Recipe::AddBoostersAnimations(screen, data);
  Recipe::AddCardsFromParticlesAnimation(screen, newCards);
  Recipe::AddGemCombineAnimation(screen, data.gems_combined);
  // Trophies and spells are lined up for the quest chest alone; other sources end with the gems.
  if (screen.initiator_type != RewardSource::QuestChest) return;
  Recipe::ShowTrophy(screen, data);
  Recipe::ShowSpell(screen, data.spells);
}
