#pragma once

#include "base/Event.h"
#include "engine/Component.h"
#include "fight/engine/FightLog.h"

/// Plays what the rules say has happened, entry by entry. The cards on the table change only through it, so that the
/// player sees one thing after another. Until it knows more, a move takes one frame.
class FightAnimation : public Component {
public:
  Event<> OnFinishAnimation;
  bool delay_after_enemy_looking = false;  // the opponent has pointed at a card just before the move

  /// Plays a run of entries; one that comes while another plays follows it.
  void PlayAnimations(FightLog log);
  /// Ends everything at once; nothing is told.
  void Stop();
  bool IsPlaying() const { return left > 0; }
  /// Steps that are still to play.
  int Count() const { return left; }
  void SetEnemySurrenderAnimation() {}

  void OnEnabled() override { left = 0; }
  void OnFrame() override;

private:
  int left = 0;
};
