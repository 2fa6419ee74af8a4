#pragma once

#include <functional>
#include <vector>

#include "competitions/championship/CardGrids.h"
#include "competitions/championship/rewards/ChampionshipMainRewardData.h"
#include "reward/widgets/ChestCard.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/UIRewardChest.h"

class UIChampionshipCardLevelReward;

/// A card that may rise a level.
class UIChampionshipChestReward_Card : public ChestCard {
public:
  FIELDS(UIChampionshipChestReward_Card, OnCardLevelUp)

  void OnCard() override;
  void OnCardLevelUp();

private:
  UIChampionshipCardLevelReward& ChestPanel() const;
  Host HostOf() const override;
};

/// The part of the main reward in which the player picks a card that rises a level.
class UIChampionshipCardLevelReward : public Component {
public:
  Ref<UIRewardChest> chest;
  Ref<UIRewardSplashNewPrize> splash;
  Ref<UICardSelector> card_selector;
  Ref<TweenAlpha> title_tween_alpha;
  Ref<Object> cards_holder, cards_from_transform;
  FIELDS(UIChampionshipCardLevelReward, chest, splash, card_selector, title_tween_alpha, cards_holder,
         cards_from_transform, OnClick)

  bool animation_in_process = false, card_is_selected = false;
  std::function<void()> OnComplete;

  void Set(const ChampionshipMainRewardData& data, std::function<void()> OnComplete);
  void SetCards(RewardCards list);
  void Show();
  void OpenChest();
  void HideAnotherCards(int not_hide_id);
  /// Opens the big card, whose button raises it.
  void LevelUpCard(const RewardCard& data);
  void LevelUpCardNow(const RewardCard& data);
  void OnClick();
  void Close() { SetActive(false); }

private:
  Routine Opening();

  RewardCards candidates;
  std::vector<Ref<UIChampionshipChestReward_Card>> cards_list;
};
