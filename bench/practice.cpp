// What one operation of the practice server costs in a small world and in a large one, kept on disk.

#include <benchmark/benchmark.h>

#include <filesystem>

#include "practice/DataFiles.h"
#include "practice/Game.h"
#include "practice/Server.h"

namespace {

using namespace practice;
namespace fs = std::filesystem;

// Each run gets a server and a folder of its own. The fields are made anew from a running number
// for every request, since a change of name needs a fresh reqId and name each time.
void Measure(benchmark::State& state, const char* path, Fields (*fields)(const std::string& number)) {
  // mkdtemp writes the real name over the X's in this very string, so remove_all below finds the
  // folder.
  std::string folder = fs::temp_directory_path() / "dornvale-bench-XXXXXX";
  {
    // The inner block ends the server's life before the folder with its database is removed.
    Server server({.situation = "veteran",
                   .seed = 1,
                   .store = mkdtemp(folder.data()) + std::string("/world.sqlite"),
                   .remembersQuestions = false});
    Game& game = server.World();
    JSONObject veteran = ReadSituation(game.options.data, "veteran", game.Time()).GetObject("player");
    // The argument counts all players, those of the situation included; only the missing ones are
    // added.
    while (std::ssize(game.Players()) < state.range())
      game.AddPlayer(veteran.Add("name", "Other " + std::to_string(game.Players().size())));
    // Plenty for 500 paid requests in a row.
    game.Hero().gold = 1'000'000'000;
    Fields session = {{"token", server.Token()}};
    // Gives "/api/pvp" a fight to report on.
    server.Answer("/api/pvp/join", session, {{"bot", "1"}});

    int number = 0;
    for (auto _ : state) {
      std::string answer = server.Answer(path, session, fields(std::to_string(++number)));
      if (answer.find("\"error\"") != answer.npos) state.SkipWithError("refused");
    }
  }
  fs::remove_all(folder);
}

Fields None(const std::string&) { return {}; }
Fields NewName(const std::string& number) { return {{"reqId", number}, {"name", "Name " + number}}; }

void Worlds(benchmark::internal::Benchmark* benchmark) {
  // A fixed count, so that both world sizes answer equally many requests.
  benchmark->Arg(150)->Arg(5000)->Iterations(500)->Unit(benchmark::kMicrosecond);
}

BENCHMARK_CAPTURE(Measure, MainState, "/api/main", None)->Apply(Worlds);
BENCHMARK_CAPTURE(Measure, Payment, "/api/profile/changeName", NewName)->Apply(Worlds);
BENCHMARK_CAPTURE(Measure, FightPoll, "/api/pvp", None)->Apply(Worlds);

}  // namespace

BENCHMARK_MAIN();
