#pragma once

#include <cstdint>
#include <string>

#include "fight/engine/Accessors.h"
#include "fight/engine/Deck.h"
#include "fight/engine/FightLog.h"

class GameManager;

/// What both sides of a fight share: the round, the counter of moves, the clock and the end. It starts each round with
/// the abilities that belong there, and decides the fight.
class GameRound {
public:
  /// Ends the fight when a side is out, begins the next round when no side has a move left, and counts the points in
  /// the last one. Appends what happened; nothing once the fight is over.
  void checkRound(FightLog& log, GameManager& first, GameManager& second);
  /// Applies what a card's ability does at the start of the first round (`round1`) and of the second (`round2`).
  void deBuffCard(FightLog& log, UserPvpCard& card, std::int32_t round1, std::int32_t round2,
                  std::int32_t tournamentType) const;

  static std::int32_t getAlive(const Deck& deck) {
    std::int32_t dead = 0;
    for (const UserPvpCard* card : deck.Places()) dead += card->isDead();
    return 4 - dead;
  }
  static std::int32_t getDead(const Deck& deck);
  /// Cards alive and dead ones that will come back by themselves.
  static std::int32_t getAliveRes(const Deck& deck);
  static std::int32_t getHealthCards(const Deck& deck);
  static std::int32_t getTotalHealth(const Deck& deck);
  static bool hasRangeCards(const Deck& deck);
  static bool hasMeleeCards(const Deck& deck);

  void incRound() { setRound(getRound() + 1); }
  void incCountStep() { setCountStep(getCountStep() + 1); }

  std::string ToString() const;

  VALUE(std::int32_t, Round, round, 0)
  VALUE(std::int32_t, CountStep, countStep, 0)
  FLAG(Finish, finish, false)
  VALUE(std::int64_t, CurrentTime, currentTime, 0)  // milliseconds
  VALUE(std::int64_t, StartTime, startTime, 0)
  FLAG(WithoutCoolDown, withoutCoolDown, false)     // moves have the long time limit
  VALUE(std::int32_t, FinishRound, finishRound, 7)  // the fight is decided on points when this round begins

private:
  void setCardCanMoves(FightLog& log, GameManager& first, GameManager& second) const;
  void preRound(FightLog& log, GameManager& first, GameManager& second) const;
  static void countCountMove(GameManager& first, GameManager& second);
  void setDeckCanMoves(FightLog& log, GameManager& game) const;
  void setPreRound(FightLog& log, GameManager& game) const;
  static void contCountMove(GameManager& game);
  static void saveDamageInRound(GameManager& first, GameManager& second);
  static bool isOverTimeCW(const GameManager& first, const GameManager& second);
};
