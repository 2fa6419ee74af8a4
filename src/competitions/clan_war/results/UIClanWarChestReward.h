#pragma once

#include <functional>

#include "reward/widgets/CardBackChest.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/RewardTokens.h"

/// The chest with the card back that a war has brought; a splash announces it.
class UIClanWarChestReward : public CardBackChest {
public:
  Ref<UIRewardSplashNewPrize> splash;
  FIELDS(UIClanWarChestReward, splash)

  /// Nothing for a reward without a card back.
  void SetAndShow(const RewardCommon& data);
  void Set(const RewardCommon& data) { Fill(data.rewardCardBack); }

private:
  Routine Show_Process() override;
  void Finish(bool) override { Close(); }
};

/// Gold, silver and experience fly from where they stand to the header, which counts them.
class UIClanWarResourceReward : public Component {
public:
  Ref<UIResource> gold_reward, silver_reward, exp_reward;
  FIELDS(UIClanWarResourceReward, gold_reward, silver_reward, exp_reward)

  /// It goes on, and calls back, also when this widget is hidden meanwhile.
  void MoveResourcesToHeader(int gold, int silver, int exp, std::function<void()> OnComplete);
  void Hide();

private:
  static Routine CountInHeader(Component& host, Ref<UIClanWarResourceReward> widget, std::function<void()> OnComplete);
};
