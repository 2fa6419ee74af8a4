#pragma once

#include <functional>
#include <optional>

#include "cards/collection/views/SmallCard.h"
#include "cards/upgrades/views/InventoryViews.h"

/// A cell of the collection's grid: a small card, what can be done with it, or the shards of one not found yet.
class CollectionCard : public Component {
public:
  Ref<Object> marks, unknownQuestion, highlight, clock, shards;
  Ref<UICardParticle> cardParticle;
  Ref<Button> button_pick;
  Ref<Label> used_mark, cardParticlesCount;
  FIELDS(CollectionCard, marks, unknownQuestion, highlight, clock, shards, cardParticle, button_pick, used_mark,
         cardParticlesCount, ChooseCard)

  Ref<SmallCard> my_card;
  SmallCard::OnClickActions on_click = SmallCard::OnClickActions::none;
  bool show_experience = false, with_disabled_bubble = false, not_add_move_agent = false;

  static CollectionCard& Make(Object& parent);

  /// Only what is on the screen is drawn.
  void OnLateFrame() override;

  void Set(const DataPool::Card& data, bool show_btn, bool used, bool with_exp, bool isEnabled,
           const std::optional<NotFoundCard>& notFound);
  void SetUnassembledCard(const std::optional<NotFoundCard>& data);
  void ChooseCard();
};

/// One of the four slots of the squad.
class SquadCard : public Component {
public:
  Ref<Button> button_pick;  // the empty slot
  FIELDS(SquadCard, button_pick, OnClick)

  Ref<SmallCard> my_card;
  int my_pos = 0;
  SmallCard::OnClickActions on_click = SmallCard::OnClickActions::none;
  std::function<void(int position)> on_pick;

  static DataPool::Card EmptyEntry(int position);

  void Set(const DataPool::Card& data = EmptyEntry(0));
  /// Shows its card as the collection has it now.
  void Actualize(int pos);
  /// 0 while it is empty.
  int CardId() const { return my_card ? my_card->card_data->id : 0; }
  void SetOnPick(std::function<void(int position)> pick);
  void Wobble(bool isOn);
  void RestDepth();
  void OnClick();
};
