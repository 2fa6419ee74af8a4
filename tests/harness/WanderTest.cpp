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
};
void PrintTo(const Walk& walk, std::ostream* out) { *out << walk.situation; }

int Setting(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

struct Wandering : testing::TestWithParam<Walk> {};

}  // namespace

/// By hand: SEED=7 walks another way, RUNS=10 and STEPS=500 a longer one, TELL=1 tells every step.
TEST_P(Wandering, MeetsNoProblemAndFindsHome) {
  unsigned seed = Setting("SEED", GetParam().seed);
  GameWorld world(GetParam().situation, {.language = GetParam().language, .seed = seed, .start = false});
  Wanderer wanderer(world, seed);
  wanderer.isTalkative = Setting("TELL", 0);
  wanderer.Walk(Setting("RUNS", 2), Setting("STEPS", 80));

  std::cout << "Screens:";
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
                                         Walk{"clan-leader", "en", 4}, Walk{"new-year", "ru", 7}),
                         [](const auto& walk) {
                           std::string name = walk.param.situation;
                           std::ranges::replace(name, '-', '_');
                           return name;
                         });
