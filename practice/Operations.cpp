/*
 * Gathers the operations of all areas into one table by path, and settles the language of a call.
 */
#include "practice/Operations.h"

#include <unordered_map>

const Operation* FindOperation(std::string_view path) {
  // Built at the first call. The keys are views, so each path's text must outlive the table; of
  // two equal paths the first stays.
  static const auto operations = [] {
    std::unordered_map<std::string_view, Operation> all;
    for (auto area : {SessionOperations, MainOperations, CollectionOperations, ProfileOperations, ExplorationOperations,
                      ArenaOperations, ReportOperations})
      for (const Operation& operation : area()) all.emplace(operation.path, operation);
    return all;
  }();
  auto found = operations.find(path);
  return found == operations.end() ? nullptr : &found->second;
}

std::string Call::Language() const {
  return question.Has("language") ? question.Text("language") : player.user.GetString("language");
}
