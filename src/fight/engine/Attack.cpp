/*
 * Resolves one hit from start to end. attackCard lets checkKilled settle damage, shield and death,
 * then goes to Die or Survive, which change the target and call afterAttack and selfAttack for the
 * abilities that answer; Die ends with afterKill. Many of these answers are hits themselves and
 * come back into attackCard, so the functions nest and the log follows that order. The flags in
 * Hit keep this finite: manyTargets stops a splash from splashing, and hits that IsFixed() reports
 * are neither mirrored nor followed by a self-attack.
 */
#include "fight/engine/GameManager.h"

// A hit and everything that it sets off.

void GameManager::attackCard(FightLog& log, UserPvpCard& from, UserPvpCard& target, Hit hit) {
  StatusKilled status = checkKilled(true, from, target, hit);
  // Copied at once, because the pointer leads to a local variable of the Survive call that sent
  // this hit back.
  if (hit.critical) status.critical.push_back(*hit.critical);

  GameManager& side = Side(from);
  for (UserPvpCard* card : *side.myDeck) {
    if (!card->Is(Ability::AttackDamageMembers) || card->isDead()) continue;
    // Only this call's copy of the hit changes, and checkKilled has already run. From here on the
    // flag decides how Die and Survive book the damage and what a mirrored hit inherits.
    hit.baseHealth = true;  // its whole team poisons
    if (card->isHidden()) {
      Note(log, ACTION_UNHIDDEN, *card);
      card->setHidden(false);
    }
  }
  // The splash in afterAttack will reach the whole enemy deck, so hidden cards are shown before
  // the first damage is noted.
  if (!hit.manyTargets && from.Is(Ability::AoeAfterAttack)) {
    for (UserPvpCard* card : *side.enemyDeck) {
      if (!card->isHidden()) continue;
      Note(log, ACTION_UNHIDDEN, *card);
      card->setHidden(false);
    }
  }

  if (hit.mirrorDamage) {
    incMirrorDamage(from, status.damage);
    if (taskMirrorCheck) taskMirrorCheck->check(from.getUserId(), status.damage, getMirrorDamage(from));
  }
  // Has to come before Die, which adds to the counters that this may set back to zero.
  CountKills();

  // What checkKilled collected goes into the log ahead of the hit itself.
  for (const StatusKilled::Note& note : status.notes) Note(log, note.act, *note.from, *note.to, note.count);
  Note(log, ACTION_UNHIDDEN, target);
  incDamage(from, status.damage);
  incDamageInRound(from, status.damage);
  if (status.killed) {
    Die(log, from, target, hit, status);
  } else {
    Survive(log, from, target, hit, status);
  }

  // Both cards must have survived everything that the hit set off above. A shielded hit gives
  // nothing back.
  if (!status.shield && !from.isDead() && !target.isDead() && !hit.IsFixed()) {
    if (target.Is(Ability::Mirror) && &from != &target && from.getPosition() != 0) {
      // Whole numbers, rounded down: with a sub power of 50, a damage of 7 sends back 350 / 100 =
      // 3.
      std::int32_t back = target.getCastSubPower() * status.damage / 100;
      checkCriticalTask(from.getUserId() == getUserId() ? *enemyGame : *this, Ability::Mirror, back);
      attackCard(log, target, from,
                 {.baseHealth = hit.baseHealth, .hardDamageSet = true, .hardDamage = back, .mirrorDamage = true});
    } else if (target.Is(Ability::MirrorMelee) && from.getBaseRange() == 1) {
      // Unlike Mirror, this returns the target's full attack, whatever the damage was, and only to
      // attackers with a base range of 1.
      attackCard(log, target, from,
                 {.baseHealth = Poisons(),
                  .hardDamageSet = true,
                  .hardDamage = ToInt(target.getAttack()),
                  .mirrorDamage = true});
    }
  }
  // Grows with each hit, even a shielded or deadly one: with a power of 2, an attack on three
  // cards adds 6.
  if (from.Is(Ability::AttackBoostAfterAttack)) {
    from.incAttack(from.getPower());
    Note(log, ACTION_BUFF_CARD, from, from.getPower());
  }
}

void GameManager::NoteHit(FightLog& log, std::int32_t act, const UserPvpCard& from, const UserPvpCard& target,
                          std::int32_t count, const StatusKilled& status) const {
  StatePvpLog& entry = Note(log, act, from, target, count);
  entry.critical = status.critical;
  entry.strength = status.strength;
}

/// The first hit of a round opens the counting of its kills on both sides.
void GameManager::CountKills() {
  // Both managers get the same lastRoundId, so the first hit from the other side in this round
  // doesn't wipe the kills already counted. After a round with 2 kills, the last count becomes 2
  // and the current one starts at 0.
  if (lastRoundId == gameRound->getRound()) return;
  for (GameManager* game : {this, enemyGame}) {
    game->setLastKilledPerRound(game->getKilledPerRound());
    game->setKilledPerRound(0);
    game->setSelfKilledPerRound(0);
    game->lastRoundId = gameRound->getRound();
  }
}

