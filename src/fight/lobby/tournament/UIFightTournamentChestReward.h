#pragma once

#include <memory>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/tournament/TournamentData.h"
#include "reward/screen/RewardData.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/UIFloatingCard.h"
#include "reward/widgets/UIRewardChest.h"
#include "reward/widgets/UIRewardTopTape.h"

class SmallCard;
class UIFightTournamentChestReward;

/// A card that flies out of the chest on its back, turns over, and may be picked.
class UITournamentChestReward_Card : public Component {
public:
  static constexpr float show_duration = 1;

  Ref<Sprite> card_back;
  Ref<Label> exp_label;
  Ref<TweenAlpha> exp_label_alpha, card_alpha_tween;
  Ref<TweenScale> card_scale_tween;
  FIELDS(UITournamentChestReward_Card, card_back, exp_label, exp_label_alpha, card_alpha_tween, card_scale_tween,
         OnCard)

  CardPtr my_data;

  /// It will fly to where it stands now.
  void Set(CardPtr data);
  void SetStartState();
  void ShowCard();
  void HideCard(bool fast);
  void OnCard();

private:
  UIFightTournamentChestReward& Chest() const;
  Routine FlyIn();

  Ref<SmallCard> my_card;
  Vec2 target_position;
};

/// Opens the tournament's chest in the lobby itself: three cards for each pick, and at last a card back if there is
/// one.
class UIFightTournamentChestReward : public Component {
public:
  Ref<UIRewardChest> chest;
  Ref<UIRewardSplashNewPrize> splash;
  Ref<UIFloatingCard> card_floating;
  Ref<UIRewardTopTape> top_tape;
  Ref<TweenAlpha> title_tween_alpha;
  Ref<Object> cards_holder, cards_from_transform, detailed_card_container;
  Ref<UICardBase> detailed_card;
  FIELDS(UIFightTournamentChestReward, chest, splash, card_floating, top_tape, title_tween_alpha, cards_holder,
         cards_from_transform, detailed_card_container, detailed_card, OnClick)

  bool animation_in_process = false, card_is_selected = false;

  void Set();
  /// The lobby has the next picks.
  void SetData() { current_data = TournamentData::current; }
  void SetCards(const RewardCards& list);
  void Show();
  void OpenChest();
  Routine ShowDetailedCard(Vec2 from, CardPtr data);
  void HideAnotherCards(int not_hide_id);
  Routine NewCardBackShow();
  Routine NewCardBackClick();
  void OnClick();
  void Close() { SetActive(false); }

  void OnDisabled() override;

private:
  Routine Opening();
  void BringHeaderBack();

  TournamentData current_data;
  std::vector<Ref<UITournamentChestReward_Card>> cards_list;
  int newCardBackId = 0;
  bool new_cardBack_showning = false, blockScreen = false;
};
