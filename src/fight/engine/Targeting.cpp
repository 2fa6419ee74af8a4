/*
 * Finds the places that a card or spell may act on, checks chosen targets against them and draws
 * random ones. Places 1 and 2 are the front row, 3 and 4 the back row behind them. checkTargets()
 * asks the same two methods that list the targets, so a rule changed there also changes which
 * moves are accepted. CanAttack() answers the reach question without a list and has to stay in
 * step with setTargets().
 */
#include "fight/engine/GameManager.h"

// Which cards a card may act on.

void GameManager::setTargets(const UserPvpCard& from, Positions& targets, std::int32_t column) const {
  // A card in the back row reaches over the living card in front of it.
  std::int32_t distance = from.getPosition() > 2 && !getMyCard(from.getPosition() - 2)->isDead() ? 1 : 0;
  // Dead enemies take up no distance. With range 2, a card behind a living one reaches the front
  // enemy at distance 2 but not the one behind it at 3; if the front enemy is dead, the back one
  // is at 2.
  for (std::int32_t position : {column + 1, column + 3}) {
    if (getEnemyCard(position)->isDead()) continue;
    if (++distance <= from.getBaseRange()) targets.push_back(position);
  }
}

Positions GameManager::getTargets(std::int32_t from) const {
  Positions targets;
  const UserPvpCard* source = Mover(from);
  if (!source) return targets;

  if (from != 0) {
    std::int32_t column = Column(from);
    if (source->getAttackType() != 1 && source->getAttackType() != 2) return targets;
    setTargets(*source, targets, column);
    // Type 2 strikes in both columns; type 1 turns to the other one only when nothing in its own
    // is within reach.
    if (source->getAttackType() == 2 || targets.empty()) setTargets(*source, targets, 1 - column);
    return targets;
  }

  if (source->isCanCast() && !source->Is(Ability::AttackAll) && !source->Is(Ability::HealAll)) return targets;
  for (const UserPvpCard* card : *enemyDeck) {
    if (card->isDead()) continue;
    if (source->Is(Ability::ChangeAttackHealth) && card->Is(Ability::AttackTarget)) continue;
    if (SpeaksOfHeal(source->ability()) && (card->IsAtFullHealth() || card->isHidden())) continue;
    targets.push_back(card->getPosition());
  }
  // A swap needs two cards, so a single one is no target at all.
  if (source->Is(Ability::SwitchCards) && targets.size() < 2) targets.clear();
  return targets;
}

Positions GameManager::getFriendlyTargets(std::int32_t from) const {
  Positions targets;
  const UserPvpCard* source = Mover(from);
  if (!source || !source->isCanCast() || !IsFriendlyCast(source->ability())) return targets;

  if (IsRevival(source->ability())) {
    // Revivals look for dead cards only, and pass over a Fenix that can still cast.
    for (const UserPvpCard* card : myDeck->Places())
      if (card->isDead() && !(card->Is(Ability::Fenix) && card->isCanCast())) targets.push_back(card->getPosition());
    return targets;
  }

  auto suits = [&](const UserPvpCard& card) {
    if (card.isDead()) return false;
    switch (source->ability()) {
      case Ability::AttackBoostDead:
      case Ability::AttackBoostAbsorbCard:
      case Ability::IncreaseTeamAttack:
      case Ability::PoisonChange:
        // These skills can't be used on the caster itself, which is known by its card id and
        // place.
        if (card.getCardId() == source->getCardId() && card.getPosition() == source->getPosition()) return false;
        return !source->Is(Ability::PoisonChange) || !card.IsAtFullHealth() || card.getDamage() != 0;
      case Ability::Heal:
      case Ability::HealAll:
      case Ability::HealAoe:
      case Ability::HealMy: return !card.IsAtFullHealth();
      case Ability::Shield: return !card.isShield();
      case Ability::ChangeAttackHealth: return !card.Is(Ability::AttackTarget);
      // A card that already has a critical factor can't be boosted again.
      case Ability::CriticalBoost: return card.getCritK() == 0 && card.getEvolution() != 0;
      default: return true;
    }
  };
  for (const UserPvpCard* card : myDeck->Places())
    if (suits(*card)) targets.push_back(card->getPosition());
  if (source->Is(Ability::SwitchCards) && targets.size() < 2) targets.clear();
  return targets;
}

/// Whether getTargets() of a card on the board would hold anyone: the nearest living card of a column is always at the
/// same distance.
bool GameManager::CanAttack(const UserPvpCard& card) const {
  const UserPvpCard& front = *myDeck->Places()[Column(card.getPosition())];
  const bool covered = !front.isDead(), behind = card.getPosition() > 2;
  // The comparison is with 0 or 1: an uncovered card needs a range of at least 1, one behind a
  // living card at least 2.
  const bool reaches = card.getBaseRange() > (covered & behind);
  const bool strikes = card.getAttackType() == 1 || card.getAttackType() == 2;
  return reaches & strikes & (GameRound::getAlive(*enemyDeck) > 0);
}

bool GameManager::checkUnique(const Positions& targets) {
  for (const std::int32_t& position : targets)
    if (std::find(targets.begin(), &position, position) != &position) return false;
  return true;
}

// `from` must name an existing mover. An empty list passes except for a swap, and repeated places
// are left to checkUnique().
bool GameManager::checkTargets(std::int32_t from, const Positions& targets, bool my) const {
  if (Mover(from)->Is(Ability::SwitchCards) && targets.size() != 2) return false;
  const Positions allowed = my ? getFriendlyTargets(from) : getTargets(from);
  return std::ranges::all_of(targets, [&](std::int32_t position) { return allowed.Contains(position); });
}

Positions GameManager::getRandomTargets(Positions& targets, std::int32_t countTargets) {
  auto count = static_cast<std::int32_t>(targets.size());
  // Shuffles the caller's own list from the end, drawing count - 1 numbers however many targets
  // are wanted; 4 targets take 3 draws. The first ones are then chosen, or all if there are fewer.
  for (std::int32_t i = count - 1; i > 0; --i) {
    std::int32_t other = nextRandomInt(i + 1);
    std::swap(targets[i], targets[other]);
  }
  Positions chosen;
  for (std::int32_t i = 0; i < std::min(countTargets, count); ++i) chosen.push_back(targets[i]);
  return chosen;
}
