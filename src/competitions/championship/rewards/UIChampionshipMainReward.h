#pragma once

#include <functional>

#include "competitions/championship/rewards/UIChampionshipCardLevelReward.h"
#include "engine/scene/Countdown.h"
#include "reward/widgets/CardBackChest.h"
#include "reward/widgets/RewardTokens.h"

/// The part of the main reward in which its amounts stand in a row, and then fly to the header.
class UIChampionshipResourceReward : public Component {
public:
  struct RewardResources {
    int gold = 0, silver = 0, exp = 0, energy = 0, snowflakes = 0;
  };

  Ref<UIResourcesReward> gold_reward, silver_reward, exp_reward, energy_reward, heroism_reward, brave_reward;
  Ref<TweenAlpha> res_background;
  float tokenScale = 1;
  FIELDS(UIChampionshipResourceReward, gold_reward, silver_reward, exp_reward, energy_reward, heroism_reward,
         brave_reward, res_background, tokenScale)

  void Set(const ChampionshipMainRewardData& data, std::function<void()> OnComplete);
  /// The flight.
  void Show();
  void Clear();
  /// `premium` is in hours.
  void ShowResources(int gold, int silver, int exp, int energy, int premium);
  void MoveResourcesToHeader(int gold, int silver, int exp, int energy, int premium, bool close_after);

  // `pos` is the token's x.
  void ShowHeroismReward(int count, int pos) { ShowToken(*heroism_reward, count, pos, "heroism"); }
  void ShowExpReward(int count, int pos);
  void ShowEnergyReward(int count, int pos) { ShowToken(*energy_reward, count, pos, "energy"); }
  void ShowSilverReward(int count, int pos) { ShowToken(*silver_reward, count, pos, "silver"); }
  void ShowGoldReward(int count, int pos) { ShowToken(*gold_reward, count, pos, "gold"); }
  void ShowBraveReward(int count, int pos) { ShowToken(*brave_reward, count, pos, "brave"); }

private:
  void ShowToken(UIResourcesReward& token, int count, int pos, const char* kind);
  Routine CompleteWhenLanded();

  RewardResources existsResources;
  int premiumHours = 0;
  std::function<void()> OnComplete;
};

/// The part of the main reward in which a new card back comes out of a chest.
class UIChampionshipCardBackReward : public CardBackChest {
public:
  void Set(const ChampionshipMainRewardData& data, std::function<void()> OnComplete);

private:
  Routine Show_Process() override;
  void Finish(bool wasEmpty) override;
  Routine CompleteSoon();

  std::function<void()> OnComplete;
};

/// Plays the championship's main reward in stages: a card's level, the claim, a card back, the amounts. Only the
/// staff's button of the reward table opens it; players get theirs on the common reward screen.
class UIChampionshipMainReward : public Component, public UIRootNode {
public:
  using PanelData = ChampionshipMainRewardData;
  enum class AnimationStage { start, resource_show, resources, card, claim, claimed, cardBack, done };

  Ref<UIChampionshipResourceReward> resource_reward;
  Ref<UIChampionshipCardLevelReward> card_level_reward;
  Ref<UIChampionshipCardBackReward> card_back_reward;
  FIELDS(UIChampionshipMainReward, resource_reward, card_level_reward, card_back_reward)

  AnimationStage stage_current = AnimationStage::done;
  int choosen_card = 0;
  PanelData panel_data;

  void Set(PanelData data);
  void NextStage();
  void SendClaim();
  void OnFrame() override;

private:
  void ShowClaimed();
  static void Leave();

  Countdown claim_timer;
};
