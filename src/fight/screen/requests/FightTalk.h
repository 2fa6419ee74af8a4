#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Lets the opponent see what the player points at.
class FightPvPAnimationSend : public Component {
public:
  void Send(int action, int position);
  /// In a clan war: the player has seen the turn to its end.
  void SendFinishAnimation(int round, int count_move);

private:
  Routine ProcessRequest(std::string url, bool isSetResponse);
};

/// Says one of the phrases or faces to the opponent.
class FightPVPEmotionSend : public Component {
public:
  void Send(int id);

private:
  Routine ProcessRequest(int emo_id);
};
