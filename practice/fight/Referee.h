#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"
#include "fight/engine/Fight.h"
#include "practice/Player.h"

namespace practice {

/// One who fights: a player, or the computer.
struct Fighter {
  bool isPlayer = false;  // else the computer
  std::int64_t userId = 0;
  std::string name;
  int avatarId = 0;
  int cardsBack = 0;
  int level = 1;
  JSONObject league = JSONObject::None();
  JSONArray cards;          // records for the start of the fight
  std::vector<int> spells;  // to choose from; the only one is taken at once

  int told = 0;  // the step up to which the client knows the fight
  double lastSeen = 0;
  bool gaveUp = false;
  int emotion = 0;                           // shown to the other side with its next answer
  int emotions = 0;                          // sent in this fight
  JSONObject pointing = JSONObject::None();  // what the player has just touched, for the other side
  std::vector<int> offered;                  // cards that may take a dead one's place
  int placeOfDead = 0;
  JSONObject reward = JSONObject::None();

  KEPT(isPlayer, userId, name, avatarId, cardsBack, level, league, cards, spells, told, lastSeen, gaveUp, emotion,
       emotions, pointing, offered, placeOfDead, reward)
};

/// The rules' state of a fight as a value that can be copied and stored.
struct KeptFight {
  std::shared_ptr<Fight> rules;

  KeptFight() = default;
  KeptFight(const KeptFight& other) : rules(other.rules ? other.rules->Copy() : nullptr) {}
  KeptFight(KeptFight&&) = default;
  KeptFight& operator=(KeptFight&&) = default;

  Fight* operator->() const { return rules.get(); }
  JSONValue ToJson() const;
  void FromJson(const JSONValue& json);
};

/// The referee of one fight. It plays the same rules as the clients, checks every move, moves for the computer and for
/// players whose time is up, and tells each side what it doesn't know yet.
class Referee {
public:
  struct Terms {
    int type = 0;  // 0 arena, 1 tournament, 7 ice arena
    JSONObject boss = JSONObject::None();
    int resurrections = 0;
    KEPT(type, boss, resurrections)
  };

  Id id = 0;
  Game* game = nullptr;

  Referee() = default;
  Referee(Game& game, Fighter first, Fighter second, Terms terms);

  Fighter& Side(const Player& player);
  Fighter& Other(const Fighter& side) { return &side == &sides[0] ? sides[1] : sides[0]; }
  GameManager& Engine(const Fighter& side) { return &side == &sides[0] ? fight->my : fight->enemy; }
  bool IsOver() const { return fight->round.isFinish(); }
  const Terms& What() const { return terms; }

  /// Brings the fight up to the present: the computer moves when it has thought, late players are passed over.
  void GoOn();
  /// False when the move comes too late or isn't allowed. A move that was made already is fine.
  bool Move(Fighter& side, int from, int act, const std::vector<int>& targets, int countStep);
  /// The server moves for a player, `well` or by passing.
  void MoveFor(Fighter& side, int countStep, bool well);
  void ChooseSpell(Fighter& side, int spellId);
  void OfferCards(Fighter& side, int position);
  void Resurrect(Fighter& side, int cardId);
  void GiveUp(Fighter& side);
  void Win(Fighter& side);

  /// The whole fight for one side, with the moves from its step on that its client hasn't made itself.
  JSONObject Answer(Fighter& side);

private:
  /// A move that took effect, as clients are told of it.
  struct Done {
    std::int64_t userId = 0;
    int countStep = 0;
    bool byServer = false;
    JSONObject record;
    KEPT(userId, countStep, byServer, record)
  };

  std::int64_t Milliseconds() const;
  void Note(const Fighter& side, int from, int act, const Positions& targets, int round, int step, bool byServer);
  bool Play(Fighter& side, int from, int act, const Positions& targets, bool byServer);
  void Pass(Fighter& side);
  void LetThink(bool turnPassed);
  void End();

  std::array<Fighter, 2> sides;
  Terms terms;
  std::string uniqueId;
  KeptFight fight;
  std::vector<Done> moves;
  std::int64_t thinksUntil = 0;
  bool ended = false;

public:
  KEPT(id, sides, terms, uniqueId, fight, moves, thinksUntil, ended)
};

}  // namespace practice
