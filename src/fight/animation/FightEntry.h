#pragma once

#include <initializer_list>
#include <memory>
#include <string>

#include "fight/animation/FightAnimation.h"
#include "fight/engine/Crit.h"
#include "fight/screen/cards/UIFightCard.h"

class UIFightSpell;

/// One entry of the rules' log on its way to the screen: who did what to whom, and the steps that show it.
///
/// The steps play later, perhaps when another move has been queued behind them: each takes a copy of this along, and
/// with it the log.
class FightEntry {
public:
  FightEntry(FightAnimation& animation, const StatePvpLog& entry, std::shared_ptr<const FightLog> log);
  /// Another entry of the same log.
  FightEntry Other(const StatePvpLog& other) const { return {animation, other, log}; }

  const StatePvpLog& entry;
  const std::shared_ptr<const FightLog> log;
  const Ref<IFightCard> ac, tc;           // who acts, and on whom; none where there is no view
  const Ref<UIFightCard> source, target;  // the same, where they are cards
  std::string critA, critT;               // the kinds of their criticals, as far as they are to be named

  /// Puts the steps of its action on the timeline.
  void Queue() const;

  const StatePvpCritical* GetCrit(bool isAttacker) const;
  /// Another card stood up for the target.
  bool IsProtected() const;
  /// It comes from a card that the player doesn't know yet.
  bool IsSecret() const { return ac && ac->Hidden() && !ac->Friendly(); }
  bool IsOnItself() const { return ac == tc; }
  bool IsOnBottomSide() const { return entry.targetUserId == FightFacts::BottomPlayerId(); }
  /// It is a blow or a spell's healing, which an attack of a card's own kind may show. All else has steps of its own.
  bool IsOffered() const;
  /// Where the target stands on the table.
  Vec2 TargetPlace() const;
  /// The card is one of these, or copies one.
  static bool ActsAs(const IFightCard& card, std::initializer_list<int> ids);
  static bool IsVenomTournament();

  // What steps do when they play.
  void Shoot(std::string_view tag, int sound = 0) const;
  void Enchant(std::string_view tag, int soundHit = -1, bool reparent = false) const;
  void ShowBlock() const;
  void ShowDamage() const;
  void ShowHealing() const;
  void ShowMaxHealthLost() const;
  void ShowDeath(bool needAnimate) const;
  /// A fallen card is itself again, unless it will rise as what it copied.
  void DropCopy() const;
  bool IsSacrifice() const;
  bool IsEvaded() const { return Has(false, Crit::EVASION); }

private:
  void QueueOnAnyTarget() const;
  void QueueOnCard() const;
  void QueueOnSpell(const Ref<UIFightSpell>& spell) const;
  void Attack() const;
  void Kill() const;
  void KillFromAfar() const;
  void Heal() const;
  void Unshield() const;
  void SetMaxHealth() const;
  void Respawn() const;
  void Stun() const;
  void Resurrect() const;
  void SwitchStats() const;
  void Switch() const;
  void NewRound() const;
  void RevealSpell() const;
  void ShowForPlayback() const;

  /// The card or spell has a way of its own, and has queued it.
  bool Offer() const;
  bool IsMirrored() const { return Has(true, Crit::MIRROR); }
  bool Has(bool isAttacker, std::string_view critical) const;
  bool IsMelee() const { return attackTag == "MELEE"; }
  void Kick() const;
  /// From the block to the shock.
  void TakeHit() const;
  /// Who copies a mirror shows for this blow how hard it strikes.
  bool BeginCopyMarker() const;
  void EndCopyMarker() const;
  void ShowNewCard() const;
  void Do(AnimationSeries::Action action, float wait = 0) const;

  FightAnimation& animation;
  std::string attackTag;
};
