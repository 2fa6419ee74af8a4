#pragma once

struct ClanUser;

/// After the player was taken in, promoted or removed, by himself or by others: every clan screen follows, and who was
/// taken in or removed is told.
void FollowMembership(const ClanUser& before);
