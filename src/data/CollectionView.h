#pragma once

/// How the collection shows its cards. Read from the device's settings at the start.
struct CollectionView {
  static inline bool CardsDetailedView = false;
  static inline bool TournamentView = false;
};
