#pragma once

#include <optional>
#include <string>
#include <vector>

#include "practice/Player.h"

namespace practice {

/// A move that is decided beforehand.
struct ScriptedMove {
  int from = 1;  // a position; 0 is the spell
  int act = 1;   // GameManager::MOVE_ACTION_ATTACK or MOVE_CAST
  std::vector<int> targets;
  bool isPrompt = false;  // made without thinking, while the clients still show the move before it
  KEPT(from, act, targets, isPrompt)
};

/// One who fights: a player, or the computer. `AsFighter` (Fights.h) makes one; change what your mode wants otherwise.
struct Fighter {
  bool isPlayer = false;  // else the computer moves, and nothing is won or lost on this side
  /// Found by somebody else's search. Players take their place by asking on; the computer takes that of one who
  /// doesn't.
  bool isAwaited = false;
  Id userId = 0;
  std::string name;
  int avatarId = 0;
  int cardsBack = 0;
  int level = 1;
  JSONObject league = JSONObject::None();
  JSONObject clanInfo = JSONObject::None();
  std::string title;

  JSONArray cards;                   // four records of `Catalog::Record`, which may be changed: "health", "hidden" ...
  std::vector<int> spells;           // to choose from; the only one is taken at once
  std::optional<int> mana;           // at the start; none: as in the arena
  std::optional<std::int64_t> seed;  // of this side's luck; none: by chance
  int resurrections = 0;             // fallen cards that a player may replace from the collection
  std::vector<Card> reserve;         // the computer replaces its fallen cards with these, in their order
  int skinOfReserve = 0;             // which of their pictures they show
  std::optional<Card> summonsLike;   // their level, evolution and quality; none: their own
  std::optional<std::vector<Card>> lent;  // these are summoned in place of the collection's, each once

  /// The computer's first moves. One that isn't allowed when its turn comes is left out.
  std::vector<ScriptedMove> script;
  /// From 0 to 100: at 0 the computer picks one of its poor moves, at 50 any, at 100 the best.
  int skill = 100;

  KEPT(isPlayer, isAwaited, userId, name, avatarId, cardsBack, level, league, clanInfo, title, cards, spells, mana,
       seed, resurrections, reserve, skinOfReserve, summonsLike, lent, script, skill)
};

/// What a fight is held under.
struct Terms {
  enum Type { Arena, Tournament, Duel, Championship, ClanWar, Tower = 6, IceArena, Goblins };  // as clients know them
  static constexpr int kNoTimeLimit = 0;

  std::string mode;  // the name of the `Mode` that decides what the end brings
  Type type = Arena;
  Id subject = 0;  // for the mode: the boss, the duel, the stage ...

  std::optional<bool> firstStarts;  // none: by chance
  std::optional<int> moveSeconds;   // none: as in the arena
  int splashSeconds = 7;            // while the clients show the two names, the computer waits
  bool mayGiveUp = true;            // from the second round on, whoever has fewer cards standing
  /// The fight stays when its players have left, for `TellRecording`, until the mode calls `Game::Remove<Referee>`.
  bool isRecorded = false;

  /// More keys for the rules at the start, as the first fighter sees them: "finishRound", "tournamentType",
  /// "firstCrit", "enemySpellsPool" ...
  JSONObject rules;
  /// More keys for "pvp" in every answer: "boss", "bossInfo", "fightClanId" ...
  JSONObject told;

  KEPT(mode, type, subject, firstStarts, moveSeconds, splashSeconds, mayGiveUp, isRecorded, rules, told)
};

}  // namespace practice
