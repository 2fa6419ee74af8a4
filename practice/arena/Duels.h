#pragma once

#include "practice/Player.h"

namespace practice {

/// A challenge in a chat, and the fight that came of it. Clients name it by its id as "fightId", and by that
/// of its message as "msgId".
struct Duel {
  enum Status { Waiting, Running, Over };
  enum Start { ByChance, ActorFirst, ActorSecond };

  Id id = 0;
  Id clanId = 0;  // 0: the general chat
  Id messageId = 0;
  Id actorId = 0, userId = 0;  // who challenged, and who accepted
  int startType = ByChance;
  bool levelRestriction = false;
  int status = Waiting;
  std::int64_t createdAt = 0;
  Id fightId = 0;  // its `Referee`, which keeps the moves
  Id starterId = 0, winner = 0;
  KEPT(id, clanId, messageId, actorId, userId, startType, levelRestriction, status, createdAt, fightId, starterId,
       winner)
};

/// As a chat's message and the duel's details tell it.
JSONObject DuelAnswer(Game& game, const Duel& duel);

/// While somebody reads a chat, its fights go on, and the computer's players take challenges that nobody else has taken
/// and now and then post one.
void LetDuelsGoOn(const Player& reader, Id clanId);

}  // namespace practice
