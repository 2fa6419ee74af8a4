#pragma once

#include <memory>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/tournament/TournamentData.h"
#include "reward/screen/RewardData.h"
#include "reward/widgets/CardBackChest.h"
#include "reward/widgets/ChestCard.h"
#include "reward/widgets/RewardSplashes.h"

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
class UIFightTournamentChestReward : public CardBackChest {
public:
  Ref<UIRewardSplashNewPrize> splash;
  Ref<TweenAlpha> title_tween_alpha;
  Ref<Object> cards_holder, cards_from_transform, detailed_card_container;
  Ref<UICardBase> detailed_card;
  FIELDS(UIFightTournamentChestReward, splash, title_tween_alpha, cards_holder, cards_from_transform,
         detailed_card_container, detailed_card)

  bool card_is_selected = false;

  void Set();
  /// What the tournament has brought, whichever way its chest is opened.
  static void Report(const TournamentData& data);
  /// The lobby has the next picks.
  void SetData();
  /// The cards were picked without the chest; it comes for the back that is still in it.
  void ShowCardBackAlone();
  void SetCards(const RewardCards& list);
  void OpenChest() override;
  Routine ShowDetailedCard(Vec2 from, CardPtr data);
  void HideAnotherCards(int not_hide_id);
  void OnClick() override;

private:
  Routine Show_Process() override;
  void Finish(bool) override { Close(); }

  TournamentData current_data;
  std::vector<Ref<UITournamentChestReward_Card>> cards_list;
};
