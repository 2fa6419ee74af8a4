#pragma once

#include "practice/Player.h"

namespace practice {

/// The player wears it at once, and may go back to it later without paying.
void GiveAvatar(Player& player, int avatarId);

}  // namespace practice
