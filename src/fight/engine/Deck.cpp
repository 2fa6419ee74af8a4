#include "fight/engine/Deck.h"

bool Deck::Add(UserPvpCard card) {
  std::int32_t position = card.getPosition();
  if (position < 1 || position > 4) return false;
  Put(position, &store->Keep(std::move(card)));
  return true;
}

void Deck::Put(std::int32_t position, UserPvpCard* card) {
  int slot = 0;
  while (slot < filled && keys[slot] != position) ++slot;
  if (slot == filled) keys[filled++] = position;
  walk[slot] = card;
  places[position - 1] = card;
}
