/*
 * Carries a fight from round to round and settles how it ends. checkRound drives it: it looks at
 * what both sides have left, readies their cards, counts the moves these give and then raises the
 * round number. The readying code therefore sees the old number, 0 before the first round and 1
 * before the second. Move counts come from the flags that setDeckCanMoves sets, so they have to be
 * refreshed after it.
 */
#include "fight/engine/GameRound.h"

#include <fmt/format.h>

#include "fight/engine/GameManager.h"

namespace {

template <class Condition>
std::int32_t CountOf(const Deck& deck, Condition holds) {
  std::int32_t count = 0;
  for (const UserPvpCard* card : deck) count += holds(*card);
  return count;
}

// Each return is counted as a cast in setDeckCanMoves, and the card must still be able to cast to
// come back.
bool ComesBack(const UserPvpCard& card) { return card.isDead() && card.Is(Ability::Fenix) && card.isCanCast(); }

/// Cards alive, and those that the player may still bring back.
std::int32_t Reserves(const GameManager& game) {
  return GameRound::getAlive(game.getMyDeck()) + (game.isCheckRes() ? game.getResurrectCards() : 0);
}

// True while a side has no living card but may still bring one back, and may not move afterwards.
// contCountMove then counts its resurrect cards as moves.
bool WaitsForResurrection(const GameManager& game) {
  return game.isCheckRes() && !game.isCanMoveAfterRes() && GameRound::getAlive(game.getMyDeck()) < 1;
}

}  // namespace

// An empty place has card id 0 and is flagged dead by setDeckCanMoves, so it is left out here: two
// fallen cards and one empty place give 2, while getAlive gives 4 - 3 = 1.
std::int32_t GameRound::getDead(const Deck& deck) {
  return CountOf(deck, [](const UserPvpCard& card) { return card.isDead() && card.getCardId() != 0; });
}
std::int32_t GameRound::getAliveRes(const Deck& deck) {
  return CountOf(deck, [](const UserPvpCard& card) { return !card.isDead() || ComesBack(card); });
}
std::int32_t GameRound::getHealthCards(const Deck& deck) {
  return CountOf(deck, [](const UserPvpCard& card) { return card.IsAtFullHealth(); });
}
std::int32_t GameRound::getTotalHealth(const Deck& deck) {
  std::int32_t sum = 0;
  for (const UserPvpCard* card : deck) sum += card->getCurrentHealth();
  return sum;
}
// A card with a base range below 1 counts neither here nor in hasMeleeCards.
bool GameRound::hasRangeCards(const Deck& deck) {
  return CountOf(deck, [](const UserPvpCard& card) { return card.getBaseRange() > 1; }) > 0;
}
bool GameRound::hasMeleeCards(const Deck& deck) {
  return CountOf(deck, [](const UserPvpCard& card) { return card.getBaseRange() == 1; }) > 0;
}

