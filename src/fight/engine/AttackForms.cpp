/*
 * Breaks one attack up into its hits. AttackWith chooses the form by the attacker's ability, and
 * whatever has no form of its own ends in OrdinaryAttack. Damage is dealt through attackCard,
 * whose consequences can kill further cards, so the forms with a prepared list of targets look for
 * death right before each hit. Forms with several hits call checkCritical once, ahead of the
 * first.
 */
#include "fight/engine/GameManager.h"

// The forms that an attack can take.

void GameManager::AttackWith(std::int32_t from, UserPvpCard& attacker, const Positions& targets, FightLog& log) {
  switch (attacker.ability()) {
    case Ability::SwitchCards:
      // With fewer than two targets nothing happens; there is no ordinary attack instead.
      if (targets.size() >= 2) {
        UserPvpCard &first = *getEnemyCard(targets[0]), &second = *getEnemyCard(targets[1]);
        changeCardsPosition(first, second, false);
        Note(log, ACTION_SWITCH, first, second, 1);
      }
      return;
    case Ability::ChangeAttackHealth: return changeAttackHealth(log, targets, false);
    case Ability::Mana: return BurnMana(attacker, log);
    case Ability::HealAll:
      for (std::int32_t position : targets) healCard(log, attacker, *getEnemyCard(position), true);
      return;
    case Ability::RandomAll: return Volley(from, attacker, log);
    case Ability::Random: return WildVolley(attacker, log);
    case Ability::Aoe: return AttackEveryone(attacker, log);
    case Ability::IncreaseTargetsCount:
      // Below 4 the attacker strikes the chosen targets. afterMove raises its power step by step
      // until it gets here.
      if (attacker.getPower() >= 4) return AttackEveryone(attacker, log);
      break;
    case Ability::AttackCol: return AttackColumns(attacker, targets, log);
    default: break;
  }
  OrdinaryAttack(from, attacker, targets, log);
}

/// Some spells hit friends now and then.
bool GameManager::SpellTurnsOnItsSide(std::int32_t from) {
  // The probability is in percent and the draw in thousandths: 5 makes the draws from 0 to 49
  // count. Cards at other positions than 0 use up no random number.
  return from == 0 && getSpellFFProbability() >= 1 && nextRandomInt(1000) < getSpellFFProbability() * 10;
}

void GameManager::OrdinaryAttack(std::int32_t from, UserPvpCard& attacker, const Positions& chosen, FightLog& log) {
  Positions targets = chosen;
  if (targets.size() > 1) checkCritical(attacker);
  const bool friends = SpellTurnsOnItsSide(from);
  if (friends) {
    Positions alive;
    for (const UserPvpCard* card : *myDeck)
      if (!card->isDead()) alive.push_back(card->getPosition());
    // As many friends are asked for as enemies were chosen, drawn among the living only.
    targets = getRandomTargets(alive, static_cast<std::int32_t>(chosen.size()));
  }
  const bool poison = attacker.Is(Ability::AttackDamage) || attacker.Is(Ability::AttackDamageAll) || Poisons();
  for (std::int32_t position : targets) {
    UserPvpCard& card = friends ? *getMyCard(position) : *getEnemyCard(position);
    // The list was fixed before the first hit, so a card in it may have died since.
    if (!card.isDead()) attackCard(log, attacker, card, {.baseHealth = poison, .manyTargets = targets.size() > 1});
  }

  UserPvpSpell* spell = attacker.AsSpell();
  if (!spell || !spell->Is(Ability::Snowflake)) return;
  // These extra hits go to the enemy even if the main ones turned on friends. The reachable cards
  // are looked up each time, so one card can be hit twice and a dead one makes room for others.
  for (std::int32_t i = 0; i < spell->getTargetsRandom(); ++i) {
    Positions reachable = getTargets(from);
    for (std::int32_t position : getRandomTargets(reachable, 1)) {
      UserPvpCard& card = *getEnemyCard(position);
      if (!card.isDead()) attackCard(log, attacker, card, {.manyTargets = spell->getTargetsRandom() > 1});
    }
  }
}

void GameManager::AttackEveryone(UserPvpCard& attacker, FightLog& log) {
  checkCritical(attacker);
  // All places are uncovered before the first hit, so the log shows the whole side before any
  // damage.
  for (std::int32_t place = 1; place <= 4; ++place) setUnhiddenCard(log, place);
  for (std::int32_t position = 1; position <= 4; ++position) {
    UserPvpCard& card = *getEnemyCard(position);
    if (!card.isDead()) attackCard(log, attacker, card, {.baseHealth = Poisons(), .manyTargets = true});
  }
}

void GameManager::AttackColumns(UserPvpCard& attacker, const Positions& targets, FightLog& log) {
  checkCritical(attacker);
  for (std::int32_t target : targets) {
    // Positions 1 and 2 stand in front of 3 and 4: a column of 1 gives front 2 and back 4.
    const std::int32_t front = Column(target) + 1, back = front + 2;
    for (std::int32_t position : {front, back})
      if (const UserPvpCard& card = *getEnemyCard(position); !card.isDead()) Note(log, ACTION_UNHIDDEN, card);
    for (std::int32_t position : {front, back}) {
      UserPvpCard& card = *getEnemyCard(position);
      // The hit on the front card can have killed the one behind it.
      if (card.isDead()) continue;
      Note(log, ACTION_UNHIDDEN, card);
      attackCard(log, attacker, card, {.baseHealth = Poisons(), .manyTargets = true});
    }
  }
}

/// As many small hits as the attacker has attack, all on one side.
void GameManager::Volley(std::int32_t from, UserPvpCard& attacker, FightLog& log) {
  checkCritical(attacker);
  // Read once, so attack gained during the volley adds no hits. A fraction is dropped: 3.5 gives
  // three hits and stops at 0.5.
  double hits = attacker.getAttack();
  // One draw decides for the whole volley, unlike in WildVolley.
  const bool friends = SpellTurnsOnItsSide(from);
  for (; hits >= 1 && GameRound::getAlive(*enemyDeck) > 0; hits -= 1) {
    std::int32_t position = friends ? getRandomCardMy() : getRandomCardEnemy();
    // Position 0 means that no card was found.
    if (position == 0) return;
    attackCard(log, attacker, friends ? *getMyCard(position) : *getEnemyCard(position),
               {.hardDamage = 1, .manyTargets = true});
  }
}

/// The same with the side drawn for each hit: the attacker can hit itself.
void GameManager::WildVolley(UserPvpCard& attacker, FightLog& log) {
  checkCritical(attacker);
  for (double hits = attacker.getAttack(); hits >= 1 && GameRound::getAlive(*enemyDeck) > 0; hits -= 1) {
    const bool enemies = nextRandomInt(2) == 1;
    std::int32_t position = enemies ? getRandomCardEnemy() : getRandomCardMy();
    if (position == 0) return;
    attackCard(log, attacker, enemies ? *getEnemyCard(position) : *getMyCard(position),
               {.hardDamage = 1, .manyTargets = true});
  }
}

void GameManager::BurnMana(UserPvpCard& attacker, FightLog& log) {
  // Takes more than the power and at most the sub power: 2 and 5 give a draw from 0 to 2 and an
  // amount from 3 to 5. The sub power must be the larger one for the draw to have a range.
  std::int32_t extra = nextRandomInt(attacker.getCastSubPower() - attacker.getPower());
  std::int32_t amount = attacker.getPower() + extra + 1;
  enemyGame->decMana(amount);
  NoteSide(log, ACTION_MINUS_MANA, attacker.getPosition(), attacker.getUserId(), enemyGame->getUserId(), amount);
}
