#pragma once

#include <cstdint>
#include <string>

/// How the last fight ended, for all who show it. The result screen writes it.
struct FightOutcome {
  static inline bool is_draw = false;
  static inline std::int64_t winnerId = 0;

  /// "Draw" or "Defeat", in the player's language.
  static std::string NoVictoryText();
};
