/*
 * Carries out the skills that cost a side its own cards or fill the places of its dead. Positions
 * in the target lists are places on the caster's side. A death here is a flag, a credit to the
 * enemy and a log entry, followed by afterKill(); new cards then go through resurrectCard() or
 * respawnCard(). KillForSummon() gets its replacement from SpellAction::reSpawnCard(), which also
 * moves the spell's queue of cards on.
 */
#include "fight/engine/GameManager.h"

// Skills that take the life of own cards, or bring dead ones back.

/// A card dies without a hit; the other side gets the credit, by the level of the card named.
void GameManager::Sacrifice(UserPvpCard& card, const UserPvpCard& credited) {
  // Sets only the flag and the credit; the log entry and afterKill() are left to the caller.
  card.setDead(true);
  enemyGame->incSumLevelKilledCards(credited.getLevel());
}

void GameManager::DieForTheTeam(UserPvpCard& caster, FightLog& log) {
  for (UserPvpCard* card : myDeck->Places()) {
    // The caster is still alive at this point, so it is left out by its position.
    if (card->isDead() || card->getPosition() == caster.getPosition()) continue;
    card->incAttack(caster.getPower());
    card->setHidden(false);
    Note(log, ACTION_UNHIDDEN, *card);
    Note(log, ACTION_BUFF_CARD, caster, *card, caster.getPower());
  }
  Sacrifice(caster, caster);
  addKilled(caster);
  Note(log, ACTION_KILL, caster);
  afterKill(log, caster, caster);
}

void GameManager::DieForHealth(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  for (std::int32_t position : targets) {
    UserPvpCard& card = *getMyCard(position);
    // Current health and health grow together: 5 of 12 with power 4 becomes 9 of 16.
    card.setCurrentHealth(card.getCurrentHealth() + caster.getPower());
    card.incHealth(caster.getPower());
    card.setHidden(false);
    Note(log, ACTION_UNHIDDEN, card);
    Note(log, ACTION_SET_MAX_HEALTH, caster, card, caster.getPower());
    addKilled(caster);
  }
  Sacrifice(caster, caster);
  Note(log, ACTION_KILL, caster);
  afterKill(log, caster, caster);
}

void GameManager::AbsorbAttack(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  std::int32_t absorbed = 0;
  for (std::int32_t position : targets) {
    UserPvpCard& card = *getMyCard(position);
    absorbed = ToInt(card.getAttack());
    card.setDead(true);
    card.setHidden(false);
    addKilled(card);
    Note(log, ACTION_UNHIDDEN, card);
    Note(log, ACTION_KILL, caster, card);
  }
  caster.setPower(0);
  caster.incAttack(absorbed);
  enemyGame->incSumLevelKilledCards(caster.getLevel());
  Note(log, ACTION_BUFF_CARD, caster, absorbed);
  Note(log, ACTION_CHANGE_POWER, caster);
  // An empty list has no front card to read, hence the check.
  if (!targets.empty()) afterKill(log, caster, *getMyCard(targets.front()));
}

void GameManager::KillForDamage(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  for (std::int32_t position : targets) {
    UserPvpCard& victim = *getMyCard(position);
    Sacrifice(victim, victim);
    // The log tells the spell first, then the hits, then the death, although the victim is already
    // marked dead.
    Note(log, ACTION_SPELL, caster, victim);
    for (std::int32_t place = 1; place <= 4; ++place) setUnhiddenCard(log, place);
    for (UserPvpCard* card : enemyDeck->Places()) {
      if (card->isDead()) continue;
      attackCard(log, caster, *card,
                 {.baseHealth = Poisons(), .hardDamage = ToInt(victim.getAttack() * 0.5), .manyTargets = true});
    }
    Note(log, ACTION_KILL, caster, victim);
    afterKill(log, victim, victim);
  }
}

void GameManager::KillForSummon(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  for (std::int32_t position : targets) {
    UserPvpCard& victim = *getMyCard(position);
    Sacrifice(victim, victim);
    Note(log, ACTION_KILL, caster, victim);
    // The cards to summon are those of the side's spell, whichever card casts.
    std::optional<UserPvpCard> summoned;
    if (spellCard && spellAction) summoned = spellAction->reSpawnCard(*this, *spellCard, position);
    // Has to run before resurrectCard() puts another card on this place. If nothing was summoned,
    // the dead card stays there.
    afterKill(log, victim, victim);
    if (!summoned) continue;
    summoned->setPosition(position);
    resurrectCard(*summoned, ACTION_SPELL_RESURRECT, log);
  }
}

void GameManager::DieToRevive(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  Sacrifice(caster, caster);
  Note(log, ACTION_KILL, caster);
  afterKill(log, caster, caster);
  for (std::int32_t position : targets)
    if (UserPvpCard& card = *getMyCard(position); card.isDead()) respawnCard(log, caster, card, true);
}

void GameManager::RaiseSkeletons(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  for (std::int32_t position : targets) {
    const UserPvpCard& card = *getMyCard(position);
    // The same rule as for revivals in getFriendlyTargets(): a Fenix that can still cast keeps its
    // place.
    if (!card.isDead() || (card.Is(Ability::Fenix) && card.isCanCast())) continue;
    UserPvpCard skeleton = getSkeleton(caster);
    skeleton.setPosition(position);
    resurrectCard(skeleton, ACTION_RESURRECT_SKELETON, log);
  }
  caster.setPower(0);
  Note(log, ACTION_CHANGE_POWER, caster);
}

// The front row (places 1 and 2) gets the first card of the queue and the back row the second; a
// single card serves both. The queue then moves on by two, or by one if it holds one card: from A
// B C D, place 3 gets B and C D A B remains. An empty queue gives nothing.
std::optional<UserPvpCard> SpellAction::reSpawnCard(GameManager&, UserPvpSpell& spell, std::int32_t position) {
  std::vector<UserPvpCard>& cards = spell.getRespawnCard();
  if (cards.empty()) return {};
  UserPvpCard chosen = cards[position < 3 || cards.size() == 1 ? 0 : 1];
  chosen.setPosition(position);
  const int turns = cards.size() > 1 ? 2 : 1;
  for (int i = 0; i < turns; ++i) {
    // The used card returns to the end as a fresh copy, so the queue never runs out.
    cards.push_back(cards.front().Snapshot());
    cards.erase(cards.begin());
  }
  return chosen;
}
