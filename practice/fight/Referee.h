#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "fight/engine/Fight.h"
#include "practice/fight/Mode.h"
#include "practice/fight/Terms.h"

namespace practice {

/// The rules' state of a fight as a value that can be copied and stored.
struct KeptFight {
  std::shared_ptr<Fight> rules;

  KeptFight() = default;
  KeptFight(const KeptFight& other);
  KeptFight(KeptFight&&) = default;
  KeptFight& operator=(KeptFight&&) = default;

  Fight* operator->() const { return rules.get(); }
  JSONValue ToJson() const;
  void FromJson(const JSONValue& json);
};

/// The referee of one fight. It plays the same rules as the clients, checks every move, moves for the computer and for
/// players whose time is up, and tells each side and each watcher what they don't know yet.
class Referee {
public:
  /// A fighter while the fight runs.
  struct Side {
    Fighter fighter;
    int told = 0;  // the step up to which the client knows the fight
    double lastSeen = 0;
    bool gaveUp = false;
    int emotion = 0;                           // shown to the other side with its next answer
    JSONObject pointing = JSONObject::None();  // what the player has just touched, for the other side
    std::vector<int> offered;                  // cards that may take a dead one's place
    int placeOfDead = 0;
    std::vector<int> summoned;  // of the lent cards
    JSONObject reward = JSONObject::None();
    KEPT(fighter, told, lastSeen, gaveUp, emotion, pointing, offered, placeOfDead, summoned, reward)
  };

  Id id = 0;
  Game* game = nullptr;

  Referee() = default;
  /// For `BeginFight`.
  Referee(Game& game, Fighter first, Fighter second, Terms terms);

  const Terms& What() const { return terms; }
  Side& First() { return sides[0]; }
  Side& SideOf(const Player& player) { return sides[sides[0].fighter.userId == player.id ? 0 : 1]; }
  Side& Other(const Side& side) { return sides[&side == &sides[0] ? 1 : 0]; }
  GameManager& Engine(const Side& side);
  bool IsOver() const;
  /// Once it is over.
  Result ResultOf(const Side& side);

  /// Brings the fight up to the present: the computer moves when it has thought, late players are passed over.
  void GoOn();
  /// The computer plays both sides to the end, at once; or `first` chooses the first side's moves.
  using Chooser = std::function<std::optional<StatePvpMove>(const Fight&)>;
  void PlayOut(const Chooser& first = nullptr);
  /// False when the move comes too late or isn't allowed. A move that was made already is fine.
  bool Move(Side& side, int from, int act, const std::vector<int>& targets, int countStep);
  /// The server moves for a player, `well` or by passing.
  void MoveFor(Side& side, int countStep, bool well);
  void ChooseSpell(Side& side, int spellId);
  void OfferCards(Side& side, int position);
  void Resurrect(Side& side, int cardId);
  /// A tester's client has added it already, as it has played its own moves.
  void AddMana(Side& side, int mana);
  /// False when this side has said too much already.
  bool Say(Side& side, int emotion);
  void GiveUp(Side& side);
  void Win(Side& side);

  /// The whole fight for one side, with the moves from its step on that its client hasn't made itself.
  JSONObject Answer(Side& side);
  /// The same for a watcher, who sees the first side below and knows the fight up to `countStep`.
  JSONObject AnswerWatcher(Id watcher, int countStep);
  /// The fight as it began, with every move and emotion.
  JSONObject Recording();

private:
  /// A move that took effect, as clients are told of it.
  struct Done {
    Id userId = 0;
    int from = 0, act = 0;
    std::vector<int> targets;
    int round = 0, countStep = 0;
    JSONObject card = JSONObject::None();  // one that comes into the fight
    bool byServer = false;
    KEPT(userId, from, act, targets, round, countStep, card, byServer)

    JSONObject Told() const;
  };
  struct Said {
    Id userId = 0;
    int id = 0, countStep = 0;
    KEPT(userId, id, countStep)
  };
  struct Watcher {
    double lastSeen = 0;
    int heard = 0;  // emotions
    KEPT(lastSeen, heard)
  };

  std::int64_t Milliseconds() const;
  void LeaveToComputer(Side& side);
  int MoveSeconds() const;
  Side& OnTurn();
  Done Next(const Side& side) const;
  bool Play(Side& side, const ScriptedMove& move, bool byServer);
  void PlayComputer(Side& side, int skill);
  /// None, or one that isn't allowed: the side passes.
  void PlayChosen(Side& side, const std::optional<StatePvpMove>& move);
  /// False when none has fallen, or none is left.
  bool SummonFor(Side& player);
  bool SummonReserve(Side& computer);
  void Summon(Side& side, const JSONObject& record);
  void Pass(Side& side);
  void LetThink(bool turnPassed);
  void End();
  JSONObject Described(JSONObject pvp, const Side& below, bool toOutsider);

  std::array<Side, 2> sides;
  Terms terms;
  std::string uniqueId;
  JSONObject opening;  // what the rules began with
  KeptFight fight;
  std::vector<Done> moves;
  std::vector<Said> said;
  std::map<Id, Watcher> watchers;
  std::int64_t thinksUntil = 0;
  bool ended = false;

public:
  KEPT(id, sides, terms, uniqueId, opening, fight, moves, said, watchers, thinksUntil, ended)
};

}  // namespace practice