void GameManager::Die(FightLog& log, UserPvpCard& from, UserPvpCard& target, const Hit& hit,
                      const StatusKilled& status) {
  if (hit.baseHealth) target.incDamage(status.damage);
  // Set before any follow-up runs, because their loops pass over dead cards and would otherwise
  // strike or stun this one again.
  target.setDead(true);
  target.setCanMove(false);
  target.setHidden(false);

  GameManager& side = Side(from);
  // A kill among its own cards counts twice for the side, here and in the general number below.
  if (target.getUserId() == side.getUserId()) side.incSelfKilledPerRound();
  side.incKilledPerRound();
  side.incSumLevelKilledCards(target.getLevel());
  NoteHit(log, ACTION_KILL, from, target, status.damage, status);

  if (from.Is(Ability::HealAfterKill)) {
    healCard(log, from, from);
  } else if (from.Is(Ability::AttackAfterKill)) {
    from.incAttack(from.getPower());
    Note(log, ACTION_BUFF_CARD, from, from.getPower());
  } else if (from.Is(Ability::ManaAfterKill)) {
    // A quality of 3 with a sub power of 2 brings 6 mana.
    std::int32_t gain = from.getQuality() * from.getCastSubPower();
    incMana(gain);
    NoteSide(log, ACTION_ADD_MANA, from.getPosition(), from.getUserId(), from.getUserId(), gain);
  }

  afterAttack(log, from, target, status, hit.manyTargets);
  selfAttack(log, from, target, hit);
  // An attack on several targets leaves this out for each hit; afterMove does it once at the end
  // of the move.
  if (!hit.manyTargets) templarShield(log, hit.mirrorDamage);
  // Last, so that the abilities above are still read from the killer as it struck, before
  // afterKill may call replaceCard for it.
  afterKill(log, from, target);
}

void GameManager::Survive(FightLog& log, UserPvpCard& from, UserPvpCard& target, const Hit& hit, StatusKilled& status) {
  const std::int32_t damage = status.damage;
  target.setCurrentHealth(std::max(0, target.getCurrentHealth() - damage));

  if (!status.shield) {
    std::int32_t back = 0;
    // The chance comes last in the condition, so it is only tried when a mirrored hit is possible
    // at all.
    if (target.CriticalIs(Ability::Mirror) && from.getPosition() != 0 && !from.isDead() && !target.isDead() &&
        !hit.IsFixed() && target.getCriticalChance() > 0 && checkCriticalChance(target)) {
      back = target.getCriticalValue();
      checkCriticalTask(from.getUserId() == getUserId() ? *enemyGame : *this, Ability::Mirror, back);
    }
    // Holds the part that isn't sent back: a damage of 10 with 4 mirrored gives 6.
    const StatePvpCritical mirrored{target.getUserId(), target.getPosition(), damage - back, Ability::Mirror};

    if (hit.baseHealth) {
      if (from.Is(Ability::AttackDamageAll)) {
        // Books all the health lost so far, not just this hit: a card with 20 that had 15 and now
        // loses 5 more gets a damage of 10, where incDamage would add only 5.
        target.setDamage(target.getHealthWithoutDamage() - target.getCurrentHealth());
        Note(log, ACTION_POISONED, from, target);
      } else {
        target.incDamage(damage);
      }
      NoteHit(log, ACTION_SET_MAX_HEALTH, from, target, -damage, status);
    } else {
      if (back >= 1) status.critical.push_back(mirrored);
      NoteHit(log, ACTION_ATTACK, from, target, damage, status);
    }
    if (back >= 1) {
      // The nested call returns before mirrored goes out of scope, so handing over its address is
      // fine.
      attackCard(log, target, from,
                 {.baseHealth = hit.baseHealth,
                  .hardDamageSet = true,
                  .hardDamage = back,
                  .mirrorDamage = true,
                  .critical = &mirrored});
    }
  }

  target.setHidden(false);
  afterAttack(log, from, target, status, hit.manyTargets);
  selfAttack(log, from, target, hit);
  if (!status.shield) {
    if (from.Is(Ability::StunAfterAttack)) {
      // A card that has already moved, or can't move, keeps its flags, but the stun is still noted
      // and counted for the quest.
      if (!target.isMoved() && target.isCanMove()) {
        target.setMoved(true);
        target.setCanMove(false);
        target.setStunned(true);
      }
      Note(log, ACTION_STUN_CARD, from, target, damage);
      if (from.getUserId() == getUserId()) checkQuest(*this, "stun", 1);
    }
    if (target.Is(Ability::AttackBoostAttack)) {
      target.incAttack(target.getPower());
      Note(log, ACTION_BUFF_CARD, target, target.getPower());
    }
  }
  if (!hit.manyTargets) templarShield(log, hit.mirrorDamage);
}

