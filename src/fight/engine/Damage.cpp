/*
 * Works out one hit from the attacker's strength down to the damage that arrives: first the
 * attacker's ability, then the criticals of both cards, then the target's own reduction and the
 * card in front of it. The order counts, since later steps work on the result of earlier ones.
 * checkKilled reports the outcome and leaves the target's health as it is. getKilledTarget runs it
 * without applying, to list the positions where an attack would kill.
 */
#include "fight/engine/GameManager.h"

// How much a hit hurts, and whether it kills.

StatusKilled GameManager::checkKilled(bool apply, UserPvpCard& from, UserPvpCard& target, const Hit& hit) {
  StatusKilled status;
  // A shield takes the whole hit, however strong, and the damage steps below are skipped.
  if (target.isShield()) {
    if (apply) target.setShield(false);
    status.notes.push_back({ACTION_UNSHIELD, &from, &target, 0});
    status.shield = true;
    return status;
  }

  const std::int32_t health = target.getCurrentHealth();
  std::int32_t damage;
  // The flag lets a fixed damage of 0 through, which the number alone couldn't tell from none
  // given.
  if (hit.hardDamageSet || hit.hardDamage > 0) {
    damage = hit.hardDamage;
  } else {
    // Some cards fight with the strength of their enemy.
    bool borrows = from.Is(Ability::AttackTarget) && !target.Is(Ability::AttackTarget);
    damage = ToInt((borrows ? target : from).getAttack());
  }
  // Integer division: 7 split by 3 gives 2, and 1 split by 3 is raised from 0 to 1.
  if (hit.k > 1) damage = std::max(1, damage / hit.k);
  status.strength.ofCard = damage;

  switch (from.ability()) {
    case Ability::DamageFullHealth:
      if (!hit.mirrorDamage && health == target.getHealthWithoutDamage()) damage += from.getPower();
      break;
    case Ability::DamageDamaged:
      if (health < target.getHealthWithoutDamage()) damage *= 2;
      break;
    case Ability::DoubleDamageHealth:
      if (from.getCurrentHealth() < health) damage *= 2;
      break;
    case Ability::AttackHidden:
      if (target.isHidden()) damage *= 2;
      break;
    case Ability::PoisonChange:
      if (target.getDamage() != 0) damage *= 2;
      break;
    default: break;
  }
  status.strength.withAbility = damage;

  GameManager& mine = Side(from);
  GameManager& other = from.getUserId() == getUserId() ? *enemyGame : *this;
  if (apply) {
    // The chance is checked last because a check can use up a step of the card's count. A hit on
    // many targets relies on the mark set beforehand, so that it isn't rolled anew for each
    // target.
    if (from.CriticalIs(Ability::Damage) && from.getCriticalChance() > 0 && !hit.mirrorDamage && &from != &target &&
        !target.isDead() && !from.isDead() && (from.isCrit() || (!hit.manyTargets && checkCriticalChance(from)))) {
      std::int32_t extra = from.getCriticalValue();
      status.critical.push_back({from.getUserId(), from.getPosition(), extra, Ability::Damage});
      checkCriticalTask(mine, Ability::Damage, extra);
      damage += extra;
    }
    status.strength.withCritical = damage;
    if (target.CriticalIs(Ability::Resist) && target.getCriticalChance() > 0 && !target.isDead() &&
        checkCriticalChance(target)) {
      // Only what was really blocked is credited: a value of 15 against damage 10 blocks 10.
      std::int32_t left = std::max(0, damage - target.getCriticalValue());
      status.critical.push_back({target.getUserId(), target.getPosition(), damage - left, Ability::Resist});
      checkCriticalTask(other, Ability::Resist, damage - left);
      damage = left;
    }
  }

  if (target.Is(Ability::DamageDecrAttack)) {
    damage = std::max(0, damage - target.getPower());
    checkCriticalTask(other, Ability::Resist, target.getPower());
    status.notes.push_back({ACTION_RESIST_DAMAGE, &target, &target, target.getPower()});
  } else if (target.Is(Ability::DefenseRange) &&
             (from.getBaseRange() > 1 || (from.Is(Ability::DamageAfterDead) && from.isDead()))) {
    // The power is the percentage that gets through: damage 9 at 50 leaves 4 and credits 5.
    std::int32_t left = std::max(0, damage * target.getCastSubPower() / 100);
    checkCriticalTask(other, Ability::Resist, damage - left);
    damage = left;
  }

  // Positions 3 and 4 stand behind 1 and 2.
  if (target.getPosition() > 2) {
    UserPvpCard& protector = *Side(target).getMyCard(target.getPosition() - 2);
    if (protector.Is(Ability::ProtectBehind) && !protector.isDead()) {
      if (apply) protector.setHidden(false);
      status.notes.push_back({ACTION_UNHIDDEN, &protector, &protector, 0});
      damage = std::max(0, damage - protector.getPower());
      status.notes.push_back({ACTION_PROTECT, &protector, &target, protector.getPower()});
      checkCriticalTask(other, Ability::Resist, protector.getPower());
    }
  }

  // Comes last so that no reduction above can save the target: the damage is set to its whole
  // health.
  if (from.Is(Ability::KillIfPower) && from.getPower() >= health) {
    damage = health;
    status.strength = {health, health, health};
  }

  status.damage = damage;
  status.trueDamage = std::min(health, damage);
  status.killed = damage >= health;
  if (apply && damage >= 0) {
    addAttacked(target);
    target.setSelfAttacked(&from == &target);
  }
  return status;
}

Positions GameManager::getKilledTarget(std::int32_t from) {
  Positions doomed;
  UserPvpCard* attacker = Mover(from);
  if (!attacker) return doomed;
  for (std::int32_t position : getTargets(from)) {
    UserPvpCard& target = *getEnemyCard(position);
    if (target.isHidden()) continue;
    StatusKilled status = checkKilled(false, *attacker, target);
    bool dies = status.killed && !attacker->Is(Ability::Random) && !attacker->Is(Ability::RandomAll);
    // Two strikes together can kill where one doesn't: 6 and 4 are enough for a health of 10.
    if (!dies && attacker->Is(Ability::AoeAfterAttack)) {
      StatusKilled second = checkKilled(
          false, *attacker, target, {.hardDamageSet = true, .hardDamage = attacker->getPower(), .manyTargets = true});
      dies = status.damage + second.damage >= target.getCurrentHealth();
    }
    if (dies) doomed.push_back(position);
  }
  return doomed;
}
