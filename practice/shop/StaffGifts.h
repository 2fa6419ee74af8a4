#pragma once

#include "practice/reward/Grant.h"

namespace practice {

/// A gift of the staff waits until the player next opens the shop. In a situation: "staffGifts": [{"gold": 50}].
void LeaveStaffGift(Player& player, const Reward& gift);

}  // namespace practice
