#pragma once

#include "practice/Area.h"

namespace practice {

/// Speed is in percent; the others add energy, a boss's experience and the arena's silver.
enum class Talent { Speed = 1, Endurance, Wisdom, Luck };

int TalentBonus(const Player& player, Talent talent);

}  // namespace practice
