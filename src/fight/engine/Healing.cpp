/*
 * Heals one card, writes the result to the log and adjusts the attack of cards whose strength
 * depends on their health. The amount is built up in steps, from power through critical to
 * doubling, and then capped by the target's maximum; the steps are kept for the log entry.
 */
#include <cmath>

#include "fight/engine/GameManager.h"

void GameManager::healCard(FightLog& log, UserPvpCard& from, UserPvpCard& target, bool manyTargets,
                           std::int32_t power) {
  if (target.isDead()) return;
  Note(log, ACTION_UNHIDDEN, target);
  const std::int32_t before = target.getCurrentHealth();
  // A power of 0 means the healer's own power.
  std::int32_t amount = power == 0 ? from.getPower() : power;
  const std::int32_t times = target.Is(Ability::HealDouble) ? 2 : 1;
  Strength strength{.ofCard = amount, .withAbility = amount * times};

  Criticals critical;
  if (from.getCriticalChance() > 0 && from.CriticalHeals() && !from.isDead() &&
      (from.isCrit() || (!manyTargets && checkCriticalChance(from)))) {
    std::int32_t extra = from.getCriticalValue();
    critical.push_back({from.getUserId(), from.getPosition(), -extra, Ability::Heal});
    checkCriticalTask(Side(from), from.critical(), -extra);
    amount += extra;
  }
  // Doubling covers the critical too: power 3 with an extra 2 gives 10, though the log shows the
  // critical as -2.
  amount *= times;
  strength.withCritical = amount;

  std::int32_t after = before + amount;
  // From 5 of 12 those 10 are cut to 7, and all three logged strengths become 7.
  if (after > target.getHealth()) {
    after = target.getHealth();
    amount = after - before;
    strength = {amount, amount, amount};
  }
  if (from.Is(Ability::HealAfterMove)) {
    if (amount >= 1) from.setHidden(false);
  } else {
    target.setHidden(false);
    from.setHidden(false);
  }
  target.setCurrentHealth(after);
  // A full card stops here, so it gets no second attack boost and no quest counts.
  if (amount < 1) return;

  incHeal(amount);
  Note(log, ACTION_UNHIDDEN, from);
  // Fill in the entry before the next Note, which may move the log's entries.
  StatePvpLog& entry = Note(log, ACTION_HEAL_CARD, from, target, amount);
  entry.critical = critical;
  entry.strength = strength;

  const bool whole = after >= target.getHealthWithoutDamage();
  if (target.Is(Ability::AttackBoostDamage)) {
    target.decAttack(amount);
    Note(log, ACTION_DEBUFF_CARD, target, amount);
  } else if (target.Is(Ability::AttackBoostDamagePower) && whole) {
    target.decAttack(target.getPower());
    Note(log, ACTION_DEBUFF_CARD, target, target.getPower());
  } else if (target.Is(Ability::AttackBoostHealth) && whole) {
    double attack = target.getAttack();
    target.incAttack(attack);
    Note(log, ACTION_BUFF_CARD, target, ToInt(std::ceil(attack)));
  }
  checkQuest(*this, "noHeal", 1);
  if (from.getPosition() == 0 && from.getUserId() == target.getUserId()) checkQuest(*this, "selfHeal", amount);
}
