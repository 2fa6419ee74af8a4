// What is bought: chests, packs, draws of the lottery, resources and the safe's content.

#include <algorithm>

#include "reward/prepare/Recipe.h"
#include "shell/Log.h"

namespace {

/// The rarest things of a lottery come out of a chest of their own.
void AddJackpots(UIReward_v03& screen, const RewardData& data) {
  const Chest jackpot(Chest::JACKPOT, 1);
  const RewardSpells spells = Recipe::GetAllSpellsFromBoosters(data);
  // Clears the stage only when a jackpot follows, so that without one the last reward is left as
  // it is.
  if (data.HasFreeUpgrade() || !spells.empty()) screen.Add<RA_Clear>();
  Recipe::ShowSpellFromChest(screen, spells, jackpot, Footer::Gacha);
  // The choice below is dereferenced without a check of its own, so HasFreeUpgrade() must be true
  // only when cardsUpChoose is set.
  if (!data.HasFreeUpgrade()) return;
  screen.Add<RA_SetAudioClip>(AudioList::RewardTrophy);
  screen.Add<RA_JackpotSplash>(true);
  screen.Add<RA_SetChestType>(jackpot);
  screen.Add<RA_ChangeFooter>(Footer::Gacha);
  Recipe::AddChooseCardChooseUpgrade(screen, *data.cardsUpChoose);
}

}  // namespace

void Preparator_ShopChest::Set(UIReward_v03& screen, RewardData& data) {
  Recipe::AddMusicAndSplash(screen);
  // Two chests or more may be skipped, a single one not.
  Recipe::OfferSkip(screen, data.boosters.size() > 1);
  if (!data.boosters.empty()) Log::Write("booster count = {0}", data.boosters.size());
  for (RewardBooster& booster : data.boosters) Recipe::AddBooster_ResourceAfterCards(screen, booster);
}

void Preparator_StarterPack::Set(UIReward_v03& screen, RewardData& data) {
  data.customTitle = Loc::Get("Стартовый набор");
  Recipe::AddMusicAndSplash(screen);
  Recipe::AddResourcesAfterSplash(screen, data.GetResources());
  screen.Add<RA_SplashHide>(true);

  // The groups hold pointers into data.boosters, so that vector must not grow or shrink until they
  // are lined up. Order within a group is kept: shop, plain, lottery, plain becomes both plain
  // ones, then shop, then lottery.
  std::vector<RewardBooster*> plain, shop, gacha;
  for (RewardBooster& booster : data.boosters) {
    Chest::TypeEnum type = booster.CurrentChest.type;
    (type == Chest::GACHA ? gacha : type == Chest::SHOP ? shop : plain).push_back(&booster);
  }
  // Tells the plain group by its address, so the vectors themselves have to be passed and not
  // copies. The plain group sets no chest type; the others take it from their first chest, which
  // the check for an empty group makes sure of.
  auto addGroup = [&](const std::vector<RewardBooster*>& group, Footer::FooterType footer) {
    if (group.empty()) return;
    screen.Add<RA_SetFooter>(footer, true);
    if (&group != &plain) screen.Add<RA_SetChestType>(group.front()->CurrentChest);
    for (RewardBooster* booster : group) Recipe::AddBooster(screen, *booster);
  };
  addGroup(plain, Footer::Normal);
  addGroup(shop, Footer::Normal);
  addGroup(gacha, Footer::Gacha);
  // Looks for spells in all the chests, but only when the pack has a lottery chest.
  if (!gacha.empty()) Recipe::ShowSpell(screen, Recipe::GetAllSpellsFromBoosters(data));
}

void Preparator_BigBundle::Set(UIReward_v03& screen, RewardData& data) {
  screen.footer_controller->Set(Footer::Normal);
  screen.Add<RA_FightShadow>(true);
  // Opens the first chest alone and adds nothing when there is none.
  if (!data.boosters.empty()) Recipe::AddBooster(screen, data.boosters.front());
}

void Preparator_ChestPack::SetChestPack(UIReward_v03& screen, RewardData& data) {
  // Has to run before the counting below, since it may move shards within the data.
  const RewardCards newCards = Recipe::GetNewCards(data, true);
  std::vector<GemData> newGems = data.gems_combined;
  int counter = 0;
  for (const RewardBooster& booster : data.boosters) {
    // Gems combined in a chest count as rewards too: chests with 3 rewards and 1 gem, and with 2
    // rewards, give 3 + 1 + 2 = 6.
    counter += Recipe::CountBoosterRewards(booster) + booster.gems_combined.size();
    std::ranges::copy(booster.gems_combined, std::back_inserter(newGems));
  }
  // Several rewards get the skip button, one gets the plain lottery footer. With none there is no
  // chest, and only the jackpots can follow.
  if (counter > 1) screen.Add<RA_SkipGachaButton>();
  if (counter == 1) screen.Add<RA_SetFooter>(Footer::Gacha, true);
  if (counter > 0) {
    Recipe::AddChestOpening(screen, counter);
    Recipe::AddBoostersAnimations(screen, data);
    Recipe::AddCardsFromParticlesAnimation(screen, newCards);
    Recipe::AddGemCombineAnimation(screen, newGems);
  }
  AddJackpots(screen, data);
}

void Preparator_GachaSkip::Set(UIReward_v03& screen, RewardData& data) {
  Log::Write("Preparator_GachaSkip");

  screen.footer_controller->Set(Footer::GachaOK);
  // Drops all that was still waiting, the jackpots too, which is why they are lined up again after
  // the list.
  screen.animationQueue->Clear();
  screen.Add<RA_Clear>();
  screen.Add<RA_SetFooter>(Footer::GachaOK, false);
  screen.Add<RA_ScrollableResourceList>(data, 0, screen.new_chest_splash, "", false);
  AddJackpots(screen, data);
}

void Preparator_Resources::Set(UIReward_v03& screen, RewardData& data) {
  Recipe::AddMusicAndSplash(screen);
  screen.Add<RA_Wait>(0.5f);
  // An empty bundle ends with the splash and the short wait.
  if (data.GetResources().HasResources()) screen.Add<RA_ResourcesUnderSplash>(data.GetResources());
}

void Preparator_Safe_Buy::Set(UIReward_v03& screen, RewardData& data) {
  // Clears the stage before the splash; the resources follow it with their own delay and sound.
  screen.Add<RA_Clear>();
  screen.Add<RA_SetBackgroundGradient>(true, false);
  screen.Add<RA_Splash>(false);
  screen.Add<RA_SetAudioBackground>(AudioList::BackgroundReward);
  Recipe::AddResourcesAfterSplash(screen, data.GetResources());
}
