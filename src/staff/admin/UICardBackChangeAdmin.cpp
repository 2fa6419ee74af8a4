/*
 * Moves the highlight with each selection, but keeps the choice only when OnChange confirms it.
 */
#include "staff/admin/UICardBackChangeAdmin.h"

#include "shell/AudioManager.h"

void UICardBackChangeAdmin::Set() {
  Select(cardBackId);
  SetActive(true);
}

void UICardBackChangeAdmin::Select(int num) {
  // A number outside the list falls back to the first button.
  selected = num >= 0 && num < std::ssize(cardButtons) ? num : 0;
  radiance->position = cardButtons.at(selected)->position;
}

void UICardBackChangeAdmin::OnChange() {
  PlayClick();
  cardBackId = selected;
  SetActive(false);
}
