#pragma once

#include <string>

#include "practice/Area.h"

namespace practice {

/// A message of the general chat or of a clan's. Its id is its place among all of them.
struct ChatLine {
  Id id = 0;
  Id clanId = 0;  // 0: the general chat
  Id authorId = 0, answersId = 0;
  std::string text;
  std::string saying;  // in place of a text: one of the computer's, which every reader gets in their language
  Id duelId = 0;       // in place of a text: a challenge
  std::int64_t writtenAt = 0;
  bool isDeleted = false;
  KEPT(id, clanId, authorId, answersId, text, saying, duelId, writtenAt, isDeleted)
};

/// Whether the player is in the clan of that chat; everybody is in the general one.
bool MayRead(const Player& player, Id clanId);

}  // namespace practice
