/*
 * Passes the turn between the two sides, works out the time left for a move and adds mana. The
 * turn is held by both sides, so changeTurn() sets them to opposite values together with their
 * spell cards. Times are in milliseconds, while the constants are in seconds.
 */
#include "fight/engine/GameManager.h"

// Whose turn it is, how long a move may last, and mana.

FightLog GameManager::checkState() {
  FightLog log;
  checkState(log);
  return log;
}

void GameManager::checkState(FightLog& log) {
  gameRound->checkRound(log, *this, *enemyGame);
  // Comes after the round check; an enemy without moves gives the turn to this side.
  if (enemyGame->getCountMove() == 0) changeTurn(true);
}

void GameManager::changeTurn(bool toMe) {
  setMyTurn(toMe);
  enemyGame->setMyTurn(!toMe);
  if (spellCard) spellCard->setCanMove(toMe);
  if (enemyGame->spellCard) enemyGame->spellCard->setCanMove(!toMe);
}

std::int64_t GameManager::getTimeToMove() const {
  return getTimeToMove((gameRound->isWithoutCoolDown() ? TIME_TO_MOVE_LESS : getTimeOut()) * 1000);
}

std::int64_t GameManager::getTimeToMove(std::int64_t allowance) const {
  // The first moves include the time for choosing a spell.
  if (gameRound->getCountStep() == 0) allowance += timeToSpell + TIME_TO_START * 1000;
  // The second move gets the spell time too, if this side has a spell.
  if (gameRound->getCountStep() == 1 && timeToSpell > 0 && spellCard) allowance += timeToSpell;
  return allowance - getTimeFromMove();
}

std::int64_t GameManager::getTimeToSpell() const {
  return std::max<std::int64_t>(0,
                                gameRound->getStartTime() - gameRound->getCurrentTime() + TIME_TO_SPELL_CLIENT * 1000);
}

FightLog GameManager::addMana(std::int32_t mana) {
  FightLog log;
  incMana(mana);
  if (spellCard) spellCard->setCanMove(true);
  NoteSide(log, ACTION_ADD_MANA, 0, getUserId(), getUserId(), mana);
  gameRound->incCountStep();
  return log;
}
