#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>

#include "base/Numbers.h"
#include "fight/engine/Ability.h"
#include "fight/engine/Accessors.h"

class UserPvpSpell;

/// The texts of a card. The rules never read them, so all copies of a card share one block.
struct CardTexts {
  std::string name, description, descriptionBattle, descriptionAttack;
};

/// A card as its definition describes it, with its numbers at one level.
class Card {
public:
  Card() = default;
  Card(std::int32_t cardId, std::string name, std::int32_t baseHealth, std::int32_t baseAttack, std::int32_t baseRange,
       std::int32_t attackType, std::int32_t targetsCount, std::string description, std::string descriptionBattle,
       std::string descriptionAttack, std::int32_t quality, bool canCast, std::int32_t castTargetsCount,
       std::int32_t castMaxTimes, std::int32_t castPower, std::int32_t castSubPower, std::string_view castType,
       std::string_view filter, std::int32_t startHealth, std::int32_t startAttack, std::int32_t startPower,
       std::int32_t sort, std::int32_t place, double aiPriority, std::int32_t particles, std::string_view criticalType);

  const std::string& getName() const { return texts->name; }
  const std::string& getDescription() const { return texts->description; }
  const std::string& getDescriptionBattle() const { return texts->descriptionBattle; }
  const std::string& getDescriptionAttack() const { return texts->descriptionAttack; }
  void setName(std::string text);
  void setDescription(std::string text);
  void setDescriptionBattle(std::string text);

  /// The name of the card's ability; empty for none. Rules ask Is().
  const std::string& getCastType() const { return WordOf(castType); }
  void setCastType(std::string_view word) { castType = AbilityOf(word); }
  void setCastType(Ability ability) { castType = ability; }
  Ability ability() const { return castType; }
  bool Is(Ability ability) const { return castType == ability; }

  /// The kind of critical: "damage", "heal", "mirror", "evasion", "resist" or empty.
  const std::string& getCriticalType() const { return WordOf(criticalType); }
  void setCriticalType(std::string_view word) { criticalType = AbilityOf(word); }
  Ability critical() const { return criticalType; }
  bool CriticalIs(Ability kind) const { return criticalType == kind; }
  bool CriticalHeals() const { return SpeaksOfHeal(criticalType); }

  const std::string& getFilter() const { return WordOf(filter); }
  void setFilter(std::string_view word) { filter = AbilityOf(word); }

  /// Whether the definition has a skill. A card in a fight answers whether it has uses left.
  bool isCanCast() const { return canCast; }
  void setCanCast(bool value) { canCast = value; }
  std::int32_t getQuality() const { return definitionQuality; }
  void setQuality(std::int32_t value) { definitionQuality = value; }
  std::int32_t getPlace() const { return place; }
  std::int32_t getParticles() const { return particles; }

  std::string ToString() const;

  VALUE(std::int32_t, CardId, cardId, 0)
  VALUE(std::int32_t, BaseHealth, baseHealth, 0)
  VALUE(std::int32_t, BaseAttack, baseAttack, 0)
  VALUE(std::int32_t, BaseRange, baseRange, 0)    // 1 fights at close quarters, more reaches further
  VALUE(std::int32_t, AttackType, attackType, 0)  // 1 keeps to its column, 2 reaches both
  VALUE(std::int32_t, TargetsCount, targetsCount, 0)
  VALUE(std::int32_t, CastTargetsCount, castTargetsCount, 0)
  VALUE(std::int32_t, CastMaxTimes, castMaxTimes, 0)
  VALUE(std::int32_t, CastPower, castPower, 0)
  VALUE(std::int32_t, CastSubPower, castSubPower, 0)  // a percentage for several abilities
  VALUE(std::int32_t, StartHealth, startHealth, 0)
  VALUE(std::int32_t, StartAttack, startAttack, 0)
  VALUE(std::int32_t, StartPower, startPower, 0)
  VALUE(std::int32_t, Sort, sort, 0)
  VALUE(double, AiPriority, aiPriority, 0)

protected:
  Ability castType = Ability::None;
  Ability criticalType = Ability::None;
  Ability filter = Ability::None;

private:
  bool canCast = false;
  std::int32_t definitionQuality = 0;
  std::int32_t place = 0;
  std::int32_t particles = 0;
  std::shared_ptr<const CardTexts> texts = NoTexts();

  static const std::shared_ptr<const CardTexts>& NoTexts();
};

/// A card in one fight: its definition and everything that the fight changes about it.
class UserPvpCard : public Card {
public:
  UserPvpCard() = default;
  UserPvpCard(const Card& card, std::int64_t exp, std::int64_t userId);
  UserPvpCard(const Card& card, std::int32_t level, std::int64_t userId, std::int32_t attack, std::int32_t health,
              std::int32_t power, std::int32_t position);

  /// The card as the rules see it now: poison already taken off its health, its present ability as its own. This is
  /// what log entries, summoned cards and skeletons are made from; it is not the same as a plain C++ copy.
  UserPvpCard Snapshot() const;

  /// Maximum health, less the poison on the card.
  // It wraps round as all counting of the rules does, also where a screen asks.
  std::int32_t getHealth() const { return std::max(0, static_cast<std::int32_t>(std::int64_t{health} - damage)); }
  std::int32_t getHealthWithoutDamage() const { return health; }
  void setHealth(std::int32_t value) {
    if (healthOri == 0) healthOri = value;
    health = value;
  }
  void incHealth(std::int32_t value) { health += value; }

