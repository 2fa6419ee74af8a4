#pragma once

#include <functional>

#include "data/RewardCommon.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/RewardTokens.h"
#include "reward/widgets/UIFloatingCard.h"
#include "reward/widgets/UIRewardChest.h"
#include "reward/widgets/UIRewardTopTape.h"

/// A chest with a new card back: it jumps in, opens at a touch, and at the next tap the back flies to the header.
class UIClanWarChestReward : public Component {
public:
  Ref<UIRewardChest> chest;
  Ref<UIRewardSplashNewPrize> splash;
  Ref<UIFloatingCard> card_floating;
  Ref<UIRewardTopTape> top_tape;
  FIELDS(UIClanWarChestReward, chest, splash, card_floating, top_tape, OnClick)

  bool animation_in_process = false, new_cardBack_showning = false, blockScreen = false;

  /// Nothing for a reward without a card back.
  void SetAndShow(const RewardCommon& data);
  void Set(const RewardCommon& data);
  void Show();
  void OpenChest();
  void OnClick();
  void Close() { SetActive(false); }

  void OnDisabled() override;

private:
  Routine Show_Process();
  Routine NewCardBackShow();
  Routine NewCardBackClick();

  RewardCommon current_data;
  int newCardBackId = 0;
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
  bool IsFlying() const;
  static Routine CountInHeader(Component& host, Ref<UIClanWarResourceReward> widget, int depth,
                               std::function<void()> OnComplete);
};
