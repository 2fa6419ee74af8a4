#pragma once

/// What the running tournament lets count of a card. The tournament's answers write it; card views read it.
struct TournamentCaps {
  static inline int level = 10, evolution = 0, quality = 0;
};
