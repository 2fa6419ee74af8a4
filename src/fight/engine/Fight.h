#pragma once

#include <cstdint>
#include <memory>

#include "base/Json.h"
#include "fight/engine/GameManager.h"

/// A card fight as one player sees it: two linked sides, the round that they share, and every card.
///
/// Setting up. The server describes a fight by one object ("pvp" of its answers), from each player's own view. Card
/// definitions must be loaded.
///
///   auto fight = Fight::FromJSON(answer.GetObject("pvp"), Player::id);
///
/// Playing. Each side has four positions: 1 and 2 in front, 3 and 4 behind them; 0 is its spell. A move is asked of the
/// side that makes it, the own ones of `my` and the opponent's, as they arrive, of `enemy`. What happens is applied to
/// both and told in order; none means that the move wasn't allowed and nothing has changed.
///
///   Positions targets = fight->my.getTargets(1);                                   // whom may card 1 attack?
///   std::optional<FightLog> log = fight->my.move(1, GameManager::MOVE_ACTION_ATTACK, {targets.front()});
///   log = fight->enemy.move(3, GameManager::MOVE_CAST, {2});                        // card 3 uses its skill on card 2
///
/// Moves that only the server can grant go to `resurrectCard` and `addMana`. The turn passes by itself (`isMyTurn`);
/// the fight is over when `round.isFinish()`, and then `isWinner` and `isDraw` tell how. `round.setCurrentTime` keeps
/// the clock.
///
/// Two clients that play the same moves see the same fight to the last number. ToJSON writes down a fight at any
/// moment, for either player, and FromJSON goes on from there.
class Fight {
public:
  /// Throws std::invalid_argument for a description without a card on each position. `localPlayer` is the owner of the
  /// own side when the description names none. A recorded fight starts from its beginning.
  static std::shared_ptr<Fight> FromJSON(const JSONObject& pvp, std::int64_t localPlayer, bool recorded = false);

  /// The fight as one of its sides sees it.
  JSONObject ToJSON(const GameManager& side) const;

  /// A fight of its own in the same state.
  std::shared_ptr<Fight> Copy() const;
  /// The same for trying moves out: no move of it runs out of time.
  std::shared_ptr<Fight> WorkingCopy() const;

  /// None for a player who isn't in this fight.
  GameManager* SideOf(std::int64_t userId);

private:
  Deck myDeck, enemyDeck;

public:
  GameRound round;
  GameManager my, enemy;

private:
  Fight(Deck mine, Deck theirs, const JSONObject& pvp, std::int64_t myId);
  Fight(const Fight& other, const std::shared_ptr<CardStore>& store);
  void Link();
};
