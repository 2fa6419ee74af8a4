/*
 * Carries out what a death sets off, in the order in which the log shows it: avengers grow, the
 * dead card's last blows land, a side is stunned and a killer with several strikes goes on. Die
 * calls it at its end, when the victim is already marked dead. The blows go back through
 * attackCard, so one death can cause others, whose consequences finish before this one continues.
 */
#include <algorithm>

#include "fight/engine/GameManager.h"

// What a death brings about.

void GameManager::afterKill(FightLog& log, UserPvpCard& killer, UserPvpCard& dead) {
  addKilled(dead);
  dead.setCardKiller(&killer);

  GameManager& side = Side(dead);
  for (UserPvpCard* card : side.myDeck->Places()) {
    if (!card->Is(Ability::Avenger) || card->isDead()) continue;
    card->incAttack(card->getPower());
    card->setHidden(false);
    Note(log, ACTION_UNHIDDEN, *card, card->getPower());
    Note(log, ACTION_BUFF_CARD, *card, card->getPower());
  }
  alchemist(log);
  if (killer.Is(Ability::ChangeAfterKillSelf)) replaceCard(log, killer, dead);

  if (dead.Is(Ability::DamageAfterDead)) {
    for (const UserPvpCard* card : side.enemyDeck->Places()) Note(log, ACTION_UNHIDDEN, *card);
    for (UserPvpCard* card : side.enemyDeck->Places()) {
      // Asked right before each blow, since an earlier one in this loop can have killed the card
      // through its consequences.
      if (card->isDead()) continue;
      attackCard(log, dead, *card,
                 {.baseHealth = Poisons(),
                  .hardDamageSet = true,
                  .hardDamage = dead.getPower(),
                  .mirrorDamage = true,
                  .manyTargets = true});
    }
  }
  // A spell attacks from position 0 and can't be struck back.
  if (dead.Is(Ability::DamageKillerAfterDead) && !killer.isDead() && killer.getPosition() != 0) {
    attackCard(log, dead, killer,
               {.baseHealth = Poisons(), .hardDamageSet = true, .hardDamage = dead.getPower(), .mirrorDamage = true});
  }

  ShortList<const UserPvpCard*, 4> stunned;  // players see the stuns last
  if (dead.Is(Ability::StunAfterKill)) StunAfterKill(log, killer, dead, stunned);

  if (killer.Is(Ability::ManyAttack)) {
    constexpr std::int32_t kMostStrikes = 100;  // far above any card's, which is the server's number
    // The targets are looked up anew for each strike, as the last one may have killed the card in
    // front.
    for (std::int32_t i = 0; i < std::min(killer.getCastMaxTimes(), kMostStrikes); ++i) {
      // A killer of the other side, by a mirrored hit, strikes from its position as if it stood on this one.
      Positions targets = getTargets(killer.getPosition());
      if (!targets.empty()) attackCard(log, killer, *getEnemyCard(targets.front()), {});
    }
  }
  for (const UserPvpCard* card : stunned) Note(log, ACTION_STUN_CARD, *card);
  if (publisher) publisher->publish(CardKilledEvent(*this, dead));
}

// Stuns enemyGame's cards when the dead card is of this side and its killer is not, otherwise this
// side's own. The stunned cards are only collected here; afterKill notes them after the further
// strikes.
void GameManager::StunAfterKill(FightLog& log, const UserPvpCard& killer, const UserPvpCard& dead,
                                ShortList<const UserPvpCard*, 4>& stunned) {
  const bool enemies = dead.getUserId() == getUserId() && dead.getUserId() != killer.getUserId();
  GameManager& side = enemies ? *enemyGame : *this;
  for (const UserPvpCard* card : side.myDeck->Places()) Note(log, ACTION_UNHIDDEN, *card);
  for (UserPvpCard* card : side.myDeck->Places()) {
    if (card->isDead()) continue;
    card->setHidden(false);
    Note(log, ACTION_UNHIDDEN, *card);
    // A shield is used up in place of the stun.
    if (card->isShield()) {
      card->setShield(false);
      Note(log, ACTION_UNSHIELD, *card);
    } else {
      card->setMoved(true);
      card->setCanMove(false);
      card->setStunned(true);
      stunned.push_back(card);
    }
    if (!card->Is(Ability::Templar)) continue;
    if (GameRound::getAlive(*side.myDeck) >= 2) applyTemplarShield(log, *card);
    // Applies whether or not a shield took the stun.
    if (side.isStarter() && gameRound->getRound() == 1 && side.getCountMove() == 2) {
      card->setMoved(true);
      card->setCanMove(false);
      Note(log, ACTION_CANT_MOVE, *card);
    }
  }
}
