#pragma once

#include <cstdint>
#include <string>

#include "engine/widgets/Controls.h"

// What the rows of all rankings share.
namespace RankingRow {

/// A medal for the first three, else the text.
void ShowPlace(int place, const std::string& text, Label& number, Sprite& medal);
/// For the player's own row, what the header shows.
std::string AvatarOf(std::int64_t userId, int avatarId);
std::string NameOf(std::int64_t userId, const std::string& name);
/// Tints the row's own sprite.
void Highlight(Object& row, bool isOwn);

}  // namespace RankingRow
