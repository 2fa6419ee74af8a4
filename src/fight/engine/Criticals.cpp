/*
 * Decides whether an action is critical, either by a plain roll or by spreading criticals over a
 * player's actions. checkCritical marks the card with the result, and checkKilled reads that mark
 * or asks for a check itself. A check can move the card's step counters, so an extra call shifts
 * later criticals.
 */
#include <cmath>

#include "fight/engine/GameManager.h"

// When an action is critical.

bool CardCrit::check(UserPvpCard& card, GameManager& game) {
  if (card.getUserId() == 0) return game.nextRandomDouble() * 100 <= card.getCriticalChance();
  if (game.isFirstCrit()) {
    game.setFirstCrit(false);
    return true;
  }
  const bool faster = card.getCritK() > 0;
  if (card.getCritStep() == 0 || (faster && card.getCritStepAdv() == 0)) {
    // A new stretch of actions with one critical in it. The whole of a very long stretch wraps, as on every client.
    double period = static_cast<std::int32_t>(ToLong(std::round(100 / card.getCriticalChance() * 1000))) / 1000.0;
    std::int32_t place = game.nextRandomInt(ToInt(period));
    // With a chance of 25 the period is 4. From a precursor of 0, a place of 1 sets the step to 2,
    // so the second action is critical, and the 2 actions left over delay the next stretch as its
    // precursor.
    card.setCritStep(card.getPrecursor() + place + 1);
    if (faster) card.setCritStepAdv(card.getCritStep() / card.getCritK());
    card.setPrecursor(period - place - 1);
  }
  if (card.getCritStep() < 1) return false;
  card.setCritStep(card.getCritStep() - 1);
  if (faster) card.setCritStepAdv(card.getCritStepAdv() - 1);
  if (card.getCritStep() >= 1 && !(faster && card.getCritStepAdv() < 1)) return false;
  // If the faster count ended first, the steps still open are added to the wait before the next
  // stretch.
  card.setPrecursor(card.getPrecursor() + card.getCritStep());
  card.setCritStep(0);
  card.setCritStepAdv(0);
  return true;
}

bool GameManager::checkCriticalChance(UserPvpCard& card) {
  if (!cardCrit) return false;
  bool critical = cardCrit->check(card, Side(card));
  // Saved even without a critical, as the counters may have moved.
  cardCrit->save(card);
  return critical;
}

void GameManager::checkCritical(UserPvpCard& card) {
  if (!(card.getCriticalChance() > 0)) return;
  if (card.CriticalIs(Ability::Damage) && checkCriticalChance(card)) card.setCrit(true);
  if (card.CriticalHeals() && checkCriticalChance(card)) card.setCrit(true);
}

void GameManager::checkCriticalTask(GameManager& game, Ability kind, std::int32_t amount) const {
  if (CardCrit* hook = game.getCardCrit()) hook->checkTask(game.getUserId(), WordOf(kind), amount);
}

void GameManager::checkQuest(GameManager& game, std::string_view quest, std::int32_t value) const {
  if (QuestCheck* hook = game.getQuestCheck()) hook->checkQuest(quest, value);
}
