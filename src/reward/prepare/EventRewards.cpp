// What the seasonal events and the goblins give.

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "reward/prepare/CardChoices.h"
#include "shell/Log.h"

namespace {

// A `pickCard` on the panel wins over the source. Without one the source picks the handler, and an
// unlisted source throws while the queue is being built, because the pick would have nowhere to
// go. Callers check that `choice` is not empty.
void AddEventChoice(UIReward_v03& screen, const RewardCards& choice) {
  using Common = CommonCardRequestHandler;
  Log::Write("cards count = {0}", choice.size());
  if (screen.panel_data->pickCard) return AddCardChoice<Common>(screen, choice, screen.panel_data->pickCard);
  switch (screen.initiator_type) {
    using enum RewardSource;
    case Halloween: return AddCardChoice<HalloweenCardRequestHandler>(screen, choice);
    case NewYear: return AddCardChoice<Common>(screen, choice, RewardPicks::NewYear);
    case NewYearTree: return AddCardChoice<Common>(screen, choice, RewardPicks::NewYearTree);
    case Valentine:
    case GoblinsShop: return AddCardChoice<ValentineCardRequestHandler>(screen, choice);
    default: throw std::logic_error("a reward offers cards, and no `pickCard` says where the pick is sent");
  }
}

}  // namespace

void Preparator_Event::Set(UIReward_v03& screen, RewardData& data) {
  const RewardSource source = screen.initiator_type;
  const RewardCards choice = FirstChoice(data);
  // Taken before the shards move to the new cards, which would shorten `particles`. Two entries of
  // shards and a choice give 2 + 1 + 0 = 3; a reward with none of these still gets 1. Boosters are
  // left out because they set a counter of their own.
  const int count = std::max<int>(1, data.particles.size() + !choice.empty() + data.cardBacks.size());
  bool isChestDisplayed = false;
  auto DisplayChestIfNotShown = [&] {
    // `exchange` tests and sets the flag in one go, so the choice and the card backs share one
    // chest, whichever comes first.
    if (!std::exchange(isChestDisplayed, true)) Recipe::AddChestUnderSplash(screen, count);
  };

  Recipe::AddMusicAndSplash(screen);
  // Called for its effect alone: the shards go into the cards, which the boosters below still
  // point to.
  Recipe::GetNewCards(data, true);
  if (data.GetResources().HasResources()) {
    screen.Add<RA_BlueGlow>();
    screen.Add<RA_SetAudioClip>(AudioList::RewardResources);
    Recipe::AddResourceReward_UnderSplash(screen, data.GetResources());
  }
  if (!choice.empty()) {
    DisplayChestIfNotShown();
    // Goes by the source alone, so the chest is hidden even when `pickCard` has replaced the
    // handler.
    if (source == RewardSource::Valentine || source == RewardSource::GoblinsShop) screen.Add<RA_HideChest>();
    AddEventChoice(screen, choice);
  }
  for (RewardBooster& booster : data.boosters) Recipe::AddBooster_ResourceAfterCards(screen, booster);
  for (const CardBack& back : data.cardBacks) {
    DisplayChestIfNotShown();
    screen.Add<RA_CardBack>(back.backId);
  }
  if (data.cardsUpChoose) Recipe::AddChooseCardChooseUpgrade(screen, *data.cardsUpChoose);
}

void Preparator_NewYearTree::Set(UIReward_v03& screen, RewardData& data) {
  const RewardCards choice = FirstChoice(data);
  Recipe::AddMusicAndSplash(screen);
  // The choice and the resources are one prize each: 2 with a choice, 1 without.
  Recipe::AddChestUnderSplash(screen, choice.empty() ? 1 : 2);
  if (!choice.empty()) {
    screen.Add<RA_ShowHideFooter>(false, true);
    AddEventChoice(screen, choice);
  }
  if (!data.GetResources().HasResources()) return;
  screen.Add<RA_ShowHideFooter>(true, false);
  screen.Add<RA_ResourceFromChest>(data.GetResources());
}

void Preparator_GoblinsFight::Set(UIReward_v03& screen, RewardData& data) {
  // Has to be known before the first booster is erased from `data`. A card back is not part of
  // this count.
  const bool givesAnything = Recipe::CountRewards(data, true) > 0;
  screen.footer_controller->Set(Footer::Normal);
  screen.Add<RA_FightShadow>(data.is_win);
  screen.Add<RA_SplashExplore>(true, data.is_win ? Loc::Get("ПОБЕДА") : Loc::Get("Бой окончен"));
  if (givesAnything) screen.Add<RA_SplashExploreHide>(true, 0.5f);
  if (!data.boosters.empty()) {
    Recipe::AddBooster(screen, data.boosters.front());
    // The first booster gets a chest to itself. Erasing it leaves the others to `SetChestPack`: of
    // 3 boosters, 2 go into the pack.
    data.boosters.erase(data.boosters.begin());
  }
  if (!data.boosters.empty()) {
    screen.Add<RA_Splash>(false);
    // Done as a step, so the chest changes when the queue gets here. Changing it at once would
    // alter the chest the first booster is still to come out of. The step holds `screen` by
    // reference, so the screen must outlive it.
    screen.Add<RA_Delegate>([&screen] { screen.chest->SetChest(Chest(Chest::GACHA, 1)); });
    Preparator_ChestPack::SetChestPack(screen, data);
  }
  if (!givesAnything) screen.Add<RA_Wait>(kLongLook);
  // Comes after the boosters because it looks for the last chest in the queue and raises its
  // counter.
  Recipe::AddCardBack(screen, data);
}
