/*
 * Builds the reward show by appending animation steps to the queue of a `UIReward_v03`. Small
 * helpers for the tap, the splash and the chest are combined into longer runs for boosters, cards,
 * gems, trophies, spells and choices. The queue is the state they share, so the order of calls is
 * the order of the show, and a chest has to be queued before what comes out of it. Some work is
 * done at once and not as a step: setting the normal footer, reading `splash_is_shown` and moving
 * shards into new cards.
 */
#include "reward/prepare/PreparatorTool.h"

#include "reward/prepare/Recipe.h"
#include "shell/Log.h"

namespace {

constexpr int kRow = RewardResources::kInARow;

// Ends with the wait for a tap, so whatever the caller adds next comes after the chest has been
// tapped.
void AddJumpAndCounter(UIReward_v03& screen, float delay, bool useGlow, int counter) {
  screen.Add<RA_JumpingChest>(screen.chest, delay, useGlow);
  screen.Add<RA_SetChestCounter>(counter);
  Recipe::AddTapWait(screen);
}

// The splash and the info are both hidden after the tap, which leaves the screen clear for the
// next spell in a loop.
void AddSpellInfo(UIReward_v03& screen, const DataPool::SpellDataShort& spell) {
  screen.Add<RA_SetAudioClip>(AudioList::RewardTrophy);
  screen.Add<RA_SpellSplash>();
  screen.Add<RA_SpellInfo>(spell);
  Recipe::AddTapWait(screen);
  screen.Add<RA_SpellSplash_Hide>();
  screen.Add<RA_SpellInfo_Hide>();
}

}  // namespace

// An ordinary wait, so long that in practice it ends only when something cuts it short. Counted in
// seconds it would last over eleven days.
void PreparatorTool::AddTapWait(UIReward_v03& screen) { screen.Add<RA_Wait>(999999.f); }

void PreparatorTool::AddMusicAndSplash(UIReward_v03& screen) {
  screen.Add<RA_SetAudioBackground>(AudioList::BackgroundReward);
  screen.Add<RA_Splash>(false);
}

// The two branches differ in time: the skip button is a step in the queue, while the footer
// changes immediately.
void PreparatorTool::OfferSkip(UIReward_v03& screen, bool maySkip) {
  if (maySkip) screen.Add<RA_SkipBustersButton>();
  else screen.footer_controller->Set(Footer::Normal);
}

// Chests.

void PreparatorTool::AddChestUnderSplash(UIReward_v03& screen, int counter) {
  // Expects a splash to be up already, for example from `AddMusicAndSplash`, and takes it away
  // after the tap.
  screen.Add<RA_Wait>(0.5f);
  screen.Add<RA_SetChestCounter>(counter);
  screen.Add<RA_BlueGlow>();
  screen.Add<RA_JumpingChest>(screen.chest, 0.f, false);
  AddTapWait(screen);
  screen.Add<RA_SplashHide>(false);
}

void PreparatorTool::AddChestOpening(UIReward_v03& screen, int counter) {
  AddJumpAndCounter(screen, 0.2f, true, counter);
  // Looks at the splash as it is while the queue is being built, not as it will be when this step
  // is reached.
  if (screen.splash_is_shown) screen.Add<RA_SplashHide>(true);
}

bool PreparatorTool::AddBooster(UIReward_v03& screen, RewardBooster& booster) {
  return AddBoosterInternal(screen, booster, false);
}

bool PreparatorTool::AddBooster_ResourceAfterCards(UIReward_v03& screen, RewardBooster& booster) {
  return AddBoosterInternal(screen, booster, true);
}

