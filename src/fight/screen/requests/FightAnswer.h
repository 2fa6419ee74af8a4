#pragma once

#include <string>

#include "base/Json.h"
#include "engine/system/Http.h"

/// The path of an operation of the present kind of fight: `Get(FightPath("/join"))`.
std::string FightPath(const std::string& operation = "");

/// Why the server was asked. All answers about a running fight say the same things; what they are good for differs.
enum class FightQuestion {
  OpponentsTurn,  // what has the other side done?
  OwnTurn,        // the state during the own turn, or the answer to something that the player did
  OwnMove,
  LastResult,  // how did it end? Without a fight the player goes back to where it came from
  TimeUp,      // the server moves for the player
};

/// Brings the fight on the screen up to what the server says.
void TakeFightAnswer(const JSONObject& answer, FightQuestion question);

/// The server knows the fight no more: back to the arena or the map, wherever the player came from.
void LeaveLostFight();
/// Asks how the fight ended, if nobody has yet.
void AskForLastResult();
bool IsLastResultOnItsWay();
