#pragma once

#include "fight/engine/GameManager.h"

/// A move for the side that is on turn, as a decent player would make it: kill what can be killed, help who needs it,
/// else hurt the most dangerous card. None when no card can move.
std::optional<StatePvpMove> ChooseMove(GameManager& side);
