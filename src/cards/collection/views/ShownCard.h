#pragma once

#include "data/DataPool.h"

/// A card as a view shows it: in the collection's tournament view, no stronger than the tournament lets it be.
struct ShownCard {
  DataPool::CardDataShort card;
  bool isLevelCapped = false;  // its experience doesn't count then

  ShownCard(const DataPool::CardDataShort& own, bool tournamentLimit);
};

/// This card has no attack of its own: it takes that of the card it copies.
inline constexpr int kCardWithoutAttack = 35;