  double getAttack() const { return Is(Ability::AttackTarget) ? 0 : attack; }
  std::int32_t getAttackWithoutBonus() const { return ToInt(attack); }
  /// The part of a point that a halved attack can have.
  double getAttackRest() const { return attack - getAttackWithoutBonus(); }
  void setAttack(double value) {
    if (attackOri == 0) attackOri = value;
    attack = value;
  }
  void incAttack(double value) { attack += value; }
  void decAttack(double value) { attack = std::max(0.0, attack - value); }
  std::int32_t getAttackOri() const { return ToInt(attackOri); }
  void setAttackOri(std::int32_t value) { attackOri = value; }

  std::int32_t getPower() const { return Is(Ability::Fenix) && countCast >= 1 ? power - countCast : power; }
  std::int32_t getPowerWithoutCasts() const { return power; }
  void setPower(std::int32_t value) {
    if (powerOri == 0) powerOri = value;
    power = value;
  }

  /// Whether the card has uses of its skill left.
  bool isCanCast() const { return countCast < getCastMaxTimes(); }

  bool isDead() const { return dead; }
  void setDead(bool value) {
    dead = value;
    if (dead) currentHealth = 0;
  }
  void incDamage(std::int32_t value) { damage += value; }

  /// Takes over the ability of another card; health, attack and place stay.
  void setCard(const UserPvpCard& card);
  /// The same for a card that nobody else keeps.
  void TakeOver(UserPvpCard card);
  /// Only remembers it as the one whose ability this one took over.
  const UserPvpCard& Keep(UserPvpCard reference);
  /// What the card can do when it comes back from the dead.
  void setOriginal(Ability ability, std::int32_t targets) { castTypeOri = ability, targetsCountOri = targets; }
  /// The card that its skeletons are made from: a taken-over skill raises those of the necromancer it stems from.
  const UserPvpCard& Necromancer() const;

  const std::string& getCastTypeOri() const { return WordOf(castTypeOri); }
  Ability abilityOri() const { return castTypeOri; }
  std::int32_t getTargetsCountOri() const { return targetsCountOri; }
  bool getGold() const { return gold; }
  void setGold(bool value) { gold = value; }

  bool IsAtFullHealth() const { return currentHealth == getHealth(); }

  /// None for a card on the board.
  UserPvpSpell* AsSpell();
  const UserPvpSpell* AsSpell() const;

  std::string ToString() const;

  VALUE(std::int32_t, CurrentHealth, currentHealth, 0)
  VALUE(std::int32_t, Position, position, 0)  // 1 to 4 on the board, 0 for the spell card
  VALUE(std::int64_t, UserId, userId, 0)
  VALUE(std::int32_t, HealthOri, healthOri, 0)
  VALUE(std::int32_t, PowerOri, powerOri, 0)
  VALUE(std::int32_t, CountCast, countCast, 0)
  VALUE(std::int32_t, Damage, damage, 0)  // poison
  VALUE(std::int32_t, Quality, quality, 0)
  VALUE(std::int32_t, Evolution, evolution, 0)
  VALUE(std::int64_t, Exp, exp, 5)
  VALUE(std::int64_t, Level, level, 1)
  VALUE(std::int32_t, SkinId, skinId, 0)
  VALUE(std::int32_t, ChangeCardId, changeCardId, 0)  // the card whose ability this one carries

  FLAG(CanMove, canMove, false)  // may act now
  FLAG(Moved, moved, false)      // has acted in this round
  FLAG(Hidden, hidden, true)     // face down for the opponent
  FLAG(Shield, shield, false)
  FLAG(Stunned, stunned, false)
  FLAG(HidePower, hidePower, false)
  FLAG(CanSee, canSee, false)
  FLAG(SelfAttacked, selfAttacked, false)  // its latest hit came from itself

  FLAG(Crit, crit, false)                           // everything that the card does in this move is critical
  VALUE(double, CriticalChance, criticalChance, 0)  // percent
  VALUE(std::int32_t, CriticalValue, criticalValue, 0)
  VALUE(std::int32_t, CritK, critK, 0)  // how many times sooner criticals come; 0 for none
  VALUE(double, Precursor, precursor, 0)
  VALUE(double, CritStep, critStep, 0)
  VALUE(double, CritStepAdv, critStepAdv, 0)

  // Not owned: the fight keeps every card that was ever in it.
  VALUE(const UserPvpCard*, CardKiller, cardKiller, nullptr)
  VALUE(const UserPvpCard*, ReferenceCard, referenceCard, nullptr)  // the card whose ability this one took over

protected:
  bool spell = false;

private:
  bool dead = false;
  bool gold = false;
  Ability castTypeOri = Ability::None;
  std::int32_t targetsCountOri = 0;
  std::int32_t health = 0;
  std::int32_t power = 0;
  double attack = 0;
  double attackOri = 0;
  std::shared_ptr<const UserPvpCard> keptReference;
};

/// A cell of the board as one side sees it: rows 0 and 1 are the enemy's back and front, 2 and 3 its own.
struct UserPvpCardPosition {
  std::int32_t positionX = 0, positionY = 0;
  std::int32_t getPositionX() const { return positionX; }
  std::int32_t getPositionY() const { return positionY; }
};
