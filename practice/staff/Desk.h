#pragma once

#include "practice/Area.h"

namespace practice {

/// The player whose "userId" the request names, brought up to the present. Throws `BadRequest` without one.
Player& PlayerConcerned(Call& call);
/// Keeps the request's "reason" with who gave to whom, and answers with the player's profile.
void NoteGrant(Call& call, const Player& player);

/// Gives a rank with the rights that usually go with it.
void Appoint(Player& player, Rank rank);

/// What a profile tells of sanctions, and to the staff of accounts.
void AddStaffFacts(const Call& call, const Player& player, JSONObject& profile);

}  // namespace practice
