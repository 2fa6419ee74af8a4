#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// Lets the opponent see what the player points at.
class FightPvPAnimationSend : public Component {
public:
  void Send(int action, int position);
  /// In a clan war: the player has seen the turn to its end.
  void SendFinishAnimation(int round, int count_move);

private:
  Routine ProcessRequest(ApiCall call, bool isSetResponse);
};

/// Says one of the phrases or faces to the opponent.
class FightPVPEmotionSend : public Component {
public:
  Routine Send(int emo_id);
};
