#pragma once

#include <string_view>
#include <vector>

#include "practice/Game.h"

/// One question while it is being answered.
struct Call {
  PracticeGame& game;
  const Question& question;
  PracticePlayer& player;  // whose token came with it
  JSONObject answer;       // the operation's own keys; those of every answer come by themselves

  void Refuse(int error) { answer.Add("error", error); }
  /// The language asked for, else the player's.
  std::string Language() const;
  const JSONValue& Data(const std::string& name) const { return game.Data(name, Language()); }
};

/// What the server does for one address.
struct Operation {
  enum class For { Players, Anybody };  // anybody: also without a token, `player` is then a blank one

  std::string_view path;
  void (*answer)(Call&);
  For whom = For::Players;
};

const Operation* FindOperation(std::string_view path);

// One file for each area of the game, listed in Operations.cpp.
std::vector<Operation> SessionOperations();
std::vector<Operation> MainOperations();
std::vector<Operation> CollectionOperations();
std::vector<Operation> ProfileOperations();
std::vector<Operation> ExplorationOperations();
std::vector<Operation> ArenaOperations();
std::vector<Operation> ReportOperations();
