#include "fight/engine/GameManager.h"

// Which cards can still move, and the ability that counts the living.

bool GameManager::IsWaitingForResurrection() const {
  return isCheckRes() && getResurrectCards() >= 1 && !isCanMoveAfterRes() && GameRound::getAlive(*myDeck) == 0;
}

/// Marks this side's cards that can move; answers how many have moved and are not stunned.
std::int32_t GameManager::checkMyCanMoves() {
  const bool enemyWaits = enemyGame->IsWaitingForResurrection();
  std::int32_t able = 0, done = 0;
  for (UserPvpCard* card : *myDeck) {
    const bool canMove =
        !card->isMoved() && !card->isDead() && (enemyWaits ? CanAttack(*card) : CanReachAnyone(*card));
    card->setCanMove(canMove);
    able += canMove;
    done += card->isMoved() && !card->isStunned() && card->getCardId() != 0;
    card->setSelfAttacked(false);
  }
  setCountMove(able + (IsWaitingForResurrection() ? getResurrectCards() : 0));
  return done;
}

std::int32_t GameManager::checkCanMoves(FightLog& log) {
  const std::int32_t done = checkMyCanMoves();
  std::int32_t able = 0;
  UserPvpCard* idle = nullptr;
  for (UserPvpCard* card : *enemyDeck) {
    const bool ready = !card->isMoved() && !card->isDead();
    card->setCanMove(ready && enemyGame->CanReachAnyone(*card));
    able += card->isCanMove();
    if (ready && !idle) idle = card;
    card->setSelfAttacked(false);
  }
  if (able == 0 && idle) {
    idle->setMoved(true);
    Note(log, ACTION_CANT_MOVE, *idle);
  }
  if (enemyGame->isCheckRes() && enemyGame->getResurrectCards() > 0 && GameRound::getAlive(*enemyDeck) == 0)
    able += enemyGame->getResurrectCards();
  enemyGame->setCountMove(able);
  return done;
}

void GameManager::checkOverWeights(FightLog& log) {
  for (UserPvpCard* card : myDeck->Places())
    if (card->Is(Ability::DamageFewCards)) checkOverweight(log, *card, *myDeck, *enemyDeck);
  for (UserPvpCard* card : enemyDeck->Places())
    if (card->Is(Ability::DamageFewCards)) checkOverweight(log, *card, *enemyDeck, *myDeck);
}

/// A card that is stronger while its side is outnumbered; its cast counter tells whether it is now.
void GameManager::checkOverweight(FightLog& log, UserPvpCard& card, const Deck& own, const Deck& other) {
  if (card.isDead()) return;
  const bool outnumbered = GameRound::getAlive(own) < GameRound::getAlive(other);
  const std::int32_t power = card.getPower();
  if (outnumbered && card.getCountCast() == 0) {
    card.setCountCast(1);
    card.incAttack(power);
  } else if (!outnumbered && card.getCountCast() != 0) {
    card.setCountCast(0);
    card.decAttack(power);
  } else {
    return;
  }
  card.setHidden(false);
  Note(log, ACTION_UNHIDDEN, card);
  Note(log, outnumbered ? ACTION_BUFF_CARD : ACTION_DEBUFF_CARD, card, power);
}
