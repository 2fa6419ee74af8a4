#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "shell/GameState.h"

/// What the requests of championship and clan war share: they call in the players who have signed up.
class CompetitionRequest : public Component {
public:
  /// Brings the player to the competition, if they may be called away from where they are. Every answer asks for it
  /// again.
  void CallIn();

protected:
  explicit CompetitionRequest(GameState hall) : hall(hall) {}

  /// Queues the question whose answer leads to the hall or the lobby.
  virtual void Ask() = 0;

private:
  Routine Call();

  GameState hall;
  Routine calling;
};
