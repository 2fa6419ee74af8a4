/*
 * Changes what a card is in the middle of a fight. After deaths, alchemist goes through both decks
 * and hands the cards with ChangeAfterKill to changeCard, which picks a dead card of the same
 * owner; replaceCard then takes over its ability, logs the change and adds the bonuses that depend
 * on lost health. respawnCard goes the other way: it puts a card back to its original numbers and
 * drops what it had taken over. In both, the ability must be settled before the bonuses, because
 * they are chosen by the ability the card has by then.
 */
#include "fight/engine/GameManager.h"

// Cards that turn into others, and cards that come back from the dead.

/// Every living alchemist becomes a card of its own side that died in this move.
void GameManager::alchemist(FightLog& log) {
  if (getKilled().empty()) return;
  for (const Deck* deck : {enemyDeck, myDeck})
    for (UserPvpCard* card : deck->Places())
      if (card->Is(Ability::ChangeAfterKill)) changeCard(log, *card);
}

// The lowest original health wins: of dead cards with 5, 3 and 3, the two threes are left and
// their places decide. Without a dead card of the same owner nothing changes.
void GameManager::changeCard(FightLog& log, UserPvpCard& card) {
  if (card.isDead()) return;
  UserPvpCard* choice = nullptr;
  for (UserPvpCard* dead : getKilled()) {
    if (dead->getUserId() != card.getUserId()) continue;
    if (!choice || dead->getHealthOri() < choice->getHealthOri()) {
      choice = dead;
    } else if (dead->getHealthOri() == choice->getHealthOri()) {
      // Among equals the killer's column decides from which end the dead are taken.
      const UserPvpCard* killer = dead->getCardKiller();
      // No known killer counts as place 1. A killer at 0, the spell card, favours neither end, so
      // the first one found stays.
      std::int32_t place = killer ? killer->getPosition() : 1;
      bool fromTheFront = place == 1 || place == 3, fromTheBack = place == 2 || place == 4;
      if ((fromTheFront && dead->getPosition() < choice->getPosition()) ||
          (fromTheBack && dead->getPosition() > choice->getPosition()))
        choice = dead;
    }
  }
  if (choice) replaceCard(log, card, *choice);
}

void GameManager::replaceCard(FightLog& log, UserPvpCard& card, UserPvpCard& other) {
  // Has to be read before setCard overwrites it; the last test of this method needs the old
  // ability.
  const Ability former = card.ability();
  card.setCard(other);
  card.setHidden(false);
  Note(log, ACTION_UNHIDDEN, card, card.getPower());
  Note(log, ACTION_CHANGE_CARD, card, other, card.getPower(), card.getChangeCardId());
  if (!other.Is(Ability::None) && !other.Is(Ability::Zombie) && !other.Is(Ability::AttackBoostHealth))
    gameRound->deBuffCard(log, card, 1, 0, getTournamentType());

  // Measured against the maximum before poison, so poison counts as lost: 10 health with 2 poison
  // and 8 left gives 2, though IsAtFullHealth would say yes.
  const std::int32_t lost = card.getHealthWithoutDamage() - card.getCurrentHealth();
  switch (card.ability()) {
    case Ability::AttackBoostDamage:
      card.incAttack(lost);
      Note(log, ACTION_BUFF_CARD, card, lost);
      break;
    case Ability::AttackBoostDamagePower:
      if (lost <= 0) break;
      card.incAttack(card.getPower());
      Note(log, ACTION_BUFF_CARD, card, card.getPower());
      break;
    case Ability::AttackBoostHealth: {
      if (lost > 0) break;
      double attack = card.getAttack();
      card.incAttack(attack);
      Note(log, ACTION_BUFF_CARD, card, ToInt(attack));
      break;
    }
    case Ability::DamageFewCards: card.setCountCast(0); break;
    case Ability::AttackBoostAbsorbCard:
    case Ability::IncreaseTargetsCount: card.setPower(1); break;
    default: break;
  }
  // Some abilities would otherwise already answer the very move that brought them.
  if ((former == Ability::ChangeAfterKill && card.Is(Ability::Templar)) ||
      (former == Ability::ChangeAfterKillSelf &&
       (card.Is(Ability::HealAfterMove) || card.Is(Ability::IncreaseTargetsCount))))
    card.setCountCast(-1);
}

void GameManager::respawnCard(FightLog& log, UserPvpCard& from, UserPvpCard& target, bool moved) {
  // Whole points only: an original health of 15 at 50 percent comes back with 7.
  const std::int32_t health = target.getHealthOri() * from.getCastSubPower() / 100;
  target.setAttack(target.getAttackOri());
  target.setHealth(target.getHealthOri());
  target.setPower(target.getPowerOri());
  Note(log, ACTION_CHANGE_POWER, target, target.getPower());
  target.setDamage(0);
  target.setCurrentHealth(health);
  target.setCountCast(0);
  const bool wasChanger =
      target.abilityOri() == Ability::ChangeAfterKill || target.abilityOri() == Ability::ChangeAfterKillSelf;
  // A Fenix that began as a changer stays a Fenix; other cards return to the ability they started
  // with.
  if (!(target.Is(Ability::Fenix) && wasChanger)) target.setCastType(target.abilityOri());
  target.setTargetsCount(target.getTargetsCountOri());
  // Asked before setMoved below, so a card that had not acted yet is stunned even when the caller
  // passes moved.
  if (!target.isMoved()) target.setStunned(true);
  if (moved) {
    target.setCanMove(false);
    target.setMoved(true);
  }
  target.setDead(false);
  target.setShield(false);
  Note(log, ACTION_RESPAWN_CARD, from, target, health);

  // The log gets the difference, which can be negative: 6 attack at 150 percent becomes 9 and logs
  // 3, at 50 percent it becomes 3 and logs -3.
  if (target.Is(Ability::RoundAttack) && gameRound->getRound() == 1) {
    std::int32_t attack = target.getAttackOri() * target.getCastSubPower() / 100;
    target.setAttack(attack);
    Note(log, ACTION_BUFF_CARD, target, attack - target.getAttackOri());
  }
  if (moved) Note(log, ACTION_CANT_MOVE, from, target, health);
  // Attack went back to its original value above, so this bonus doesn't pile up on one from before
  // the death.
  const std::int32_t lost = target.getHealthWithoutDamage() - target.getCurrentHealth();
  if (target.Is(Ability::AttackBoostDamage)) {
    target.incAttack(lost);
    Note(log, ACTION_BUFF_CARD, target, lost);
  }
  if (target.Is(Ability::AttackBoostDamagePower) && lost > 0) {
    target.incAttack(target.getPower());
    Note(log, ACTION_BUFF_CARD, target, target.getPower());
  }
  checkOverWeights(log);

  if (target.getChangeCardId() > 0 && (!target.Is(Ability::Fenix) || !target.isCanCast())) {
    // The ability that it had taken over is gone.
    target.setCanCast(false);
    // This makes isCanCast answer no: it compares the count of casts with this number and doesn't
    // read the flag set just above.
    target.setCastMaxTimes(0);
    target.setCastPower(0);
    target.setCastSubPower(0);
    target.setCastTargetsCount(0);
    target.setTargetsCount(1);
    target.setFilter("range");
    target.setPower(0);
    target.setChangeCardId(0);
  }
  if (target.Is(Ability::Fenix)) {
    target.setCountCast(0);
    Note(log, ACTION_CHANGE_POWER, target, 1);
  }
}
