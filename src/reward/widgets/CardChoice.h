#pragma once

#include <functional>

#include "cards/collection/views/SmallCard.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Tween.h"
#include "reward/screen/RewardData.h"

class ISplash;
using OnCardPicked = std::function<void(CardPtr card)>;

/// A small card that comes on its back and turns over.
class TurningCard : public Component {
public:
  Ref<Sprite> card_back;
  Ref<SmallCard> my_card;
  Ref<Label> exp_label;
  Ref<TweenScale> card_scale_tween;  // forward narrows it to an edge
  Ref<TweenAlpha> card_alpha_tween;  // forward hides all of it
  float show_duration = 1;
  FIELDS(TurningCard, card_back, my_card, exp_label, card_scale_tween, card_alpha_tween, show_duration)

  bool animation_in_process = false;
  OnCardPicked OnCardChoose;

  void ShowFace(bool isFaceUp);

protected:
  void Fill(DataPool::Card record);
  /// On its back, and hidden.
  void LieDown();
  Task<> Turn(std::function<void()> atTheEdge);
  void Fade(bool fast);
};

/// One card to choose, with what it would gain and its button.
class UIChooseCard_Card : public TurningCard {
public:
  Ref<Object> body;
  Ref<Button> btn_choose;
  Ref<TweenAlpha> exp_label_alpha;
  FIELDS(UIChooseCard_Card, body, btn_choose, exp_label_alpha, OnCard)

  CardPtr my_data;

  /// Its present place is where it will fly to.
  void Set(CardPtr data, OnCardPicked onChoose, float scale);
  void SetStartState();
  void ShowCard();
  /// Face and button at once.
  void ShowInPlace();
  void OnCard();
  void HideCard(bool fast);

private:
  Routine ShowProcess();
  void Offer();
  Vec2 target_position;
};

/// More than three cards to choose from: a grid that scrolls, under a splash.
class UIRewardCardSelector : public Component {
public:
  Ref<ScrollView> scroll;
  Ref<Object> list_root;
  Ref<Widget> splash_holder;
  int height = 250, width = 200;
  FIELDS(UIRewardCardSelector, scroll, list_root, splash_holder, height, width)

  void Set(const RewardCards& drop_cards, const OnCardPicked& OnCardChoose);
  static void InitCard(CardPtr reward_card, UIChooseCard_Card& card, OnCardPicked OnCardChoose);
  void SetSplashTitle(std::string title, std::string subTitle);
  void Show();
  const std::vector<Ref<UIChooseCard_Card>>& Cells() const { return card_instances; }

private:
  Ref<ISplash> splash;
  std::string customSplashTitle, customSplashSubTitle;
  std::vector<Ref<UIChooseCard_Card>> card_instances;
};

/// Offers a set of cards and hands the picked one to its caller. Up to three fly out of the chest into a row.
class UIChooseCard : public Component {
public:
  Ref<Object> row;
  Ref<UIRewardCardSelector> card_selector;
  FIELDS(UIChooseCard, row, card_selector)

  void Set(const RewardCards& list, const OnCardPicked& OnCardChoose);
  /// Empty titles are its own.
  void Show(std::string title = "", std::string subTitle = "");
  void Hide();
  /// Until the server has answered this pick the others are grey; none: all can be chosen again.
  void WaitFor(const CardPtr& pick);
  /// The cell of this very card; none in the grid.
  Ref<Object> GetCardObject(const CardPtr& card) const;

private:
  static constexpr std::size_t kMostInARow = 3;
  void SetCards(const RewardCards& list, const OnCardPicked& OnCardChoose);
  Routine ShowGridSoon();
  std::vector<Ref<UIChooseCard_Card>> cards_list;
  std::size_t cards_count = 0;
};

/// One card of a set, with a button that swaps it for the next.
class UIRewardReplacements_Card : public TurningCard {
public:
  Ref<TweenScale> exp_label_scale;
  Ref<Object> button_replace;
  FIELDS(UIRewardReplacements_Card, exp_label_scale, button_replace, OnReplace)

  void Set(RewardChoose data, OnCardPicked onChoose);
  void SetStartState();
  void ShowCard();
  bool CanReplace() const { return choose_index + 1 < choose_data.cards.size(); }
  void OnReplace();
  void ReplaceCard();
  void OnCard();
  void HideCard(bool fast) { Fade(fast); }
  const CardPtr& GetCurrent() const { return choose_data.cards.at(choose_index); }

private:
  void FillWith(int exp);
  Routine ShowProcess();
  Routine ReplaceProcess();
  RewardChoose choose_data;
  std::size_t choose_index = 0;
};

/// A row of cards, each of which may be swapped.
class UIRewardReplacements : public Component {
public:
  /// No set may be empty.
  void Set(const std::vector<RewardChoose>& cards, const OnCardPicked& OnCardChoose);
  void Show();
  void Hide() { SetActive(false); }
  /// Hands each card that shows to the callback.
  void CompleteChoose();
  Object& GetCardObject(int index) const { return tokens.at(index)->object(); }
  const CardPtr& GetCardData(int index) const { return tokens.at(index)->GetCurrent(); }

private:
  std::vector<Ref<UIRewardReplacements_Card>> tokens;
  std::size_t count = 0;
};
