/*
 * Fills two simple card views with the values that CardDataCollection computes from a card's id,
 * experience and level. Set stores the card first, and the click methods later hand it, or the
 * whole token, to the owner's handler if there is one. A token with card id 0 is shown as an empty
 * place.
 */
#include "cards/collection/views/PlainCards.h"

#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"

void UISmallCard::Set(DataPool::Card data) {
  card_data = std::move(data);
  CardData card = CardDataCollection::GetCard(card_data->id, card_data->exp, card_data->level, 0, 0);
  name->SetText(card.name);
  stat_damage->SetText(std::to_string(card.baseAttack));
  stat_health->SetText(std::to_string(card.baseHealth));
  // Without cast power the label is left blank instead of showing 0.
  stat_skill->SetText(card.castPower >= 1 ? std::to_string(card.castPower) : "");
  level->SetText(std::to_string(card.level));
  level_progress->SetValue(card.level_progress);
  art->SetArt(ArtCollection::GetBigSprite(card.id));
  SetCardBackground(card.castPower > 0, false);
  // Undoes an earlier MarkAsChosen, so a view used again can be picked again.
  button_pick->SetActive(true);
  label_no_pick->SetActive(false);
}

// At most one border is on: a gold card that can cast gets card_border_2_gold, and a plain one
// that can't gets none of the three.
void UISmallCard::SetCardBackground(bool can_cast, bool is_gold) {
  card_border_2->SetActive(can_cast && !is_gold);
  card_border_1_gold->SetActive(is_gold && !can_cast);
  card_border_2_gold->SetActive(is_gold && can_cast);
  card_title_gold->SetActive(is_gold);
}

void UISmallCard::MarkAsChosen() {
  button_pick->SetActive(false);
  label_no_pick->SetActive(true);
}

void UISmallCard::OnCardClick() {
  if (on_click) on_click(card_data);
}

void UISmallCard::OnCardPick() {
  if (on_pick) on_pick(card_data);
}

void UITokenCard::Set(DataPool::Card data) {
  card_data = std::move(data);
  // Must come before the check below, because Empty() reads the state that SetEmpty has just given
  // card_root.
  SetEmpty(card_data->id == 0);
  if (Empty()) return;
  CardData card = CardDataCollection::GetCard(card_data->id, card_data->exp, card_data->level, 0, 0);
  damage_value->SetText(std::to_string(card.baseAttack));
  health_value->SetText(std::to_string(card.baseHealth));
  skill_value->SetText(card.castPower >= 1 ? std::to_string(card.castPower) : "");
  skill_sprite->SetActive(card.castPower >= 1);
}

void UITokenCard::SetEmpty(bool isEmpty) {
  card_root->SetActive(!isEmpty);
  card_shadow->SetActive(!isEmpty);
  token_empty->SetActive(isEmpty);
  shadow_empty->SetActive(isEmpty);
}

void UITokenCard::OnCardClick() {
  if (on_click) on_click(*this);
}
