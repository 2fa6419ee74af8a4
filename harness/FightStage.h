#pragma once

#include <array>
#include <string>

#include "fight/engine/Fight.h"
#include "fight/screen/table/FightFacts.h"
#include "harness/HeadlessGame.h"

class UIFight;

/// For what stands alone and wants a fight around it: only the table may write these otherwise.
struct ArrangedFacts : FightFacts {
  using FightFacts::running;
};

/// The fight screen with any cards on it and no server behind it: moves go through the rules and are played at once.
/// For tests, pictures and benchmarks of the effects.
class FightStage {
public:
  static constexpr int kCards = 93, kSpells = 24;

  struct Setup {
    std::array<int, 4> own{1, 45, 3, 43}, other{1, 45, 3, 43};  // by position
    int spell = 0;                                              // of both sides, with mana for it
    int health = 14;                                            // all are wounded, so that healing shows
    double criticalChance = 0;
    bool isGold = false, isHidden = false;
    int tournamentType = 0;
    int seed = 1;
  };
  /// The card stands on position 1.
  static Setup WithCard(int id);
  static Setup WithSpell(int id) { return {.spell = id}; }

  explicit FightStage(HeadlessGame& game) : game(game) {}
  /// A new fight; the lower side is on turn.
  void Deal(const Setup& setup);
  /// The side on turn uses a card (0: its spell) on the first targets that it has; it helps where it can and is asked
  /// to.
  bool Use(int position, bool helps = true);
  bool Play(const StatePvpMove& move);
  GameManager& OnTurn() const { return rules->my.isMyTurn() ? rules->my : rules->enemy; }
  UIFight& Table() const;

  /// What the cards show otherwise than the rules; empty when they agree.
  std::string Differences() const;
  /// Effects that are still there, and cards that don't lie still on their places; empty when there are none.
  std::string Leftovers() const;

  std::shared_ptr<Fight> rules;
  FightLog log;  // of the latest move

private:
  JSONArray Squad(const std::array<int, 4>& ids, const Setup& setup) const;
  HeadlessGame& game;
};
