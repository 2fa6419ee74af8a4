#include "fight/engine/GameManager.h"

// Cards that hand out shields after the fact: the templar to itself when its team was attacked, the monk to its team
// when it dies.

void GameManager::templarShield(FightLog& log, bool ignoreEnemyTemplar) {
  if (getAttacked().empty()) return;
  if (!ignoreEnemyTemplar)
    for (UserPvpCard* card : enemyDeck->Places())
      if (card->Is(Ability::Templar)) templar(log, *card);
  for (UserPvpCard* card : myDeck->Places())
    if (card->Is(Ability::Templar)) templar(log, *card);
}

void GameManager::templar(FightLog& log, UserPvpCard& card) {
  if (card.isDead()) return;
  for (const UserPvpCard* other : getAttacked()) {
    if (other == &card || other->getUserId() != card.getUserId() || other->isSelfAttacked()) continue;
    applyTemplarShield(log, card);
    return;
  }
}

void GameManager::applyTemplarShield(FightLog& log, UserPvpCard& card) {
  if (card.getCountCast() < 0) {
    card.setCountCast(0);  // it has only just become a templar
    return;
  }
  card.setShield(true);
  card.setHidden(false);
  Note(log, ACTION_UNHIDDEN, card);
  Note(log, ACTION_SHIELD, card);
  checkQuest(*enemyGame, "shield", 1);
}

void GameManager::monkShield(FightLog& log) {
  for (const UserPvpCard* monk : getKilled()) {
    if (!monk->Is(Ability::ShieldAfterDead)) continue;
    GameManager& side = Side(*monk);
    for (UserPvpCard* card : side.myDeck->Places()) {
      if (card->isDead()) continue;
      card->setShield(true);
      card->setHidden(false);
      Note(log, ACTION_UNHIDDEN, *card);
      Note(log, ACTION_SHIELD, *card);
      checkQuest(side, "shield", 1);
    }
  }
}
