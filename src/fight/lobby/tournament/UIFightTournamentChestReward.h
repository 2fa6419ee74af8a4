#pragma once

#include <memory>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/tournament/TournamentData.h"
#include "reward/screen/RewardData.h"
#include "reward/widgets/ChestCard.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/UIFloatingCard.h"
#include "reward/widgets/UIRewardChest.h"
#include "reward/widgets/UIRewardTopTape.h"

class UIFightTournamentChestReward;

class UITournamentChestReward_Card : public ChestCard {
public:
  FIELDS(UITournamentChestReward_Card)

  void OnCard() override;

private:
  UIFightTournamentChestReward& Chest() const;
  Host HostOf() const override;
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
