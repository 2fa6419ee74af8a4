#pragma once

#include <optional>

#include "net/Exchange.h"
#include "reward/screen/RewardData.h"
#include "reward/steps/StageStep.h"

using OnCardPicked = std::function<void(CardPtr card)>;
// These send a pick, and tell whether the server has taken it.
using CardPick = std::function<void(CardPtr card, OnAnswer)>;
using GemPick = std::function<void(int slot, OnAnswer)>;  // slots count from 1

/// The player picks something. It is shown when the server has taken it; until then the others are grey. A refused pick
/// can be made again, and where none is taken for long, a tap beside the choice leads on.
class ChoiceStep : public StageStep {
public:
  enum class State { None, WaitNextSet, WaitForChoose, WaitReward };
  void Skip() final;

protected:
  using StageStep::StageStep;
  template <class Panel, class Pick>
  void Send(Ref<Panel> panel, Pick pick, const std::function<void(OnAnswer)>& send, std::function<void()> show);
  void SendCard(const CardPtr& card, const CardPick& send, std::function<void()> show);
  /// A tap on what was picked.
  virtual void GoOn() { is_complete = true; }

  State state = State::WaitForChoose;
  std::optional<double> askedAt;

private:
  bool isAsking = false;
  int answeredIn = 0;  // the sending of the request queue to which the last answer came
};

/// One card out of a set that the reward holds; the reward screen sends the pick.
class RA_ChooseCard : public ChoiceStep {
public:
  RA_ChooseCard(UIReward_v03& screen, RewardCards cards_to_choose)
      : ChoiceStep(screen), cards_to_choose(std::move(cards_to_choose)) {}
  bool WaitsForATap() const override { return state == State::WaitReward; }
  void OnCardChoosen(CardPtr card);

private:
  void Begin() override;
  void GoOn() override;
  void Show(const CardPtr& card);
  void LevelUp(RewardCard& data);

  RewardCards cards_to_choose;
  bool is_fast_exp = false;
};

/// One pick after another; the next set may come only with the server's answer to the last pick.
class RA_ChooseCardsFromRequest : public ChoiceStep {
public:
  /// None while that set isn't there.
  using CardSets = std::function<std::optional<RewardCards>(int index)>;

  RA_ChooseCardsFromRequest(UIReward_v03& screen, CardPick OnChooseCard, std::function<int()> GetRewardCount,
                            CardSets GetCardSet)
      : ChoiceStep(screen),
        OnChooseCard(std::move(OnChooseCard)),
        GetRewardCount(std::move(GetRewardCount)),
        GetCardSet(std::move(GetCardSet)) {}
  bool WaitsForATap() const override { return state == State::WaitReward; }
  void OnCardSelected(CardPtr card);

private:
  void Begin() override;
  void GoOn() override;
  void Update();
  void OnNewCardSet(const RewardCards& list);
  void Finish();

  CardPick OnChooseCard;
  std::function<int()> GetRewardCount;
  CardSets GetCardSet;
  int currentIndex = 0;  // sets opened so far
  int update = 0;        // the number of its call among those of every frame
};

/// One pick, whose answer may begin the next reward in place of this one.
class RA_ChooseCardFromSelector : public ChoiceStep {
public:
  RA_ChooseCardFromSelector(UIReward_v03& screen, CardPick OnChooseCard, RewardCards card_set)
      : ChoiceStep(screen), OnChooseCard(std::move(OnChooseCard)), card_set(std::move(card_set)) {}
  void OnCard(CardPtr card);

private:
  void Begin() override;
  CardPick OnChooseCard;
  RewardCards card_set;
};

/// The player picks a card, then its free upgrade on the big card. The answer may offer another such choice.
class RA_CardFreeUp : public ChoiceStep {
public:
  RA_CardFreeUp(UIReward_v03& screen, CardsUpChoose cardsUpChoose)
      : ChoiceStep(screen), cardsUpChoose(std::move(cardsUpChoose)) {}
  void OnSelectCard(CardPtr card);
  void OnSelectUpgrade(int cardId, int upgradeType);
  void ShowCardUpgrade(int upgradeType, CardPtr upgradedCard, const std::optional<CardsUpChoose>& next);

private:
  void Begin() override;
  CardsUpChoose cardsUpChoose;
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
class RA_ChooseParticle : public ChoiceStep {
public:
  RA_ChooseParticle(UIReward_v03& screen, std::vector<CardParticleData> list)
      : ChoiceStep(screen), list(std::move(list)) {}
  void OnParticleChoose(const CardParticleData& data);

private:
  void Begin() override;
  std::vector<CardParticleData> list;
};

/// One of up to three gems; one that comes as shards is then put together.
class RA_ChooseGem : public ChoiceStep {
public:
  RA_ChooseGem(UIReward_v03& screen, std::vector<GemData> list, GemPick OnChooseAction)
      : ChoiceStep(screen), list(std::move(list)), OnChooseAction(std::move(OnChooseAction)) {}
  bool IsComplete() const override { return assembly ? assembly->IsComplete() : is_complete; }
  bool WaitsForATap() const override { return assembly && assembly->WaitsForATap(); }
  void OnChooseGem(int slotId);

private:
  void Begin() override;
  void GoOn() override;
  void Show(int slotId);
  std::vector<GemData> list;
  GemPick OnChooseAction;
  std::shared_ptr<RewardAnimationState> assembly;
};