void GameRound::checkRound(FightLog& log, GameManager& first, GameManager& second) {
  const std::size_t start = log.size();
  const Deck &deck1 = first.getMyDeck(), &deck2 = second.getMyDeck();

  // Set when a side had run out but its cards came back: a new round then begins even if moves are
  // left.
  bool forced = false;
  if (!isFinish() && (Reserves(first) < 1 || Reserves(second) < 1)) {
    setCardCanMoves(log, first, second);  // cards that come back by themselves do so now
    bool out1 = getAlive(deck1) < 1, out2 = getAlive(deck2) < 1;
    if (out1 || out2) {
      if (out1 && out2) {
        first.setDraw(true);
        second.setDraw(true);
      } else {
        (out1 ? second : first).setWinner(true);
      }
      setFinish(true);
      saveDamageInRound(first, second);
    }
    forced = !isFinish();
  }

  auto nobodyCanMove = [&] { return !isFinish() && first.getCountMove() <= 0 && second.getCountMove() <= 0; };
  if (forced || nobodyCanMove()) {
    // Recounting can add resurrect cards as moves, so nobodyCanMove has to be asked again below.
    if (WaitsForResurrection(first)) contCountMove(first);
    if (WaitsForResurrection(second)) contCountMove(second);
    if (forced || nobodyCanMove()) {
      // Healing between rounds is left out before the first one, when the number is still 0.
      if (getRound() > 0) preRound(log, first, second);
      // The cards are made ready under the old round's number, but players hear of the new round first.
      const std::size_t announcement = log.size();
      first.NoteSide(log, GameManager::ACTION_NEW_ROUND, 0, 0, 0);
      setCardCanMoves(log, first, second);
      countCountMove(first, second);
      incRound();
      // An index still finds the entry after setCardCanMoves has appended to the log; a reference
      // could be left dangling.
      log[announcement].count = getRound();
      (first.isStarter() ? first : second).changeTurn(true);
      saveDamageInRound(first, second);
    }
  }

  // With the default limit of 7, raising the round from 6 to 7 above ends the fight in this same
  // call, so six rounds are played.
  if (getRound() >= getFinishRound() || isOverTimeCW(first, second)) {
    // Three cards against two give a lead of 1 and the first side wins. Equal numbers leave it to
    // the resurrect cards, and if those match too it is a draw.
    std::int32_t lead = getAliveRes(deck1) - getAliveRes(deck2);
    if (lead == 0) lead = first.getResurrectCards() - second.getResurrectCards();
    if (lead != 0) {
      (lead > 0 ? first : second).setWinner(true);
    } else {
      first.setDraw(true);
      second.setDraw(true);
    }
    setFinish(true);
  }
  // Cuts only what this call appended; entries the caller had before stay.
  if (isFinish()) log.resize(start);  // the result screen tells the rest
}

void GameRound::setCardCanMoves(FightLog& log, GameManager& first, GameManager& second) const {
  setDeckCanMoves(log, first);
  setDeckCanMoves(log, second);
}

void GameRound::preRound(FightLog& log, GameManager& first, GameManager& second) const {
  setPreRound(log, first);
  setPreRound(log, second);
}

void GameRound::countCountMove(GameManager& first, GameManager& second) {
  contCountMove(first);
  contCountMove(second);
}

void GameRound::setDeckCanMoves(FightLog& log, GameManager& game) const {
  if (UserPvpSpell* spell = game.getSpellCard()) {
    game.Note(log, game.isMyTurn() ? GameManager::ACTION_CAN_MOVE : GameManager::ACTION_CANT_MOVE, *spell);
    spell->setCanMove(game.isMyTurn());
  }
  for (UserPvpCard* card : game.getMyDeck()) {
    if (card->getCardId() == 0) card->setDead(true);  // an empty place
    // Has to precede the isDead tests below, or a revived card would be marked as moved and
    // skipped.
    if (ComesBack(*card)) {
      game.respawnCard(log, *card, *card, false);
      card->setCountCast(card->getCountCast() + 1);
      game.Note(log, GameManager::ACTION_CHANGE_POWER, *card);
    }
    card->setMoved(card->isDead());
    game.Note(log, card->isDead() ? GameManager::ACTION_CANT_MOVE : GameManager::ACTION_CAN_MOVE, *card);
    // The stun is cleared after this, so IsAble still sees it.
    card->setCanMove(game.IsAble(*card, true));
    if (card->isDead()) continue;
    card->setStunned(false);
    deBuffCard(log, *card, 0, 1, game.getTournamentType());
    if (getRound() > 0 && card->Is(Ability::RoundBoost)) {
      std::int32_t power = card->getPower();
      card->incAttack(power);
      card->setHealthOri(card->getHealthOri() + power);
      card->incHealth(power);
      // Relies on the maximum having been raised just above: with power 2, a card at 5 of 6 ends
      // at 7 of 8.
      card->setCurrentHealth(std::min(card->getCurrentHealth() + power, card->getHealth()));
      card->setHidden(false);
      game.Note(log, GameManager::ACTION_UNHIDDEN, *card);
      game.Note(log, GameManager::ACTION_UP_STATS, *card, power);
    }
  }
}

