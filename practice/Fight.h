#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"
#include "fight/engine/Fight.h"

class PracticeGame;
struct PracticePlayer;

/// One who fights: a player, or the computer.
struct PracticeFighter {
  PracticePlayer* player = nullptr;  // none for the computer
  std::int64_t userId = 0;
  std::string name;
  int avatarId = 0;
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
};

/// The referee of one fight. It plays the same rules as the clients, checks every move, moves for the computer and for
/// players whose time is up, and tells each side what it doesn't know yet.
class PracticeFight {
public:
  struct Terms {
    int type = 0;  // 0 arena, 1 tournament, 7 ice arena
    JSONObject boss = JSONObject::None();
    int resurrections = 0;
  };

  PracticeFight(PracticeGame& game, PracticeFighter first, PracticeFighter second, Terms terms);

  PracticeFighter& Side(const PracticePlayer& player);
  PracticeFighter& Other(const PracticeFighter& side) { return &side == &sides[0] ? sides[1] : sides[0]; }
  GameManager& Engine(const PracticeFighter& side) { return &side == &sides[0] ? fight->my : fight->enemy; }
  bool IsOver() const { return fight->round.isFinish(); }
  const Terms& What() const { return terms; }

  /// Brings the fight up to the present: the computer moves when it has thought, late players are passed over.
  void GoOn();
  /// False when the move comes too late or isn't allowed. A move that was made already is fine.
  bool Move(PracticeFighter& side, int from, int act, const std::vector<int>& targets, int countStep);
  /// The server moves for a player, `well` or by passing.
  void MoveFor(PracticeFighter& side, int countStep, bool well);
  void ChooseSpell(PracticeFighter& side, int spellId);
  void OfferCards(PracticeFighter& side, int position);
  void Resurrect(PracticeFighter& side, int cardId);
  void GiveUp(PracticeFighter& side);
  void Win(PracticeFighter& side);

  /// The whole fight for one side, with the moves from its step on that its client hasn't made itself.
  JSONObject Answer(PracticeFighter& side);

private:
  /// A move that took effect, as clients are told of it.
  struct Done {
    std::int64_t userId;
    int countStep;
    bool byServer;
    JSONObject record;
  };

  std::int64_t Milliseconds() const;
  void Note(const PracticeFighter& side, int from, int act, const Positions& targets, int round, int step,
            bool byServer);
  bool Play(PracticeFighter& side, int from, int act, const Positions& targets, bool byServer);
  void Pass(PracticeFighter& side);
  void LetThink(bool turnPassed);
  void End();

  PracticeGame& game;
  std::array<PracticeFighter, 2> sides;
  Terms terms;
  std::string uniqueId;
  std::shared_ptr<Fight> fight;
  std::vector<Done> moves;
  std::int64_t thinksUntil = 0;
  bool ended = false;
};

/// Pays out what the fight has brought to one side, and tells it as a reward.
JSONObject GiveReward(PracticeGame& game, PracticeFight& fight, PracticeFighter& side);
/// The player's place in the arena.
JSONObject LeagueAnswer(PracticeGame& game, const PracticePlayer& player);
