#pragma once

#include <cstdint>
#include <string>

class UIFight;

/// How the last fight ended, for all who show it. The result screen writes it.
struct FightOutcome {
  static inline bool is_draw = false;
  static inline std::int64_t winnerId = 0;

  /// "Draw" or "Defeat", in the player's language.
  static std::string NoVictoryText();
  /// Why the fight went as it did when it ran out of rounds; empty when a side had fallen.
  static std::string WhyAfterLastRound(const UIFight& table, bool victory);
};