void GameRound::deBuffCard(FightLog& log, UserPvpCard& card, std::int32_t round1, std::int32_t round2,
                           std::int32_t tournamentType) const {
  auto note = [&](std::int32_t act, std::int32_t count) {
    log.emplace_back(getCountStep(), card.getPosition(), card.getUserId(), act, card.getPosition(), card.getUserId(),
                     count);
  };
  // A percentage of the original attack: 50 percent of 10 gives 5, so the first round's change is
  // 5 - 10 = -5.
  auto openingAttack = [&] { return card.getCastSubPower() * card.getAttackOri() / 100; };

  if (getRound() == round1) {
    if (card.Is(Ability::RoundAttack)) {
      std::int32_t change = openingAttack() - card.getAttackOri();
      card.setAttack(card.getAttack() + change);
      note(GameManager::ACTION_BUFF_CARD, change);
    } else if (card.Is(Ability::Zombie) && tournamentType != 9) {
      card.setCurrentHealth(card.getPower());
    } else if (card.Is(Ability::AttackBoostHealth)) {
      // An attack of 3 becomes 6 and the log gets the gain, 3. healCard gives the same boost when
      // healing makes the card whole.
      double attack = card.getAttack();
      card.setAttack(attack + attack);
      note(GameManager::ACTION_BUFF_CARD, ToInt(attack));
    }
  } else if (getRound() == round2 && card.Is(Ability::RoundAttack)) {
    // The reverse of the first round's change, +5 in that example. Adding a difference instead of
    // restoring the original keeps what the attack gained or lost in between.
    std::int32_t change = card.getAttackOri() - openingAttack();
    card.setAttack(card.getAttack() + change);
    card.setHidden(false);
    note(GameManager::ACTION_UNHIDDEN, 0);
    note(GameManager::ACTION_BUFF_CARD, change);
  }
}

// The critical is decided once for each healer: healCard gets manyTargets as true and does not
// roll again per target. The list of hurt cards is built anew for every healer, so cards already
// filled up by an earlier one are passed over. Clearing the critical flag keeps it from reaching
// the healer's next action.
void GameRound::setPreRound(FightLog& log, GameManager& game) const {
  for (UserPvpCard* healer : game.getMyDeck()) {
    if (!healer->Is(Ability::HealNextRound) || healer->isDead() || !healer->isCanCast()) continue;
    game.checkCritical(*healer);
    ShortList<UserPvpCard*, 4> hurt;
    for (UserPvpCard* card : game.getMyDeck())
      if (!card->isDead() && card->getCurrentHealth() < card->getHealth()) hurt.push_back(card);
    for (UserPvpCard* card : hurt) game.healCard(log, *healer, *card, true);
    healer->setCrit(false);
  }
}

void GameRound::contCountMove(GameManager& game) {
  game.setCountMove(CountOf(game.getMyDeck(), [](const UserPvpCard& card) { return card.isCanMove(); }));
  if (game.isCheckRes() && game.getResurrectCards() > 0 && getAlive(game.getMyDeck()) == 0)
    game.setCountMove(game.getCountMove() + game.getResurrectCards());
}

void GameRound::saveDamageInRound(GameManager& first, GameManager& second) {
  for (GameManager* game : {&first, &second}) {
    game->setPrevDamageInRound(game->getDamageInRound());
    game->setDamageInRound(0);
  }
}

// Both clocks must exist and have run down; one side out of time, or without a clock, doesn't end
// the fight.
bool GameRound::isOverTimeCW(const GameManager& first, const GameManager& second) {
  return first.getMoveTimeLeft() && second.getMoveTimeLeft() && *first.getMoveTimeLeft() < 1 &&
         *second.getMoveTimeLeft() < 1;
}
