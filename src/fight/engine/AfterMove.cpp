#include "fight/engine/GameManager.h"

// What follows every move, before the turn passes.

void GameManager::afterMove(FightLog& log, UserPvpCard& mover, std::int32_t actionType) {
  if (UserPvpSpell* spell = mover.AsSpell(); spell && spell->Is(Ability::Snowflake)) UpgradeSnowflake(log, *spell);

  if (actionType != MOVE_TIMEOUT) {
    for (UserPvpCard* healer : myDeck->Places()) {
      if (!healer->Is(Ability::HealAfterMove) || healer->isDead()) continue;
      if (healer->getCountCast() < 0) {
        healer->setCountCast(0);
      } else {
        healCard(log, *healer, mover);
      }
    }
  }
  checkOverWeights(log);
  templarShield(log);
  monkShield(log);

  if (mover.Is(Ability::IncreaseTargetsCount) && mover.getPower() <= 3) {
    if (mover.getCountCast() < 0) {
      mover.setCountCast(0);
    } else {
      mover.setTargetsCount(mover.getTargetsCount() + 1);
      mover.setPower(mover.getPower() + 1);
      Note(log, ACTION_CHANGE_POWER, mover, mover.getPower());
      if (mover.getPower() == 4) mover.setTargetsCount(1);  // from now on it hits everyone
    }
  }

  if (spellCard) {
    if (mover.getQuality() >= 1) {
      incMana(mover.getQuality());
      NoteSide(log, ACTION_ADD_MANA, mover.getPosition(), mover.getUserId(), mover.getUserId(), mover.getQuality());
    }
    if (isChangeSpellAfterUse() && mover.getPosition() == 0) ChangeSpell(log, mover);
  }
  mover.setCrit(false);
}

/// One upgrade by chance; when it is already at its limit, the next one in line.
void GameManager::UpgradeSnowflake(FightLog& log, UserPvpSpell& spell) {
  const std::int32_t draw = nextRandomInt(4);
  if (draw == 0 && spell.getMana() >= 4) {
    spell.setMana(spell.getMana() - 1);
    Note(log, ACTION_SPELL_BUFF_MANA, spell, 1);
  } else if (draw <= 1 && spell.getTargetsCount() <= 3) {
    spell.setTargetsCount(spell.getTargetsCount() + 1);
    Note(log, ACTION_ADD_COUNT_TARGET, spell, 1);
  } else if (draw <= 2 && spell.getTargetsRandom() <= 3) {
    spell.setTargetsRandom(spell.getTargetsRandom() + 1);
    Note(log, ACTION_ADD_COUNT_TARGET_RANDOM, spell, 1);
  } else {
    spell.incAttack(2);
    Note(log, ACTION_SPELL_BUFF_ATTACK, spell, 2);
  }
}

void GameManager::ChangeSpell(FightLog& log, const UserPvpCard& mover) {
  auto differs = [this](const UserPvpSpell* spell) { return spell->getCardId() != spellCard->getCardId(); };
  const auto candidates = static_cast<std::int32_t>(std::ranges::count_if(spellsPool, differs));
  if (candidates == 0) return;
  std::int32_t left = nextRandomInt(candidates);
  for (UserPvpSpell* spell : spellsPool) {
    if (!differs(spell) || left-- > 0) continue;
    setSpellCard(spell);
    Note(log, ACTION_CHANGE_SPELL, mover, *spell, spell->getCardId());
    return;
  }
}

/// Finds out who can still move, and counts the step.
void GameManager::afterMove(FightLog& log) {
  const bool nobodyAlive = GameRound::getAlive(*myDeck) == 0;
  const bool onlyMine = isCheckRes() && !isCanMoveAfterRes() && nobodyAlive;
  const std::int32_t done = onlyMine ? checkMyCanMoves() : checkCanMoves(log);

  // The side that begins has only three moves in the first round. One that must bring cards back first keeps them, or
  // the other side would have nobody to fight.
  const bool mustResurrect = nobodyAlive && isCheckRes() && getResurrectCards() > 0;
  if (gameRound->getRound() == 1 && done >= 3 && isStarter() && getCountMove() >= 0 && !mustResurrect) {
    setCountMove(0);
    for (UserPvpCard* card : *myDeck) {
      card->setCanMove(false);
      card->setMoved(true);
      Note(log, ACTION_CANT_MOVE, *card);
    }
  }
  gameRound->incCountStep();
}