bool PreparatorTool::AddBoosterInternal(UIReward_v03& screen, RewardBooster& booster, bool resources_after) {
  RewardCards expCards, newCards;
  SplitCardList(booster.cards, expCards, newCards);
  // Must come before the resources are read, or shards that belong to a new card would still be in
  // the booster's list.
  TransferParticlesToNewCard(newCards, booster);
  const RewardResources resources = booster.GetResources();
  // Resources count by rows, rounded up, to match the steps added below. If a row held 4, then 5
  // resources would take (5 + 3) / 4 = 2 rows, and with 3 cards and 1 gem the counter would be 3 +
  // 2 + 1 = 6.
  int counter = booster.cards.size() + (resources.Count() + kRow - 1) / kRow + booster.gems_combined.size();
  Log::Write("counter = {0} / {1} (exp = {2}, new = {3})", counter, booster.cards.size(), expCards.size(),
             newCards.size());
  // An empty booster gets no chest, and the caller learns of it from the result.
  if (counter == 0) return false;

  screen.Add<RA_ChestCollection>(true, "booster_chest");
  screen.Add<RA_FooterSaver>(true, false);
  AddChestOpening(screen, counter);
  // Runs once, before or after the known cards, as `resources_after` says.
  auto addResources = [&] {
    if (!resources.HasResources()) return;
    for (const RewardResources& row : resources.Split(kRow)) screen.Add<RA_ResourceFromChest>(row);
  };
  if (!resources_after) addResources();
  for (const CardPtr& card : expCards) {
    AddCardRewardAnimation(screen, card);
    screen.allCardsInAnimations.push_back(card);
  }
  if (resources_after) addResources();
  AddCardsFromParticlesAnimation(screen, newCards);
  AddGemCombineAnimation(screen, booster.gems_combined);
  return true;
}

// Adds no chest and puts all the resources into one step. Cards made from shards are skipped, so
// the caller has to show them with `AddCardsFromParticlesAnimation`.
void PreparatorTool::AddBoosterContent(UIReward_v03& screen, const RewardBooster& booster) {
  if (RewardResources resources = booster.GetResources(); resources.HasResources())
    screen.Add<RA_ResourceFromChest>(resources);
  for (const CardPtr& card : booster.cards)
    if (!card->from_particles) AddCardRewardAnimation(screen, card);
}

void PreparatorTool::AddBoostersAnimations(UIReward_v03& screen, const RewardData& data) {
  for (const RewardBooster& booster : data.boosters) AddBoosterContent(screen, booster);
}

// What comes out of them.

void PreparatorTool::AddCardRewardAnimation(UIReward_v03& screen, const CardPtr& card) {
  if (!card) return;
  // A card going from level 3 to 4 gets the level-up; one that stays at 3 just shows its
  // experience.
  if (card->level < card->newLevel) screen.Add<RA_CardLevelUp>(card);
  else screen.Add<RA_CardExp>(card);
}

void PreparatorTool::AddCardsFromParticlesAnimation(UIReward_v03& screen, const RewardCards& newCards) {
  for (const CardPtr& card : newCards) {
    // The first card is found by its address, which works because the loop takes references; a
    // copy would not match. It comes out of the chest already there, while later ones need the
    // chest shown again.
    if (&card == &newCards.front()) {
      screen.Add<RA_FooterSaver>(true, false);
    } else {
      screen.Add<RA_ShowChest>();
      screen.Add<RA_ResetBlueGlow>();
    }
    screen.Add<RA_CardFromParticles>(card);
  }
}

void PreparatorTool::AddGemCombineAnimation(UIReward_v03& screen, const std::vector<GemData>& newGems) {
  for (const GemData& gem : newGems) {
    bool isFirst = &gem == &newGems.front();
    if (!isFirst) {
      screen.Add<RA_ShowChest>();
      screen.Add<RA_ResetBlueGlow>();
    }
    screen.Add<RA_FooterSaver>(isFirst, false);
    screen.Add<RA_GemFromShards>(gem);
  }
}

void PreparatorTool::AddCardBack(UIReward_v03& screen, const RewardData& data) {
  if (!data.cardBack) return;
  // With no chest in the queue one is added with a counter of 0, which the next line raises to 1.
  // An existing counter of 3 becomes 4. Call this after the other chests are queued, or the card
  // back is counted on the wrong one.
  if (!screen.animationQueue->FindLastOfType<RA_JumpingChest>()) AddChestOpening(screen, 0);
  if (auto counter = screen.animationQueue->FindLastOfType<RA_SetChestCounter>()) counter->AddCounter(1);
  screen.Add<RA_CardBack>(data.cardBack->backId);
}

