#pragma once

#include "practice/Player.h"

namespace practice {

/// The player wears it at once, and may change between it and the one before without paying.
void GiveAvatar(Player& player, int avatarId);

}  // namespace practice
