/*
 * Shows a card in an entry of a list and hands the card's id to the stored action when its button
 * is pressed.
 */
#include "cards/upgrades/views/UICardWithButton.h"

#include <cmath>

#include "shell/AudioManager.h"

void UICardWithButton::OnFrame() {
  // Only the card is switched off, not this object, so the check goes on each frame and can bring
  // the card back.
  if (optimize) card->SetActive(std::abs(object().WorldPosition().y) <= 1);
}

void UICardWithButton::Set(const DataPool::Card& data, std::function<void(int cardId)> use_action) {
  if (DataPool::Card owned = DataPool::MyCards.GetCard(data->id)) {
    // `data` is const only as a handle: this writes into the very card that the caller passed.
    data->level = owned->level;
    data->is_gold = owned->is_gold;
  }
  useAction = std::move(use_action);
  card->Set(data, false, false);
  card->base_info_level_showing = false;
  card->on_click = SmallCard::OnClickActions::none;
  SetActive(true);
}

void UICardWithButton::OnUse() {
  if (!useAction) return;
  PlayClick();
  useAction(card->card_data->id);
}
