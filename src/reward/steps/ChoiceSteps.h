#pragma once

#include <optional>

#include "reward/screen/RewardData.h"
#include "reward/steps/StageStep.h"

using OnCardPicked = std::function<void(CardPtr card)>;
// These send a pick and tell when the server has taken it. A refused one can be made again.
using CardPick = std::function<void(CardPtr card, std::function<void(bool isTaken)> onAnswer)>;
using GemPick = std::function<void(int slot, std::function<void()> onTaken)>;  // slots count from 1

/// One card out of a set that the reward holds; the reward screen sends the pick.
class RA_ChooseCard : public StageStep {
public:
  RA_ChooseCard(UIReward_v03& screen, RewardCards cards_to_choose)
      : StageStep(screen), cards_to_choose(std::move(cards_to_choose)) {}
  void Skip() override;
  bool WaitsForATap() const override { return isPicked; }
  void OnCardChoosen(CardPtr card);

private:
  void Begin() override;
  void LevelUp(RewardCard& data);

  RewardCards cards_to_choose;
  bool isPicked = false, is_fast_exp = false;
};

/// One pick after another; the next set may come only with the server's answer to the last pick.
class RA_ChooseCardsFromRequest : public StageStep {
public:
  enum class State { None, WaitNextSet, WaitForChoose, WaitReward };
  /// None while that set isn't there.
  using CardSets = std::function<std::optional<RewardCards>(int index)>;

  RA_ChooseCardsFromRequest(UIReward_v03& screen, CardPick OnChooseCard, std::function<int()> GetRewardCount,
                            CardSets GetCardSet)
      : StageStep(screen),
        OnChooseCard(std::move(OnChooseCard)),
        GetRewardCount(std::move(GetRewardCount)),
        GetCardSet(std::move(GetCardSet)) {}
  void Skip() override;
  bool WaitsForATap() const override { return state == State::WaitReward; }
  void OnCardSelected(CardPtr card);

private:
  void Begin() override;
  void Update();
  void OnNewCardSet(const RewardCards& list);
  void OnAnswer(const CardPtr& card, bool isTaken);
  void Finish();

  CardPick OnChooseCard;
  std::function<int()> GetRewardCount;
  CardSets GetCardSet;
  State state = State::None;
  int currentIndex = 0;  // sets opened so far
  int update = 0;        // the number of its call among those of every frame
  std::optional<double> askedAt;
};

/// One pick; the step lasts until the server has answered it.
class RA_ChooseCardFromSelector : public StageStep {
public:
  RA_ChooseCardFromSelector(UIReward_v03& screen, OnCardPicked OnChooseCard, RewardCards card_set,
                            std::function<bool(int)> isRequestComplete)
      : StageStep(screen),
        OnChooseCard(std::move(OnChooseCard)),
        card_set(std::move(card_set)),
        isRequestComplete(std::move(isRequestComplete)) {}
  void Skip() override;
  bool IsComplete() const override { return is_complete && (waitsNoMore || isRequestComplete(0)); }
  void OnCard(CardPtr card);

private:
  void Begin() override;
  OnCardPicked OnChooseCard;
  RewardCards card_set;
  std::function<bool(int)> isRequestComplete;
  bool canSkip = false, waitsNoMore = false;
  double askedAt = 0;
};

/// The player picks a card, then its free upgrade on the big card. The answer may offer another such choice.
class RA_CardFreeUp : public StageStep {
public:
  RA_CardFreeUp(UIReward_v03& screen, CardsUpChoose cardsUpChoose)
      : StageStep(screen), cardsUpChoose(std::move(cardsUpChoose)) {}
  void Skip() override;
  void OnSelectCard(CardPtr card);
  void OnSelectUpgrade(int cardId, int upgradeType);
  void ShowCardUpgrade(int upgradeType, CardPtr upgradedCard, const std::optional<CardsUpChoose>& next);

private:
  void Begin() override;
  CardsUpChoose cardsUpChoose;
  bool canSkip = false;
  std::optional<double> askedAt;
};

/// Each card may be swapped for the next of its set; a tap beside them takes those that show.
class RA_Replacements : public StageStep {
public:
  RA_Replacements(UIReward_v03& screen, std::vector<RewardChoose> cards);
  void Skip() override;

private:
  void Begin() override;
  std::vector<RewardChoose> cards;
};

/// The shards of one card out of several.
class RA_ChooseParticle : public StageStep {
public:
  RA_ChooseParticle(UIReward_v03& screen, std::vector<CardParticleData> list)
      : StageStep(screen), list(std::move(list)) {}
  void OnParticleChoose(const CardParticleData& data);

private:
  void Begin() override;
  std::vector<CardParticleData> list;
};

/// One of up to three gems; one that comes as shards is then put together. They are offered until a pick is taken.
class RA_ChooseGem : public StageStep {
public:
  RA_ChooseGem(UIReward_v03& screen, std::vector<GemData> list, GemPick OnChooseAction)
      : StageStep(screen), list(std::move(list)), OnChooseAction(std::move(OnChooseAction)) {}
  void Skip() override;
  bool IsComplete() const override { return assembly ? assembly->IsComplete() : is_complete; }
  void OnChooseGem(int slotId);

private:
  void Begin() override;
  void Take(int slotId);
  std::vector<GemData> list;
  GemPick OnChooseAction;
  bool isSelected = false;
  std::optional<double> askedAt;
  std::shared_ptr<RewardAnimationState> assembly;
};
