#include "fight/engine/GameManager.h"

// Which cards can still move, and the ability that counts the living.

bool GameManager::IsWaitingForResurrection() const {
  return isCheckRes() && getResurrectCards() >= 1 && !isCanMoveAfterRes() && GameRound::getAlive(*myDeck) == 0;
}

/// Whether a card of this side can still move in this round. This is asked for every card after every move, and the
/// answers are hard to foresee: hence the plain arithmetic in place of conditions.
bool GameManager::IsAble(const UserPvpCard& card, bool mayCast) const {
  const bool moved = card.isMoved(), dead = card.isDead(), attacks = CanAttack(card);
  const bool ready = !moved & !dead;
  if (ready & !attacks) return mayCast && !getFriendlyTargets(card.getPosition()).empty();
  return ready;
}

/// Marks this side's cards that can move; answers how many have moved and are not stunned.
std::int32_t GameManager::checkMyCanMoves() {
  const bool enemyWaits = enemyGame->IsWaitingForResurrection();
  std::int32_t able = 0, done = 0;
  for (UserPvpCard* card : *myDeck) {
    card->setCanMove(IsAble(*card, !enemyWaits));
    able += card->isCanMove();
    const bool moved = card->isMoved(), stunned = card->isStunned();
    done += moved & !stunned & (card->getCardId() != 0);
    card->setSelfAttacked(false);
  }
  setCountMove(able + (IsWaitingForResurrection() ? getResurrectCards() : 0));
  return done;
}

std::int32_t GameManager::checkCanMoves(FightLog& log) {
  const std::int32_t done = checkMyCanMoves();
  std::int32_t able = 0;
  for (UserPvpCard* card : *enemyDeck) {
    card->setCanMove(enemyGame->IsAble(*card, true));
    able += card->isCanMove();
    card->setSelfAttacked(false);
  }
  if (able == 0) {
    auto idle = std::ranges::find_if(*enemyDeck, [](auto* card) { return !card->isMoved() && !card->isDead(); });
    if (idle != enemyDeck->end()) {
      (*idle)->setMoved(true);
      Note(log, ACTION_CANT_MOVE, **idle);
    }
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
