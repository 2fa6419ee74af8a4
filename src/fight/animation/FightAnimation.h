#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "fight/animation/AnimationSeries.h"
#include "fight/animation/effects/EffectRanges.h"
#include "fight/engine/FightLog.h"

class FightAnimationGrave;
class FightAnimationsUniqueList;
class FightEntry;
class FightLoopAnimationController;
class IFightCard;
class SpellIntroduction;
class UIFight;
class UIFightCard;

/// Plays what the rules say has happened, entry by entry. The cards on the table change only through it, so that the
/// player sees one thing after another.
///
/// All steps of a move are put on the timeline at once and play later. FightEntry knows how each kind of entry looks,
/// `unique/` the cards and spells that strike in a way of their own, `effects/` what flies and flashes.
class FightAnimation : public Component {
public:
  static constexpr float STARS_SHINE_DELAY = 0.5f;  // seconds

  Ref<FightShootingRange> shooting_range;
  Ref<FightEnchantRange> enchant_range;
  Ref<FightHardAnimRange> hard_range;
  FIELDS(FightAnimation, shooting_range, enchant_range, hard_range)
  Ref<FightAnimationGrave> grave;
  Ref<FightLoopAnimationController> loopAnimations;
  Ref<FightAnimationsUniqueList> unique_anims;

  Event<> OnFinishAnimation;
  /// A critical of an entry that is being prepared: the attacker's or the target's, and its card.
  static inline Event<bool, Ref<UIFightCard>> OnCrit;
  bool delay_after_enemy_looking = false;  // the opponent has pointed at a card just before the move

  /// Binds it to its screen.
  void Set(UIFight& screen);
  /// Plays a run of entries; one that comes while another plays follows it.
  void PlayAnimations(FightLog log);
  /// Ends everything at once; nothing is told.
  void Stop();
  bool IsPlaying() const { return animation_in_play; }
  /// Steps that are still to play.
  int Count() const { return anim_series ? anim_series->Count() : 0; }
  /// Seconds between the last blow and the next turn.
  float DelayAfterAnimations() const;
  void SetEnemySurrenderAnimation();

  // For those who queue steps -----------------------------------------------------------------------------------------

  AnimationSeries& Series();
  UIFight& Screen() const;
  /// The view that stands on a position once the steps queued so far have played; 0 is the spell.
  Ref<IFightCard> GetCard(std::int64_t user_id, int position) const;
  /// The card has taken over the ways of the one with this id.
  static bool IsCopiedBehaviour(const IFightCard& card, int copiedBehaviourId);
  /// The views that act or are acted on.
  std::vector<Ref<IFightCard>> FindUsedCards(const FightLog& log) const;
  /// An alchemist who dies together with the card that he copies changes before anything else is shown.
  FightLog AOEDieAlchimistLogChange(FightLog log) const;
  /// A card as the rules of a kind of tournament change it.
  static UserPvpCard& TournamentCardFix(UserPvpCard& card, int tournamentType);

  /// Criticals announce themselves by the stars of the cards.
  void SetStarsEffect(const FightEntry& l);
  void SetCardEvolutionAnimation(const Ref<UIFightCard>& card);
  void SetCardQualityAnimation(const Ref<UIFightCard>& card);
  /// A shield flies to the card that another stands up for; once for each entry.
  void AddProtectAnimation(const FightEntry& l);
  void AddSwap(const FightEntry& l, bool withEchoAnimation);

  // For steps that play -----------------------------------------------------------------------------------------------

  /// In the tournament of venom every hit leaves a cloud.
  void AddAditionContrReaction(IFightCard& target);
  /// A fallen storm spirit sends a tornado at the side of its killer.
  bool StormDeathAnim(const Ref<UIFightCard>& target, std::int64_t attackerUserId, int animSeriesInsertIndex);
  Routine SwapCardMoveProcess(Ref<UIFightCard> card1, Ref<UIFightCard> card2, float full_time, bool withEchoAnimation);
  /// The table shakes under a heavy blow.
  Routine ShakeTable(float strength);

  /// Every effect that was spawned and is still there; `Stop` destroys them.
  static inline std::vector<Ref<Object>> animations_collector;
  static void Collect(Object& effect);
  static void AnimationCollectorClear();

  void OnEnabled() override;
  void OnDisabled() override;

private:
  void BeginRun(const FightLog& log);
  void EndRun();
  bool IsProtectLogAlreadyAddedToAnimationSeries(const StatePvpLog& log) const;
  void ClearTable();
  Routine CatchUp();

  Ref<UIFight> fight_panel;
  Ref<AnimationSeries> anim_series;
  bool animation_in_play = false;
  std::vector<const StatePvpLog*> protectLogs;                      // shown in this run
  std::map<std::pair<std::int64_t, int>, Ref<IFightCard>> swapped;  // by owner and position
};
