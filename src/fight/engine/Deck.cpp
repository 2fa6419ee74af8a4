/*
 * Copies the cards of a fight and fills the places of a side. Copied cards first point to the
 * originals, so a second pass redirects their links to the copies. A deck copied slot by slot
 * keeps its walk order.
 */
#include "fight/engine/Deck.h"

std::shared_ptr<CardStore> CardStore::Copy() const {
  auto copy = std::make_shared<CardStore>(*this);
  auto link = [&](UserPvpCard& card) {
    card.setCardKiller(copy->Counterpart(*this, card.getCardKiller()));
    card.setReferenceCard(copy->Counterpart(*this, card.getReferenceCard()));
  };
  for (UserPvpCard& card : copy->cards) link(card);
  for (UserPvpSpell& spell : copy->spells) link(spell);
  return copy;
}

UserPvpCard* CardStore::Counterpart(const CardStore& other, const UserPvpCard* card) {
  // A card is found by its address and answered by its index, so both stores must hold their cards
  // in the same order.
  for (std::size_t i = 0; card && i < other.cards.size(); ++i)
    if (&other.cards[i] == card) return &cards[i];
  for (std::size_t i = 0; card && i < other.spells.size(); ++i)
    if (&other.spells[i] == card) return &spells[i];
  return const_cast<UserPvpCard*>(card);
}

Deck::Deck(const Deck& other, std::shared_ptr<CardStore> copied) : Deck(std::move(copied)) {
  for (int slot = 0; slot < other.filled; ++slot)
    Put(other.keys[slot], store->Counterpart(*other.store, other.walk[slot]));
}

bool Deck::Add(UserPvpCard card) {
  std::int32_t position = card.getPosition();
  if (position < 1 || position > 4) return false;
  if ((*this)[position]) return true;  // the first card for a place keeps it
  Put(position, &store->Keep(std::move(card)));
  return true;
}

void Deck::Put(std::int32_t position, UserPvpCard* card) {
  int slot = 0;
  while (slot < filled && keys[slot] != position) ++slot;
  // A position seen before keeps its slot, so a new card on it doesn't change the walk order.
  if (slot == filled) keys[filled++] = position;
  walk[slot] = card;
  places[position - 1] = card;
}
