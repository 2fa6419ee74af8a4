/*
 * Makes a copy of a card and, when both the caller and the collection ask for the tournament view,
 * lowers its values to the tournament's limits.
 */
#include "cards/collection/views/ShownCard.h"

#include <algorithm>

#include "data/CollectionView.h"
#include "data/TournamentCaps.h"

ShownCard::ShownCard(const DataPool::CardDataShort& own, bool tournamentLimit) : card(own) {
  if (!tournamentLimit || !CollectionView::TournamentView) return;
  // A card exactly at the limit counts as capped too, so its experience is cleared.
  isLevelCapped = card.level >= TournamentCaps::level;
  if (isLevelCapped) card.level = TournamentCaps::level, card.exp = 0;
  card.evolution = std::min(card.evolution, TournamentCaps::evolution);
  card.quality = std::min(card.quality, TournamentCaps::quality);
}
