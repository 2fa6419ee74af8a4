#pragma once

#include <string>

#include "fight/animation/FightAnimation.h"
#include "fight/screen/table/UIFight.h"

/// One entry of the rules' log on its way to the screen: who did what to whom, and the steps that show it.
///
/// The steps play later, when this is gone; what they show they take along.
class FightEntry {
public:
  FightEntry(FightAnimation& animation, AnimationSeries& series, UIFight& fight, const StatePvpLog& entry,
             const FightLog& log);
  /// Puts the steps of its action on the timeline.
  void Queue();
  /// It comes from a card that the player doesn't know yet.
  bool IsSecret() const { return from && from->Hidden() && !from->Friendly(); }

private:
  using Card = Ref<UIFightCard>;

  void Attack();
  void Kill();
  void NewRound();
  void Heal();
  void Revive();
  void Stun();
  void Unshield();
  void SetMaxHealth();
  void SwitchStats();
  void Switch();
  void Resurrect();
  void RevealSpell();
  void ChangeSpell();

  /// The blow or the shot itself, up to the moment when it lands.
  void Strike();
  bool IsMelee() const { return attackTag == "MELEE"; }
  bool IsPlayedElsewhere();
  void Stars();
  bool IsProtected() const;
  void Do(AnimationSeries::Action action, float wait = 0) { series.AddFreeAction(std::move(action), wait); }
  void Enchant(const char* tag, const Ref<IFightCard>& at, float wait = 0, Vec2 offset = {});
  void ShowNewCard(const Card& card);

  FightAnimation& animation;
  AnimationSeries& series;
  UIFight& fight;
  const StatePvpLog& entry;
  const FightLog& log;

  Ref<IFightCard> from, to;
  Card source, target;       // the same, where they are cards
  Ref<UIFightSpell> spell;   // the target, where it is one
  std::string critA, critT;  // the kinds of criticals
  std::string attackTag;
  bool isMirrored = false, isResisted = false, isEvaded = false;
};
