/*
 * Builds one side of a fight, or copies it onto other decks, and provides the board views and log
 * entries that the rules use. Cards are held as plain pointers into the decks' store, so a copy
 * must redirect each of them.
 */
#include "fight/engine/GameManager.h"

#include <fmt/format.h>

namespace {

// One instance of each standard hook serves the sides of all fights that have no hook of their
// own.
CardCrit standardCrit;
SpellAction standardSpellAction;

constexpr std::size_t UsualEvents = 32;  // hits and deaths that a move rarely exceeds

}  // namespace

GameManager::GameManager(Deck& myDeck, Deck& enemyDeck, std::int64_t userId, std::int64_t timeOut, std::int64_t seed)
    : myDeck(&myDeck), enemyDeck(&enemyDeck) {
  if (!myDeck.IsComplete() || !enemyDeck.IsComplete())
    throw std::invalid_argument("a fight needs a card on each of the positions 1 to 4 of both sides");
  setUserId(userId);
  setTimeOut(timeOut);
  setSeed(seed);
  setCardCrit();
  setSpellAction();
  for (auto* list : {&attacked, &killed, &killedByLastMove}) list->reserve(UsualEvents);
}

// The member-wise copy still points at the source's cards, so the spells and card lists are
// translated to their counterparts in the new store. `enemyGame` and `gameRound` keep pointing at
// the source's until their setters are called.
GameManager::GameManager(const GameManager& other, Deck& myDeck, Deck& enemyDeck) : GameManager(other) {
  auto copyOf = [&](UserPvpCard* card) { return myDeck.Store()->Counterpart(*other.myDeck->Store(), card); };
  setMyDeck(myDeck);
  setEnemyDeck(enemyDeck);
  if (spellCard) spellCard = copyOf(spellCard)->AsSpell();
  for (UserPvpSpell*& spell : spellsPool) spell = copyOf(spell)->AsSpell();
  for (auto* list : {&attacked, &killed, &killedByLastMove}) {
    for (UserPvpCard*& card : *list) card = copyOf(card);
    // Copying a vector doesn't carry over its spare capacity, so it is reserved again.
    list->reserve(UsualEvents);
  }
}

std::array<std::array<UserPvpCard*, 2>, 4> GameManager::getCardMap() const {
  // The rows match the cells of getMyPosition and getEnemyPosition: own position 3 gives row 1 + 4
  // / 2 = 3 and column 0, which is mine[2].
  const auto &mine = myDeck->Places(), &enemy = enemyDeck->Places();
  return {{{enemy[2], enemy[3]}, {enemy[0], enemy[1]}, {mine[0], mine[1]}, {mine[2], mine[3]}}};
}

std::array<UserPvpCardPosition, 4> GameManager::getMyPositions() {
  return {getMyPosition(1), getMyPosition(2), getMyPosition(3), getMyPosition(4)};
}

std::array<UserPvpCardPosition, 4> GameManager::getEnemyPositions() {
  return {getEnemyPosition(1), getEnemyPosition(2), getEnemyPosition(3), getEnemyPosition(4)};
}

void GameManager::setCardCrit() { setCardCrit(&standardCrit); }
void GameManager::setSpellAction() { setSpellAction(&standardSpellAction); }

void GameManager::clearKilled() {
  // Swapping keeps the reserved memory of both lists. A second call without kills in between
  // leaves both empty.
  killedByLastMove.swap(killed);
  killed.clear();
}

void GameManager::setSpellCard(UserPvpSpell spell) { spellCard = &myDeck->Store()->Keep(std::move(spell)); }

void GameManager::setSpellsPool(std::vector<UserPvpSpell> spells) {
  spellsPool.clear();
  for (UserPvpSpell& spell : spells) spellsPool.push_back(&myDeck->Store()->Keep(std::move(spell)));
}

StatePvpLog& GameManager::Note(FightLog& log, std::int32_t act, const UserPvpCard& from, const UserPvpCard& to,
                               std::int32_t count, std::int32_t count2) const {
  // The reference lets the caller fill in further fields, but only until the next entry is
  // appended, which may move the log's memory.
  return log.emplace_back(gameRound->getCountStep(), from.getPosition(), from.getUserId(), act, to.getPosition(),
                          to.getUserId(), count, count2);
}

StatePvpLog& GameManager::NoteSide(FightLog& log, std::int32_t act, std::int32_t from, std::int64_t fromUserId,
                                   std::int64_t targetUserId, std::int32_t count) const {
  return log.emplace_back(gameRound->getCountStep(), from, fromUserId, act, 0, targetUserId, count);
}

void GameManager::setUnhiddenCard(FightLog& log, std::int32_t position) const {
  // The position must be 1 to 4, because the card pointer is dereferenced unchecked.
  if (const UserPvpCard& card = *getEnemyCard(position); card.isHidden()) Note(log, ACTION_UNHIDDEN, card);
}