void GameManager::afterAttack(FightLog& log, UserPvpCard& from, UserPvpCard& target, const StatusKilled& status,
                              bool manyTargets) {
  const std::int32_t damage = status.trueDamage;
  // The splash also reaches the first target if it still lives. Its hits carry manyTargets, which
  // keeps them from starting a splash of their own.
  if (from.Is(Ability::AoeAfterAttack) && !manyTargets) {
    for (UserPvpCard* card : *Side(from).enemyDeck) {
      if (card->isDead()) continue;
      attackCard(log, from, *card,
                 {.baseHealth = Poisons(), .hardDamageSet = true, .hardDamage = from.getPower(), .manyTargets = true});
    }
  }
  if (from.Is(Ability::HealAfterAttack)) healCard(log, from, from);

  if (target.Is(Ability::AttackBoostDamage)) {
    target.incAttack(damage);
    Note(log, ACTION_BUFF_CARD, target, damage);
  }
  // True when the card was at full health before the hit. With 10 health, a first ordinary hit of
  // 3 leaves 7 and 3 + 7 reaches 10; a second leaves 4 and 3 + 4 doesn't.
  if (target.Is(Ability::AttackBoostDamagePower) && damage > 0 && !status.shield &&
      damage + target.getCurrentHealth() >= target.getHealthWithoutDamage()) {
    target.incAttack(target.getPower());
    Note(log, ACTION_BUFF_CARD, target, target.getPower());
  }
  if (target.Is(Ability::AttackBoostHealth) && damage > 0 &&
      damage + target.getCurrentHealth() == target.getHealthWithoutDamage()) {
    // The attack keeps its fraction while the log rounds up: 5 becomes 2.5 and is noted as 3.
    target.setAttack(target.getAttack() / 2);
    Note(log, ACTION_DEBUFF_CARD, target, ToInt(std::ceil(target.getAttack())));
  }

  // Everything below takes something from the target, which a shield prevents.
  if (status.shield) return;
  if (from.Is(Ability::AttackDecrAttack) && !target.isDead()) {
    target.decAttack(from.getPower());
    Note(log, ACTION_DEBUFF_CARD, from, target, from.getPower());
  }
  if (from.Is(Ability::StealAttack)) {
    // A full exchange: 3 against 7 becomes 7 against 3.
    double former = from.getAttack();
    from.setAttack(target.getAttack());
    target.setAttack(former);
    Note(log, ACTION_STEAL_ATTACK, from, target, ToInt(from.getAttack()), ToInt(target.getAttack()));
  }
  if (from.Is(Ability::StealAttackBonus)) StealAttackBonus(log, from, target);
}

void GameManager::StealAttackBonus(FightLog& log, UserPvpCard& thief, UserPvpCard& target) {
  // Only what lies above the original attack can be taken: at 7 with an original 4, the thief
  // gains 3 and the target falls back to 4.
  const double bonus = target.getAttack() - target.getAttackOri();
  if (!(bonus > 0)) return;
  thief.setAttack(thief.getAttack() + bonus);
  target.setAttack(target.getAttack() - bonus);

  // What the target's own ability gives it comes back at once.
  const std::int32_t lost = target.getHealthWithoutDamage() - target.getCurrentHealth();
  // All missing health counts, not only this hit's: with 12 of 20 left, 8 comes back.
  if (target.Is(Ability::AttackBoostDamage)) target.incAttack(lost);
  if (target.Is(Ability::AttackBoostDamagePower) && lost > 0) target.incAttack(target.getPower());
  if (target.Is(Ability::RoundAttack) && gameRound->getRound() == 1)
    target.setAttack(target.getAttackOri() * target.getCastSubPower() / 100);
  if (target.Is(Ability::DamageFewCards) && GameRound::getAlive(*enemyDeck) < GameRound::getAlive(*myDeck)) {
    // Tells checkOverweight that the boost is in place, so it doesn't add its own after the move.
    target.setCountCast(1);
    target.incAttack(ToInt(target.getAttack()));
  }
  Note(log, ACTION_STEAL_ATTACK, thief, target, ToInt(thief.getAttack()), ToInt(target.getAttack()));
}

void GameManager::selfAttack(FightLog& log, UserPvpCard& from, UserPvpCard& target, const Hit& hit) {
  // The self-hit passes through here again with the same card on both ends, and that comparison
  // ends the chain.
  if (!from.Is(Ability::AttackYourself) || &from == &target || from.isDead() || hit.IsFixed()) return;
  attackCard(log, from, from, {.baseHealth = Poisons(), .k = from.getCastSubPower()});
}