void PreparatorTool::AddResourceReward_UnderSplash(UIReward_v03& screen, const RewardResources& resources,
                                                   const std::string& tag) {
  for (const RewardResources& row : resources.Split(kRow)) screen.Add<RA_ResourcesUnderSplash>(row).Tag = tag;
}

void PreparatorTool::AddResourcesAfterSplash(UIReward_v03& screen, const RewardResources& resources) {
  if (!resources.HasResources()) return;
  screen.Add<RA_Wait>(1.f);
  screen.Add<RA_SetAudioClip>(AudioList::RewardResources);
  AddResourceReward_UnderSplash(screen, resources);
}

void PreparatorTool::AddResourcesReward(UIReward_v03& screen, const RewardResources& resources,
                                        const std::string& tag) {
  // `SplitResources` gives at least one piece, so an empty reward still adds a step here. Check
  // for resources before calling if that is not wanted.
  for (const RewardResources& row : SplitResources(resources)) screen.Add<RA_ResourceFromChest>(row).Tag = tag;
}

// Trophies and spells.

void PreparatorTool::ShowTrophy(UIReward_v03& screen, const RewardData& data) {
  if (!data.trophy_data) return;
  screen.Add<RA_PrepareToShow>();
  screen.Add<RA_SetAudioClip>(AudioList::RewardTrophy);
  screen.Add<RA_SplashQuestTrophy>();
  screen.Add<RA_QuestTrophyInfo>(data.trophy_data);
  AddTapWait(screen);
  screen.Add<RA_SplashQuest_Hide>();
  screen.Add<RA_QuestTrophyInfo_Hide>();
}

void PreparatorTool::ShowSpell(UIReward_v03& screen, const RewardSpells& spells) {
  if (spells.empty()) return;
  // The screen is prepared once for all the spells; `ShowSpellFromChest` does it for each spell,
  // since a chest comes in between.
  screen.Add<RA_PrepareToShow>();
  for (const auto& spell : spells) AddSpellInfo(screen, spell);
}

void PreparatorTool::ShowSpellFromChest(UIReward_v03& screen, const RewardSpells& spells, Chest chest,
                                        FooterType footer) {
  if (spells.empty()) return;
  screen.Add<RA_SetChestType>(chest);
  screen.Add<RA_ChangeFooter>(footer);
  for (const auto& spell : spells) {
    // A spell from the lottery gets its jackpot splash before its own chest appears.
    if (screen.initiator_type == RewardSource::Gacha) {
      screen.Add<RA_SetAudioClip>(AudioList::RewardTrophy);
      screen.Add<RA_JackpotSplash>(true);
    }
    AddJumpAndCounter(screen, 0, false, 1);
    screen.Add<RA_OpenChest>();
    screen.Add<RA_Wait>(0.4f);
    screen.Add<RA_PrepareToShow>();
    AddSpellInfo(screen, spell);
  }
}

// Choices.

void PreparatorTool::AddChooseParticle(UIReward_v03& screen, const std::vector<CardParticleData>& data) {
  // The counter is 1 however many shards are offered, because the player takes one prize.
  AddChestOpening(screen, 1);
  screen.Add<RA_ChooseParticle>(data);
}

void PreparatorTool::AddChooseGem(UIReward_v03& screen, const std::vector<GemData>& gemsData, GemPick OnChooseAction) {
  AddChestOpening(screen, 1);
  screen.Add<RA_ChooseGem>(gemsData, std::move(OnChooseAction));
}

void PreparatorTool::AddChooseCardChooseUpgrade(UIReward_v03& screen, const CardsUpChoose& choice) {
  if (!choice.HaveCards()) return;
  AddJumpAndCounter(screen, 0, false, 1);
  // Queued whether or not a splash is up, unlike in `AddChestOpening`, which checks first.
  screen.Add<RA_SplashHide>(true);
  screen.Add<RA_CardFreeUp>(choice);
}
