/*
 * Puts a card onto one of a side's four places during a fight, fits cards to the rules of the
 * tournament, and builds the skeletons that a necromancer raises. The short resurrectCard() only
 * opens a log for the full one, which keeps the card in the deck's store, settles its numbers,
 * places it, logs it and then lets both sides check their moves. The numbers have to be final
 * before the log entry takes its snapshot.
 */
#include <cmath>

#include "fight/engine/GameManager.h"

// Cards that come back onto the board, and what a tournament makes of them.

std::optional<FightLog> GameManager::resurrectCard(const UserPvpCard& card) {
  FightLog log;
  if (!resurrectCard(card, ACTION_RESURRECT, log)) return {};
  return log;
}

// The position comes from the given card, so the caller sets it first; outside 1 to 4 nothing is
// changed or logged.
bool GameManager::resurrectCard(const UserPvpCard& given, std::int32_t action, FightLog& log) {
  const std::int32_t position = given.getPosition();
  if (position < 1 || position > 4) return false;
  const UserPvpCard& old = *getMyCard(position);
  const bool wasMyTurn = myTurn, byPlayer = action == ACTION_RESURRECT;
  // Only the player's own resurrection uses up the counter; skills and spells raise cards without
  // touching it.
  if (byPlayer) setResurrectCards(getResurrectCards() - 1);

  UserPvpCard& card = myDeck->Store()->Keep(given);
  card.setCurrentHealth(card.Is(Ability::Zombie) ? card.getPower() : card.getHealth());
  if (card.Is(Ability::AttackBoostHealth) && card.IsAtFullHealth()) {
    double attack = card.getAttack();
    card.setAttack(attack + attack);
    // The attack doubles but the entry holds only the gain: 7 becomes 14 and is logged as 7.
    Note(log, ACTION_BUFF_CARD, card, ToInt(attack));
  }
  tournamentCardProcessing(card, getTournamentType());
  if (gameRound->getRound() == 1 && card.Is(Ability::RoundAttack))
    card.setAttack(card.getCastSubPower() * card.getAttackOri() / 100);
  // `old` is still the card that this one replaces, and if it had not moved yet, the newcomer
  // starts stunned.
  if (!old.isMoved()) card.setStunned(true);
  card.setMoved(!isCanMoveAfterRes());
  card.setHidden(isHideCardAfterRes() && card.getCardId() != SKELETON_ID);

  myDeck->Put(position, &card);
  StatePvpLog& entry = NoteSide(log, action, position, getUserId(), getUserId());
  entry.target = position;
  // The entry shows the card as it was now, and keeps the fight's cards alive for as long as it is kept itself.
  entry.userPvpCard = {myDeck->Store(), &myDeck->Store()->Keep(card.Snapshot())};
  checkOverWeights(log);
  if (card.isShield()) Note(log, ACTION_SHIELD, card);

  // If revived cards wait before they move, the enemy's check is held back until four cards live
  // or the player has no resurrections left.
  if (!isCheckRes() || isCanMoveAfterRes()) {
    checkMyCanMoves();
  } else if (GameRound::getAlive(*myDeck) >= 4 || (byPlayer && getResurrectCards() <= 0)) {
    enemyGame->checkCanMoves(log);  // nobody more will come, so the fight goes on
  }
  // A card raised by a skill ends here, so it doesn't count as a step of its own.
  if (!byPlayer) return true;

  gameRound->incCountStep();
  checkState(log);
  enemyGame->checkState(log);
  if (myTurn != wasMyTurn && !gameRound->isFinish()) NoteSide(log, ACTION_CHANGE_TURN, 0, getUserId(), getUserId());
  return true;
}

void GameManager::tournamentCardProcessing(UserPvpCard& card, std::int32_t tournamentType) {
  switch (tournamentType) {
    case 1:
    case 2:
      // Each of these two tournaments favours one kind of fighter.
      if ((tournamentType == 1) != (card.getBaseRange() >= 2)) return;
      // Rounded up, so 7 becomes 11.
      card.setAttackOri(ToInt(std::ceil(card.getAttackOri() * 1.5)));
      card.setAttack(std::ceil(card.getAttackWithoutBonus() * 1.5));
      return;
    case 3: {
      // Two thirds, rounded: 20 becomes 13.
      auto twoThirds = [](double value) { return ToInt(std::round((value + value) / 3)); };
      card.setCurrentHealth(twoThirds(card.getCurrentHealth()));
      const std::int32_t lost = card.getHealthWithoutDamage() - card.getCurrentHealth();
      if (card.Is(Ability::Zombie)) card.setPower(twoThirds(card.getPower()));
      if (card.Is(Ability::AttackBoostDamage)) card.incAttack(lost);
      if (card.Is(Ability::AttackBoostDamagePower) && lost > 0) card.incAttack(card.getPower());
      // Takes back the doubling for full health that resurrectCard() gave before.
      if (card.Is(Ability::AttackBoostHealth)) card.setAttack(card.getAttack() * 0.5);
      return;
    }
    case 9:
      card.setCurrentHealth(15);
      card.setHealth(15);
      card.setHealthOri(15);
      card.setAttackOri(5);
      card.setAttack(5);
      // The card has just been set to full health, so its attack goes from 5 to 10.
      if (card.Is(Ability::AttackBoostHealth) && card.IsAtFullHealth()) card.incAttack(card.getAttack());
      return;
    default: return;
  }
}

UserPvpCard GameManager::getSkeleton(const UserPvpCard& necromancer, std::int32_t tournamentType) {
  const UserPvpCard& source = necromancer.Necromancer();
  UserPvpCard skeleton = source.Snapshot();
  skeleton.setCardId(SKELETON_ID);
  skeleton.setUserId(necromancer.getUserId());
  // Takes the tournament's bonus out again, since the skeleton fights at range 1: 11 goes back to
  // 7. Attack is copied from this value below.
  if (tournamentType == 1 && source.getBaseRange() > 1)
    skeleton.setAttackOri(ToInt(std::round(skeleton.getAttackOri() / 1.5)));
  skeleton.setAttack(skeleton.getAttackOri());
  skeleton.setHealth(skeleton.getHealthOri());
  skeleton.setPower(0);
  skeleton.setDamage(0);
  skeleton.setCurrentHealth(skeleton.getHealthOri());
  skeleton.setCountCast(0);
  skeleton.setCanMove(false);
  skeleton.setMoved(true);
  skeleton.setDead(false);
  skeleton.setShield(false);
  skeleton.setTargetsCount(1);
  skeleton.setBaseRange(1);
  skeleton.setAttackType(1);
  skeleton.setCanCast(false);
  skeleton.setCastType(Ability::None);
  skeleton.setHidden(false);
  skeleton.setQuality(0);
  skeleton.setEvolution(0);
  skeleton.setCritK(0);
  skeleton.setCriticalChance(0);
  skeleton.setCriticalValue(0);
  skeleton.setCritStep(0);
  skeleton.setCritStepAdv(0);
  return skeleton;
}

// For skeletons that don't go through resurrectCard(), which applies the tournament itself;
// RaiseSkeletons() therefore starts from getSkeleton().
UserPvpCard GameManager::getTournamentSkeleton(const UserPvpCard& necromancer, std::int32_t tournamentType) {
  UserPvpCard skeleton = getSkeleton(necromancer, tournamentType);
  tournamentCardProcessing(skeleton, tournamentType);
  return skeleton;
}
