#include "fight/engine/GameManager.h"

/// Two cards of one side change places; the places keep their order in a walk over the deck.
void GameManager::changeCardsPosition(UserPvpCard& from, UserPvpCard& target, bool my) {
  Deck& deck = my ? *myDeck : *enemyDeck;
  const std::int32_t first = from.getPosition(), second = target.getPosition();
  deck.Put(first, &target);
  deck.Put(second, &from);
  from.setPosition(second);
  target.setPosition(first);
}

void GameManager::changeAttackHealth(FightLog& log, const Positions& targets, bool my) {
  for (std::int32_t position : targets) {
    UserPvpCard& card = my ? *getMyCard(position) : *getEnemyCard(position);
    // The log names this side's spell as the source, whichever card did it.
    auto note = [&](std::int32_t act, std::int32_t count) -> StatePvpLog& {
      StatePvpLog& entry = NoteSide(log, act, 0, getUserId(), card.getUserId(), count);
      entry.target = card.getPosition();
      return entry;
    };
    if (!my && card.isShield()) {
      card.setShield(false);
      note(ACTION_UNSHIELD, 0);
      continue;
    }
    const std::int32_t health = card.getCurrentHealth(), attack = ToInt(card.getAttack());
    card.setAttack(health);
    card.setCurrentHealth(attack);
    card.setHealth(attack);
    note(ACTION_SWITCH_STATS, attack).count2 = health;
    if (attack >= 1) continue;

    if (card.isShield()) {
      card.setShield(false);
      Note(log, ACTION_UNSHIELD, card);
    }
    addKilled(card);
    card.setDead(true);
    enemyGame->incSumLevelKilledCards(card.getLevel());
    Note(log, ACTION_KILL, card);
    afterKill(log, card, card);
  }
}
