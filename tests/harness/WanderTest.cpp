/*
 * Lets an automatic player loose in the game from eighteen starting situations, with one test for
 * each row of the table. A row fixes situation, language and seed; environment variables can
 * override all but the language, and then apply alike to each row that runs. The test body states
 * no expectation of its own: after the walk it prints the time played, the screens seen and the
 * controls that did nothing.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <iostream>

#include "GameWorld.h"
#include "harness/Wanderer.h"

namespace {

struct Walk {
  const char* situation;
  const char* language;
  unsigned seed;
  bool damagesAnswers = false;
};
void PrintTo(const Walk& walk, std::ostream* out) { *out << walk.situation; }

// A variable that is set wins even when it holds no number, since atoi then gives 0: DAMAGE=0 and
// an empty DAMAGE both switch off what the raider row asks for.
int Setting(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

struct Wandering : testing::TestWithParam<Walk> {};

}  // namespace

/// By hand: SEED=7 walks another way, RUNS=10 and STEPS=500 a longer one, TELL=1 tells every step, DAMAGE=1
/// damages answers, SITUATION=towers begins elsewhere.
TEST_P(Wandering, MeetsNoProblemAndFindsHome) {
  unsigned seed = Setting("SEED", GetParam().seed);
  std::string situation = std::getenv("SITUATION") ? std::getenv("SITUATION") : GetParam().situation;
  GameWorld world(situation,
                  {.language = GetParam().language, .seed = seed, .testServer = situation == "admin", .start = false});
  Wanderer wanderer(world, seed);
  wanderer.isTalkative = Setting("TELL", 0);
  wanderer.damagesAnswers = Setting("DAMAGE", GetParam().damagesAnswers);
  wanderer.Walk(Setting("RUNS", 2), Setting("STEPS", 80));

  std::cout << "Game time: " << static_cast<int>(wanderer.SecondsPlayed() / 60) << " min\nScreens:";
  for (const std::string& screen : wanderer.Screens()) std::cout << ' ' << screen;
  std::cout << '\n';
  for (const std::string& control : wanderer.DeadControls()) std::cout << "A tap changed nothing: " << control << '\n';
}

INSTANTIATE_TEST_SUITE_P(, Wandering,
                         testing::Values(Walk{"new", "ru", 1}, Walk{"beginner", "en", 2}, Walk{"veteran", "ru", 3},
                                         Walk{"rivals", "ru", 32}, Walk{"tournament", "en", 19},
                                         Walk{"offers", "en", 21}, Walk{"championship-day", "ru", 5},
                                         Walk{"clan-war", "ru", 6}, Walk{"forum-news", "ru", 26},
                                         Walk{"championship-final", "en", 25}, Walk{"festival-ending", "en", 28},
                                         Walk{"clan-leader", "en", 4}, Walk{"clan-admin", "ru", 8},
                                         Walk{"new-year", "ru", 7}, Walk{"goblins", "en", 8}, Walk{"towers", "ru", 9},
                                         Walk{"moderator", "ru", 9}, Walk{"raider", "ru", 10, true}),
                         [](const auto& walk) {
                           // GoogleTest takes only letters, digits and underscores in these names,
                           // so championship-day becomes championship_day. The names must also
                           // stay unique, so a situation can have just one row.
                           std::string name = walk.param.situation;
                           std::ranges::replace(name, '-', '_');
                           return name;
                         });
