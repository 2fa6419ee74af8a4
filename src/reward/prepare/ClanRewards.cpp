// What championships, clan wars and the clan's chest give.

#include "clan/home/ClanHomeWidgets.h"
#include "clan/requests/ClanRequest.h"
#include "net/Queue.h"
#include "reward/parse/CardRequestHandlers.h"
#include "reward/prepare/Recipe.h"

namespace {

// The free upgrade counts as one prize, and a booster as its cards plus one for all its resources
// together. A free upgrade and one booster with 3 cards and some gold give 1 + 3 + 1 = 5.
int CountChestsAndUpgrade(const RewardData& data) {
  int count = data.HasFreeUpgrade();
  for (const RewardBooster& booster : data.boosters) count += Recipe::CountBoosterRewards(booster);
  return count;
}

void HideClanWarResult(UIReward_v03& screen, bool isWin) {
  screen.Add<RA_ClanWarFight_UndertapeHide>();
  screen.Add<RA_SplashClanWarHide>(isWin);
}

}  // namespace

void Preparator_ChampionshipFight::Set(UIReward_v03& screen, RewardData& data) {
  constexpr int kInAShortRow = 3;
  constexpr float kUntilItFlies = 5;
  // An epic win is tested first and replaces the championship splash, so `is_win` is not looked at
  // then.
  if (data.is_epic_win) screen.Add<RA_SplashEpicWin>();
  else screen.Add<RA_SplashChampionship>(data.is_win);
  screen.Add<RA_Wait>(0.3f);
  for (const RewardResources& row : data.GetResources().Split(kInAShortRow))
    screen.Add<RA_ResourcesUnderSplash>(row, kUntilItFlies);
}

void Preparator_ChampionshipMain::Set(UIReward_v03& screen, RewardData& data) {
  // Moves the shards of newly made cards out of the lists in `data` and into the cards. The
  // resources are read after this, when those lists no longer hold the shards.
  const RewardCards newCards = Recipe::GetNewCards(data, true);
  const RewardResources resources = data.GetResources();
  Recipe::AddMusicAndSplash(screen);
  // The counter has to agree with the steps queued below, so a new kind of prize needs a term here
  // too. A booster with 2 cards, a free upgrade, some gold and a card back give 2 + 1 + 1 + 1 = 5.
  Recipe::AddChestUnderSplash(screen, CountChestsAndUpgrade(data) + resources.HasResources() +
                                          !data.choose_gems.empty() + data.cardBack.has_value() +
                                          data.gems_combined.size());
  Recipe::AddBoostersAnimations(screen, data);
  if (data.HasFreeUpgrade()) {
    // The dereference relies on `HasFreeUpgrade` being true only when `cardsUpChoose` is set. The
    // glow and the chest are put back afterwards for the prizes that follow.
    screen.Add<RA_CardFreeUp>(*data.cardsUpChoose);
    screen.Add<RA_ResetBlueGlow>();
    screen.Add<RA_ShowChest>();
  }
  if (!data.choose_gems.empty()) screen.Add<RA_ChooseGem>(data.choose_gems, RewardPicks::ChampionshipGem);
  if (resources.HasResources()) screen.Add<RA_ResourceFromChest>(resources);
  if (data.cardBack) screen.Add<RA_CardBack>(data.cardBack->backId);
  for (const GemData& gem : data.gems_combined) screen.Add<RA_GemFromShards>(gem);
  Recipe::AddCardsFromParticlesAnimation(screen, newCards);
}

void Preparator_ClanWarFight::Set(UIReward_v03& screen, RewardData& data) {
  screen.Add<RA_SetAudioBackground>(AudioList::BackgroundReward);
  screen.Add<RA_FightShadow>(data.is_win);
  screen.Add<RA_SplashClanWarFight>(data.is_win, data.is_draw);
  screen.Add<RA_ClanWarFight_Undertape>();
  screen.Add<RA_ResourcePrestige>(data.prestige);
  if (data.is_win) {
    screen.Add<RA_SetAudioClip>(AudioList::RewardResources);
    Recipe::AddResourceReward_UnderSplash(screen, data.GetResources());
  }
  // Gems made from shards need a win, while the choice of a gem further down is offered after a
  // lost fight as well.
  if (data.is_win && !data.gems_combined.empty()) {
    HideClanWarResult(screen, true);
    screen.Add<RA_SetChestCounter>(static_cast<int>(data.gems_combined.size()));
    screen.Add<RA_JumpingChest>(screen.chest, 0.5f, false);
    for (const GemData& gem : data.gems_combined) screen.Add<RA_GemFromShards>(gem);
  }
  // Without a choice the result stays on screen; hiding it makes room for one more chest.
  if (data.choose_gems.empty()) return;
  HideClanWarResult(screen, data.is_win);
  screen.Add<RA_BlueGlow>();
  screen.Add<RA_SetChestCounter>(1);
  screen.Add<RA_JumpingChest>(screen.chest, 0.5f, true);
  Recipe::AddTapWait(screen);
  screen.Add<RA_ChooseGem>(data.choose_gems, RewardPicks::ClanWarGem);
}

void Preparator_ClanChest::Set(UIReward_v03& screen, RewardData& data) {
  const RewardCards newCards = Recipe::GetNewCards(data, true);
  screen.Add<RA_JumpingChest>(screen.chest, 0.f, false);
  // Cards made from shards are part of this number, although `AddBoostersAnimations` skips them
  // and they come out last.
  screen.Add<RA_SetChestCounter>(CountChestsAndUpgrade(data));
  Recipe::AddTapWait(screen);
  Recipe::AddBoostersAnimations(screen, data);
  if (data.HasFreeUpgrade()) screen.Add<RA_CardFreeUp>(*data.cardsUpChoose);
  Recipe::AddCardsFromParticlesAnimation(screen, newCards);
}

void Preparator_ClanChest::SendNextReward() {
  // The lambda captures nothing: `WaitingArtId` is read when it runs, not when it is queued.
  Queue("CLAN_CHEST_NEXT_REWARD_REQUEST",
        [] { RequestOf<ClanRequest>()->SendTakeChestReward(0, UIClanChest::WaitingArtId()); });
}
