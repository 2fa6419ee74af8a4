/*
 * Runs all tests with a listener that turns problems reported by the game into failures of the
 * running test; it watches from a test's start and finishes at its end.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <source_location>

#include "engine/system/Console.h"
#include "harness/Problems.h"

namespace {

/// Every problem fails the test in which it happens.
class ProblemWatcher : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    Problems::Watch();
    Problems::SendTo([](const std::string& problem, std::source_location where) {
      if (where.line() > 0) ADD_FAILURE_AT(where.file_name(), static_cast<int>(where.line())) << problem;
      else ADD_FAILURE() << problem;
    });
  }
  void OnTestEnd(const testing::TestInfo&) override { Problems::Finish(); }
};

}  // namespace

int main(int count, char** words) {
  testing::InitGoogleMock(&count, words);
  if (!std::getenv("VERBOSE")) Console::PrintFrom(Console::Kind::Warning);
  testing::UnitTest::GetInstance()->listeners().Append(new ProblemWatcher);
  return RUN_ALL_TESTS();
}
