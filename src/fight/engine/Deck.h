#pragma once

#include <array>
#include <deque>
#include <memory>

#include "fight/engine/Spell.h"

/// Owns every card that was ever in a fight, for as long as anyone keeps a part of it: cards refer to their killers and
/// to the cards whose ability they took over, long after those have left the board.
class CardStore {
public:
  UserPvpCard& Keep(UserPvpCard card) { return cards.emplace_back(std::move(card)); }
  UserPvpSpell& Keep(UserPvpSpell spell) { return spells.emplace_back(std::move(spell)); }

  /// The same cards once more, each referring to the copies of the others.
  std::shared_ptr<CardStore> Copy() const;
  /// The copy here of a card or spell of the other store; one that isn't from there stays as it is.
  UserPvpCard* Counterpart(const CardStore& other, const UserPvpCard* card);

private:
  std::deque<UserPvpCard> cards;
  std::deque<UserPvpSpell> spells;
};

/// The cards of one side by position. A walk over it visits the places in the order in which they were filled first,
/// whatever cards stand on them by now: the random choices of both clients depend on it.
class Deck {
public:
  explicit Deck(std::shared_ptr<CardStore> store) : store(std::move(store)) {}
  /// The same places with the cards of a copied store.
  Deck(const Deck& other, std::shared_ptr<CardStore> store);

  /// Stores the card and puts it on its own position; false when that is no place of the board.
  bool Add(UserPvpCard card);
  /// Puts a card of the store on a position.
  void Put(std::int32_t position, UserPvpCard* card);

  /// None outside the positions 1 to 4 and for a place that was never filled.
  UserPvpCard* operator[](std::int32_t position) const {
    return position >= 1 && position <= 4 ? places[position - 1] : nullptr;
  }
  /// The four places in the order of their positions.
  const std::array<UserPvpCard*, 4>& Places() const { return places; }
  bool IsComplete() const { return filled == 4; }

  UserPvpCard* const* begin() const { return walk.data(); }
  UserPvpCard* const* end() const { return walk.data() + filled; }

  const std::shared_ptr<CardStore>& Store() const { return store; }

private:
  std::shared_ptr<CardStore> store;
  std::array<UserPvpCard*, 4> places{};
  std::array<UserPvpCard*, 4> walk{};
  std::array<std::int32_t, 4> keys{};
  int filled = 0;
};
