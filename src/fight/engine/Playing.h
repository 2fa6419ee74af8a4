#pragma once

#include <optional>
#include <string>

#include "fight/engine/Fight.h"

/// What the side on turn does when nobody chooses for it: it uses its spell while it can pay for it and the spell has
/// targets, else the first card able to move, on the first targets it has; a card without targets passes. None when
/// nothing can move.
std::optional<StatePvpMove> FirstMove(const GameManager& side);

/// The entries of a move in short, as code:source>target=count, like "25:1A>1A 1:1A>1B=4"; `first` is the player
/// called A.
std::string Short(const FightLog& log, std::int64_t first);
