#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "fight/engine/GameManager.h"
#include "fight/screen/cards/FightCardData.h"
#include "fight/screen/table/FightFacts.h"

class Object;

/// What can be chosen, aimed at and changed on the table: a card or a side's spell. As it stands here it only keeps its
/// record; the views show each change too, the `Animated` ones over time.
class IFightCard {
public:
  using Behaviour = FightFacts::SelectedBehaviour;
  virtual ~IFightCard() = default;

  /// What it shows; none for an empty place.
  virtual FightCardData* Data() const = 0;
  virtual bool IsSpell() const = 0;
  /// On the player's own side, in a fight of their own.
  virtual bool Friendly() const = 0;
  /// Where effects begin and end.
  virtual Object& CurrentTransform() const = 0;

  const std::string& Name() const { return Shown().name; }
  int ID() const { return IsSpell() ? 0 : Shown().id; }
  int Spell_ID() const { return IsSpell() ? Shown().id : 0; }
  int Position() const { return Shown().position; }
  /// Cards by what they show, spells by their side.
  bool Equals(const IFightCard& other) const {
    return IsSpell() == other.IsSpell() && (IsSpell() ? Friendly() == other.Friendly() : Data() == other.Data());
  }

  /// May act now: a card that hasn't moved, a spell with enough mana.
  virtual bool Enabled() const { return Shown().is_enabled; }
  virtual void SetEnabled(bool value) { Change(&FightCardData::is_enabled, value); }
  bool Hidden() const { return Shown().is_hidden; }
  virtual void SetHidden(bool value) { Change(&FightCardData::is_hidden, value); }
  virtual void SetHiddenAnimated(bool value) { SetHidden(value); }
  bool Dead() const { return Shown().is_dead; }
  virtual void SetDead(bool value) { Change(&FightCardData::is_dead, value); }
  bool Selected() const { return Shown().is_selected; }
  virtual void SetSelected(bool value) { Change(&FightCardData::is_selected, value); }
  virtual void SetSelectedAnimated(bool value) { SetSelected(value); }
  /// Has fallen and may be replaced.
  bool IsChangable() const { return Shown().is_changable; }
  virtual void SetChangable(bool value) { Change(&FightCardData::is_changable, value); }
  bool CanBeTargeted() const { return Shown().can_be_targeted; }
  virtual void SetCanBeTargeted(bool value) { Change(&FightCardData::can_be_targeted, value); }
  virtual void SetSkullMark(bool value) { Change(&FightCardData::skull_mark, value); }
  bool Glow() const { return Shown().glow; }
  virtual void SetGlow(bool value) { Change(&FightCardData::glow, value); }
  /// The opponent points at it.
  virtual void SetEnemyHighlighting(bool value) {}
  /// The card tells the player why not.
  virtual void SetSpeachText(Behaviour preset, const std::string& customText = "") {}

  /// The rules let it move: it hasn't yet in this round, and it reaches somebody.
  bool CanMove(const GameManager& gm) const {
    const UserPvpCard* card = InRules(gm);
    return card && card->isCanMove();
  }
  /// Or it has come back in this round: the rules count both alike.
  bool IsStunned(const GameManager& gm) const {
    const UserPvpCard* card = InRules(gm);
    return card && card->isStunned();
  }
  // What the rules allow it: positions, and how many of them at once.
  Positions GetAllowedEnemyTargets(const GameManager& gm) const { return gm.getTargets(Position()); }
  Positions GetAllowedFriendlyTargets(const GameManager& gm) const { return gm.getFriendlyTargets(Position()); }
  Positions GetAllowedKilledTargets(GameManager& gm) const { return gm.getKilledTarget(Position()); }
  /// Whether it would hurt a card of this side that it may choose: some spells strike, heal or give up any card.
  bool Hurts(bool friendly, const GameManager& gm) const {
    const UserPvpCard* card = InRules(gm);
    if (!card) return !friendly;
    if (!friendly) return !card->Is(Ability::HealAll);
    return card->Is(Ability::AttackAll) || card->Is(Ability::KillForDamage) || card->Is(Ability::KillForRespawn);
  }
  bool Heals(const GameManager& gm) const {
    const UserPvpCard* card = InRules(gm);
    return card && SpeaksOfHeal(card->ability());
  }
  /// Whomever of its side it is aimed at.
  bool HealsEveryone(const GameManager& gm) const {
    const UserPvpCard* card = InRules(gm);
    return card && card->AsSpell() && card->Is(Ability::HealAoe);
  }
  /// It is aimed at a card and acts on others: the rules draw them.
  bool DrawsItsTargets(const GameManager& gm) const {
    const UserPvpCard* card = InRules(gm);
    if (!card || card->Is(Ability::Snowflake)) return false;
    if (card->Is(Ability::RandomAll) || card->Is(Ability::Random)) return true;
    const UserPvpSpell* spell = card->AsSpell();
    return spell && (spell->Is(Ability::HealMy) || spell->getTargetsRandom() > 0 || spell->getCastTargetsRandom() > 0);
  }
  int GetTargetsCount(const GameManager& gm) const {
    const UserPvpCard* card = InRules(gm);
    return card ? card->getTargetsCount() : 0;
  }
  int GetCastTargetsCount(const GameManager& gm) const {
    const UserPvpCard* card = InRules(gm);
    return card ? card->getCastTargetsCount() : 0;
  }

  bool IsPoisoned() const { return !IsSpell() && Shown().poison > 0; }
  bool Shield() const { return Shown().is_shield; }
  virtual void SetShield(bool value) { Change(&FightCardData::is_shield, value); }
  int Health() const { return Shown().health; }
  virtual void SetHealth(int value) { Change(&FightCardData::health, value); }
  virtual void SetHealthAnimated(int value) { SetHealth(value); }
  int HealthMax() const { return Shown().health_max; }
  virtual void SetHealthMax(int value) { Change(&FightCardData::health_max, value); }
  int Attack() const { return Shown().damage; }
  virtual void SetAttack(int value) { Change(&FightCardData::damage, value); }
  virtual void SetAttackAnimated(int value) { SetAttack(value); }
  int Skill() const { return Shown().skill; }
  virtual void SetSkill(int value) { Change(&FightCardData::skill, value); }
  /// Lies above its neighbours.
  virtual bool TopMost() const { return false; }
  virtual void SetTopMost(bool value) {}
  virtual int GetUniqueId() const { return 0; }

  // What the player sees of a hit, a heal or a death; the card's values change apart from it. "critAtk" and "critDef"
  // name the kinds of criticals.
  virtual void DamageAnimated(int value, const std::string& critAtk, const std::string& critDef) {}
  virtual void HealAnimated(int value, const std::string& critAtk, const std::string& critDef) {}
  virtual void SetDeadAnimation(int damage, const std::string& critAtk, const std::string& critDef, bool isEpic,
                                bool needAnimate) {
    SetDead(true);
  }
  virtual void Shock() {}
  virtual void Evade() {}

protected:
  const FightCardData& Shown() const {
    static const FightCardData nothing;
    const FightCardData* data = Data();
    return data ? *data : nothing;
  }
  template <class T>
  void Change(T FightCardData::* field, T value) {
    if (FightCardData* data = Data()) data->*field = value;
  }

private:
  const UserPvpCard* InRules(const GameManager& gm) const {
    return IsSpell() ? gm.getSpellCard() : gm.getMyCard(Position());
  }
};
