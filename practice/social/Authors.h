#pragma once

#include <string>
#include <string_view>

#include "practice/staff/Sanctions.h"

namespace practice {

bool IsOnline(const Player& player);
/// Who wrote something: "id", "name", "avatarId", "rights", "playerRatingLocale", "online", and in a clan "clanRank".
JSONObject AuthorAnswer(const Player& author);

/// Whether the asking player may write there. If not, the answer gets an "acl" with the reason as "cantMessage".
bool MayWrite(Call& call, Audience audience);
/// A field that a player typed, without blanks around it. Throws `BadRequest` for more than so many characters, or
/// fewer than two.
std::string WrittenText(const Call& call, std::string_view field, int longest);
/// Staff delete what lower and equal ranks wrote, but no moderator what another one did.
bool MayDeleteWordsOf(const Player& staff, const Player& author);

}  // namespace practice
