#pragma once

#include <map>
#include <optional>
#include <source_location>
#include <string_view>
#include <vector>

#include "practice/Deed.h"
#include "practice/Error.h"
#include "practice/Game.h"
#include "practice/Question.h"

namespace practice {

/// One request while it is being answered.
struct Call {
  Game& game;
  const Question& question;
  Player& player;     // whose token came with it; a blank one where anybody may ask and there is none
  Player& sender;     // whose rights count: the same, or the member of staff who acts as that player
  JSONObject answer;  // the operation's own keys; those of every answer come by themselves
  std::optional<Error> refusal;
  std::optional<std::string> file;  // these bytes go out in place of any keys

  /// All that the operation has changed is undone when it returns. Keys in `answer` still go out.
  void Refuse(Error error) { refusal = error; }
  /// An error code in an answer whose changes stand.
  void Warn(Error error) { answer.Add("error", static_cast<int>(error)); }

  /// The language asked for, else the player's.
  std::string Language() const { return question.Has("language") ? question.Text("language") : player.language; }
  /// A file of the data folder in that language.
  JSONObject Data(const std::string& name) const { return game.Data(name, Language()); }
};

/// Who may ask.
enum class Who {
  Anybody,  // also without a token
  Player,
  Moderator,  // or a higher rank; with the operation's right, if it names one
  Support,
  Administrator,
  Tester,  // any player, but only on a test server
};

/// What the server does for one address.
struct Operation {
  std::string_view path;
  void (*answer)(Call&);
  Who who = Who::Player;
  Right right = Right::None;
};

/// Where an area takes part in what is common. Areas are called in the order of their file names.
struct Hooks {
  /// A new player, with the keys that the situation has for them. The fields of `Player` are read already.
  void (*setUpPlayer)(Player&, const JSONObject& keys) = nullptr;
  /// A new world, with the situation's "world". Its named players are there already.
  void (*setUpWorld)(Game&, const JSONObject& keys) = nullptr;

  /// Before every answer: first the world, then the player who asks. Any time may have passed, or none.
  void (*asTimePasses)(Game&) = nullptr;
  void (*asTimePassesFor)(Player&) = nullptr;
  void (*onDeed)(Player&, const Deed&) = nullptr;

  /// Every answer to a player; its "user"; the "highlight" in that.
  void (*toEnvelope)(Player&, JSONObject& envelope) = nullptr;
  void (*toPlayerBlock)(Player&, JSONObject& user) = nullptr;
  void (*toBadges)(Player&, JSONObject& highlight) = nullptr;
  /// The answers of /api/main and /api/main/cards.
  void (*toMainState)(Call&) = nullptr;
  void (*toDefinitions)(Call&) = nullptr;
};

/// One part of the game on the server. A constant at the end of its file is all that it takes to be served:
///
///   const Area clans{{{"/api/clan/create", Create}, {"/api/clan/kick", Kick}}, {.toMainState = TellClan}};
class Area {
public:
  Area(std::vector<Operation> operations, Hooks hooks = {},
       std::source_location where = std::source_location::current());
  ~Area();
  Area(const Area&) = delete;

  /// The operations of all areas. Throws std::logic_error when a path is there twice.
  static std::map<std::string_view, Operation> Operations();

  /// Calls one hook of every area that has it: `Area::Each(&Hooks::toMainState, call)`.
  static void Each(auto Hooks::* hook, auto&&... arguments) {
    for (const Area* area : All())
      if (area->hooks.*hook) (area->hooks.*hook)(arguments...);
  }

private:
  static std::vector<const Area*>& All();

  std::vector<Operation> operations;
  Hooks hooks;
  std::string_view file;
};

/// For an operation that only takes note.
inline void Accept(Call&) {}

/// The "user" of an answer.
JSONObject PlayerBlock(Player& player);

}  // namespace practice
