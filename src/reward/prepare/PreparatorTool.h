#pragma once

#include <string>
#include <vector>

#include "reward/screen/RewardData.h"
#include "reward/steps/ChoiceSteps.h"
#include "reward/widgets/RewardBackdrop.h"

class UIReward_v03;

/// The recipes from which all rewards are lined up, so that a chest opens in the same way everywhere. They only add
/// steps to the screen's queue; nothing plays while they run.
struct PreparatorTool {
  using FooterType = RewardFooterController::FooterType;

  // The shards that complete a card are shown with that card, and not among the resources.
  static void SplitCardList(const RewardCards& list, RewardCards& exp_list, RewardCards& new_list);
  static void TransferParticles(std::vector<CardParticleData>& particlesList, RewardCard& card);
  static void TransferParticlesToNewCard(const RewardCards& newCards, RewardBooster& booster);
  static void TransferParticlesToNewCard(const RewardCards& newCards, std::vector<RewardBooster>& boosters);
  static void TransferParticlesToNewCard(const RewardCards& newCards, RewardData& data);
  /// The cards that are made of shards.
  static RewardCards GetNewCards(const RewardCards& cards);
  static RewardCards GetNewCards(std::vector<RewardBooster>& boosters, bool transferParticles);
  static RewardCards GetNewCards(RewardData& data, bool transferParticles);
  static std::vector<CardParticleData> ReturnCardsParticles(const RewardCards& newCards);
  /// For the summary, which lists those shards after all.
  static void CombineResourcesAndNewCardsParticles(const RewardData& data, RewardResources& resources);

  // What a chest's counter says.
  static int CountBoosterRewards(const RewardBooster& booster);
  static int CountBoosterReward_ExcludeParticleCards(const RewardBooster& booster);
  static int CountRewards(const RewardData& data, bool countCardsFromParticles);
  static RewardSpells GetAllSpellsFromBoosters(const RewardData& data);
  /// Moves shards, then items, out of a bundle that is longer than a row.
  static std::vector<RewardResources> SplitResources(RewardResources resources);

  static void AddTapWait(UIReward_v03& screen);
  /// The music of rewards, and the splash of this one's source.
  static void AddMusicAndSplash(UIReward_v03& screen);
  /// The skip button for several chests, else the plain footer.
  static void OfferSkip(UIReward_v03& screen, bool maySkip);
  /// A plain chest with this number jumps in under the source's splash, which goes at the tap.
  static void AddChestUnderSplash(UIReward_v03& screen, int counter);
  /// A glowing chest jumps in with this number and waits for a tap; a splash that is still up goes then.
  static void AddChestOpening(UIReward_v03& screen, int counter);
  /// A chest with all that it holds. False, and no chest, when it holds nothing.
  static bool AddBooster(UIReward_v03& screen, RewardBooster& booster);
  static bool AddBooster_ResourceAfterCards(UIReward_v03& screen, RewardBooster& booster);
  static bool AddBoosterInternal(UIReward_v03& screen, RewardBooster& booster, bool resources_after);
  /// Resources and known cards out of a chest that is already there.
  static void AddBoosterContent(UIReward_v03& screen, const RewardBooster& booster);
  static void AddBoostersAnimations(UIReward_v03& screen, const RewardData& data);
  static void AddCardRewardAnimation(UIReward_v03& screen, const CardPtr& card);
  static void AddCardsFromParticlesAnimation(UIReward_v03& screen, const RewardCards& newCards);
  static void AddGemCombineAnimation(UIReward_v03& screen, const std::vector<GemData>& newGems);
  /// As one more thing in the last chest, or in a chest of its own.
  static void AddCardBack(UIReward_v03& screen, const RewardData& data);

  static void AddResourceReward_UnderSplash(UIReward_v03& screen, const RewardResources& resources,
                                            const std::string& tag = "");
  /// The same after a second and with their sound; nothing when there are none.
  static void AddResourcesAfterSplash(UIReward_v03& screen, const RewardResources& resources);
  static void AddResourcesReward(UIReward_v03& screen, const RewardResources& resources, const std::string& tag = "");

  static void ShowTrophy(UIReward_v03& screen, const RewardData& data);
  static void ShowSpell(UIReward_v03& screen, const RewardSpells& spells);
  static void ShowSpellFromChest(UIReward_v03& screen, const RewardSpells& spells, Chest chest, FooterType footer);

  static void AddChooseParticle(UIReward_v03& screen, const std::vector<CardParticleData>& data);
  static void AddChooseGem(UIReward_v03& screen, const std::vector<GemData>& gemsData, GemPick OnChooseAction);
  static void AddChooseCardChooseUpgrade(UIReward_v03& screen, const CardsUpChoose& choice);
};
