#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace practice {

/// How a practice server begins.
struct Options {
  std::string data = "practice/data";  // the situations lie beside this folder
  std::string situation = "new";       // of a new world; one that is in the store already goes on as it is
  std::uint64_t seed = 0;              // of all that is drawn, tokens too; 0: another each time
  std::function<double()> clock;       // Unix time in seconds; none: this machine's
  std::string store;                   // the file that the world is kept in; empty: it ends with the server
  bool testServer = false;             // answers the operations of `Who::Tester`
  bool handsOutPlayers = false;        // new clients become the situation's players, the hero first
  bool remembersQuestions = true;      // for `Server::Asked`
};

}  // namespace practice
