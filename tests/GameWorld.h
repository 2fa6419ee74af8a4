#pragma once

#include <gtest/gtest.h>

#include "harness/HeadlessGame.h"

/// The whole game for a test of a feature; every problem (`harness/Problems.h`) fails the test. All that it can do is
/// in `harness/HeadlessGame.h`, `Driver.h` and `TestServer.h`; `tests/harness/GameWorldTest.cpp` shows each once.
///
///     GameWorld world("veteran");
///     world.Tap("CommonPanelHeader/button_settings");
///     world.RunUntilState(GameState::MainMenuSettings);
class GameWorld : public HeadlessGame {
public:
  explicit GameWorld(const std::string& situation = "veteran") : GameWorld(situation, Options()) {}
  GameWorld(const std::string& situation, Options options) : HeadlessGame(situation, std::move(options)) {
    beforeKill = [] {
      if (testing::Test::HasFailure()) Problems::Report("an expectation failed in the killed run, see above");
    };
  }
};
