#pragma once

#include "base/Json.h"
#include "fight/engine/Spell.h"

/// Reads what the server says about the cards of a fight. Each card is first made from its definition.
class UserPvpCardExtensions {
public:
  /// The full record of a card or spell; nothing changes for an absent one.
  static void SetCardByJSON(UserPvpCard& card, const JSONObject& o, std::int64_t user_id);
  /// What a card can do where its definition doesn't say it: it has taken over another's skill, has lost its own, or
  /// was raised as a skeleton. None for any other card.
  static JSONObject SkillOf(const UserPvpCard& card);
  /// The short record that a single move carries.
  static void SetCardForMoveDataByJSON(UserPvpCard& card, const JSONObject& o, std::int64_t user_id);
  /// The cards that a spell can bring onto the board.
  static void SetResurrectCard(UserPvpSpell& spell, const JSONArray& userPvpCards, std::int64_t user_id);
};
