/*
 * Plays one move: checks the request, carries out the attack or cast, then settles its cost and
 * the turn. Refusals come before any effect on cards or mana, and Close runs only for a move that
 * was accepted. A spell moves as position 0, is paid for with mana and leaves the turn where it
 * is, while a card's move normally hands it over.
 */
#include "fight/engine/GameManager.h"

// One move, from the player's choice to the other side's turn.

namespace {

/// How long the entries of a log keep the other player waiting, in milliseconds by their action code.
constexpr auto AnimationTime = [] {
  // Indexed by action code, so it must reach the highest code that Close can meet in a log. Codes
  // not set below take no time.
  std::array<std::int32_t, GameManager::ACTION_ANTIDOTE + 1> times{};
  for (std::int32_t act : {GameManager::ACTION_ATTACK, GameManager::ACTION_KILL, GameManager::ACTION_HEAL_CARD})
    times[act] = 1000;
  times[GameManager::ACTION_SPELL_UNHIDDEN] = 3000;
  return times;
}();

}  // namespace

std::optional<FightLog> GameManager::move(std::int32_t from, std::int32_t actionType, const Positions& targets) {
  FightLog log;
  log.reserve(64);
  if (!move(from, actionType, targets, log)) return {};
  return log;
}

// The action type and the lists of killed cards are reset even when the move is then refused.
// Targets must be positions 1 to 4, and an action type other than attack or cast is refused as
// well.
bool GameManager::move(std::int32_t from, std::int32_t actionType, const Positions& targets, FightLog& log) {
  ACTION_TYPE = actionType;
  killedByLastMove.clear();
  enemyGame->killedByLastMove.clear();

  UserPvpCard* mover = Mover(from);
  if (!myTurn || !mover || !mover->isCanMove() || targets.IsCutShort()) return false;
  if (from == 0 && spellCard->getMana() > getMana()) return false;
  if (!checkUnique(targets)) return false;
  for (std::int32_t position : targets)
    if (position < 1 || position > 4) return false;

  const std::size_t start = log.size();
  bool done = actionType == MOVE_ACTION_ATTACK ? Attack(from, *mover, targets, log)
              : actionType == MOVE_CAST        ? Cast(from, *mover, targets, log)
                                               : false;
  if (done) Close(from, *mover, actionType, log, start);
  return done;
}

bool GameManager::Attack(std::int32_t from, UserPvpCard& mover, const Positions& chosen, FightLog& log) {
  if (static_cast<std::int32_t>(chosen.size()) > mover.getTargetsCount() || !checkTargets(from, chosen, false))
    return false;
  const std::int32_t damageBefore = getDamage();

  // The player's choice has to pass the checks above even when a random spell then replaces it.
  Positions targets = chosen;
  UserPvpSpell* spell = mover.AsSpell();
  if (spell && spell->getTargetsRandom() > 0 && !spell->Is(Ability::Snowflake)) {
    Positions all = getTargets(0);
    targets = getRandomTargets(all, spell->getTargetsRandom());
  }
  Note(log, ACTION_UNHIDDEN, mover);
  if (spell) RevealSpell(*spell, log);
  if (!(spell && spell->Is(Ability::Mana)))
    for (std::int32_t position : targets) setUnhiddenCard(log, position);

  AttackWith(from, mover, targets, log);
  // Damage dealt by this attack alone: a total going from 12 to 17 gives 5.
  setMaxDamage(getDamage() - damageBefore);
  return true;
}

bool GameManager::Cast(std::int32_t from, UserPvpCard& mover, const Positions& chosen, FightLog& log) {
  if (!mover.isCanCast() || static_cast<std::int32_t>(chosen.size()) > mover.getCastTargetsCount()) return false;
  // Stands before checkTargets, so the chosen positions don't matter here. The cast isn't counted,
  // but Close still ends the move.
  if (!IsFriendlyCast(mover.ability())) return true;  // the move is used up without an effect
  if (!checkTargets(from, chosen, true)) return false;

  Positions targets = chosen;
  UserPvpSpell* spell = mover.AsSpell();
  if (spell && spell->getCastTargetsRandom() > 0) {
    Positions all = getFriendlyTargets(0);
    targets = getRandomTargets(all, spell->getCastTargetsRandom());
  }
  Note(log, ACTION_UNHIDDEN, mover);
  if (spell) RevealSpell(*spell, log);
  for (std::int32_t position : targets)
    if (const UserPvpCard& card = *getMyCard(position); !card.isHidden()) Note(log, ACTION_UNHIDDEN, card);

  CastOn(mover, targets, log);
  // Raised after CastOn, which therefore still works with the old count.
  mover.setCountCast(mover.getCountCast() + 1);
  return true;
}

// The scroll flag lets the reveal, and its 3000 ms of animation, happen once per spell.
void GameManager::RevealSpell(UserPvpSpell& spell, FightLog& log) const {
  if (spell.isScroll()) return;
  Note(log, ACTION_SPELL_UNHIDDEN, spell);
  spell.setScroll(true);
}

void GameManager::Close(std::int32_t from, UserPvpCard& mover, std::int32_t actionType, FightLog& log,
                        std::size_t start) {
  const bool wasMyTurn = myTurn;
  if (UserPvpSpell* spell = mover.AsSpell()) {
    decMana(spell->getMana());
    Note(log, ACTION_MINUS_MANA, mover, spell->getMana());
    setTimeMove(getTimeMove() + 10000);  // a spell doesn't eat up the time for the card's move
  } else {
    mover.setMoved(true);
    mover.setCanMove(false);
  }
  Note(log, ACTION_CANT_MOVE, mover);
  mover.setHidden(false);
  afterMove(log, mover, actionType);
  afterMove(log);

  // A side that has lost its last living card but may bring one back keeps the turn to do so.
  const bool mustResurrect = isCheckRes() && !isCanMoveAfterRes() && GameRound::getAlive(*myDeck) < 1;
  if (from != 0 && !mustResurrect) changeTurn(false);
  checkState(log);
  // The other side's state is brought up to date as well, but the entries this produces are
  // dropped from the log.
  const std::size_t told = log.size();
  enemyGame->checkState(log);
  log.resize(told);
  enemyGame->setTimeMove(gameRound->getCurrentTime());

  setAttacked({});
  clearKilled();
  if (myTurn == wasMyTurn || gameRound->isFinish()) return;

  // The other player's time starts when the animation of this move has ended.
  std::int64_t animation = 0;
  // Starts at this move's first entry, so what the caller had logged before adds no delay. One
  // attack and one kill make 2000 ms.
  for (std::size_t i = start; i < log.size(); ++i) animation += AnimationTime[log[i].act];
  enemyGame->setTimeMove(enemyGame->getTimeMove() + animation);
  NoteSide(log, ACTION_CHANGE_TURN, 0, mover.getUserId(), mover.getUserId());
}
