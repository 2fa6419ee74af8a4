#pragma once

#include <vector>

#include "base/Event.h"
#include "base/Hook.h"
#include "engine/layout/Fields.h"
#include "fight/animation/AnimationSeries.h"
#include "fight/animation/EffectRanges.h"
#include "fight/engine/FightLog.h"

class FightEntry;
class IFightCard;
class UIFight;
class UIFightCard;

/// Plays what the rules say has happened, entry by entry. The cards on the table change only through it, so that the
/// player sees one thing after another. FightEntry.cpp knows how each kind of entry looks.
class FightAnimation : public Component {
public:
  Ref<FightShootingRange> shooting_range;
  Ref<FightEnchantRange> enchant_range;
  FIELDS(FightAnimation, shooting_range, enchant_range)

  Event<> OnFinishAnimation;
  /// A critical of an entry that is being prepared: the attacker's or the target's, and its card.
  static inline Event<bool, Ref<UIFightCard>> OnCrit;
  /// Cards and spells that strike in a way of their own queue it here and say yes.
  static inline Hook<bool(AnimationSeries&, const StatePvpLog& entry, const FightLog& log)> uniqueAnimation;
  bool delay_after_enemy_looking = false;  // the opponent has pointed at a card just before the move

  /// Plays a run of entries; one that comes while another plays follows it.
  void PlayAnimations(FightLog log);
  /// Ends everything at once; nothing is told.
  void Stop();
  bool IsPlaying() const { return animation_in_play; }
  /// Steps that are still to play.
  int Count() const { return series ? series->Count() : 0; }
  /// Seconds between the last blow and the next turn.
  float DelayAfterAnimations() const;
  void SetEnemySurrenderAnimation();

  /// Two cards change places.
  Routine SwapCardMoveProcess(Ref<UIFightCard> card1, Ref<UIFightCard> card2, float full_time);
  /// The table shakes under a heavy blow.
  Routine ShakeTable(float strength);

  void OnEnabled() override { animation_in_play = false; }

private:
  void BeginRun(UIFight& fight, const FightLog& log);
  void EndRun();
  AnimationSeries& Series();

  Ref<AnimationSeries> series;
  bool animation_in_play = false;
};
