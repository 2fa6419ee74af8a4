/*
 * Checks the test harness itself: that it reports what a player would merely notice, and that a
 * killed run, a second player and passing days behave as other tests rely on. Failures that the
 * harness should raise are caught with EXPECT_NONFATAL_FAILURE, which passes only if exactly one
 * failure with the given text occurs. The tests of killed runs create the world without starting
 * it and play inside PlayAndKill.
 */
#include "GameWorld.h"

#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

#include "data/Conf.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Controls.h"
#include "harness/Wanderer.h"
#include "net/Exchange.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/TimeTools.h"

using testing::ElementsAre;

namespace {

constexpr const char* kChangeName = "/api/profile/changeName";

// Leaves the request on its way: callers decide what to wait for afterwards.
void BeginToChangeName(GameWorld& world, const char* name) {
  world.Tap("CommonPanelHeader/button_settings");
  world.RunUntilState(GameState::MainMenuSettings);
  world.Settle().Tap("UIMainMenuSettings/buttons2").Run(0.5).Tap("name_btn").Run(0.5);
  world.Write("inputField", name).Tap("change_name/buy");
}

struct BrokenScreen : Component {
  void OnEnabled() override { throw std::runtime_error("no such card"); }
};

struct Typo : Component {
  // The path is wrong on purpose, so that the harness has an unknown address to report.
  Routine Send() { co_await Exchange(Get("/api/mian"), kRead); }
};

}  // namespace

TEST(GameWorld, FailsOnWhatAPlayerWouldOnlyWonderAt) {
  GameWorld world;
  EXPECT_NONFATAL_FAILURE(Scene::Root().AddChild("screen").Add<BrokenScreen>(), "no such card");
  EXPECT_NONFATAL_FAILURE(Scene::Root().AddChild("request").Add<Typo>().Send(); world.Run(2), "/api/mian");
  EXPECT_NONFATAL_FAILURE(Loc::Label("Нет такого"); Problems::Finish(), "Нет такого");
  EXPECT_NONFATAL_FAILURE(world.Tap("UIMainMenu/nothing"), "is not there");
  EXPECT_NONFATAL_FAILURE(world.RunUntil([] { return false; }, 0.1), "in vain");
  // An announced problem that does not occur is a failure too, so no expectation can outlive its
  // cause unnoticed.
  EXPECT_NONFATAL_FAILURE(Problems::Expect("a storm"); Problems::Finish(), "never came");

  // Changes the gold on the server's side only, so the header still shows the old sum.
  world.Me().gold += 1;
  EXPECT_NONFATAL_FAILURE(world.CheckHeader(0.1), "the header shows");

  // A button without a handler, which must be found and named by its path.
  world.Find("UIMainMenu")->AddChild("dead").Add<Button>();
  EXPECT_THAT(UnboundButtons(), ElementsAre("UIMainMenu/dead"));
}

TEST(GameWorld, AKilledRunLeavesWhatWasStoredAndAskedAndNothingElse) {
  GameWorld world("veteran", {.start = false});
  world.PlayAndKill([&] {
    // The answer is held back for 5 seconds, so the run is killed after the server took the new
    // name but before the game heard of it.
    world.server.DelayNext(kChangeName, 5);
    BeginToChangeName(world, "Ворон");
    world.RunUntil([&] { return world.server.TimesAsked(kChangeName) == 1; });
    // Notes carry values out of the killed run, where they can be checked afterwards.
    world.notes.Add("name", Player::name());
    SettingsStore::SetInt("saved", 1);
    SettingsStore::Save();
    // Written after Save, so it must be lost with the run while "saved" remains.
    SettingsStore::SetInt("unsaved", 1);
  });
  EXPECT_NE(world.notes.GetString("name"), "Ворон") << "killed before the answer";
  EXPECT_EQ(StateMachine::State(), GameState::Error);

  world.Start();
  // The new name can only come from the server, since the killed game still had the old one.
  EXPECT_EQ(Player::name(), "Ворон");
  EXPECT_EQ(world.server.LastAsked(kChangeName).Text("name"), "Ворон");
  EXPECT_TRUE(SettingsStore::Has("saved"));
  EXPECT_FALSE(SettingsStore::Has("unsaved"));
  world.CheckHeader();
}

TEST(GameWorld, AKilledRunHandsOverItsProblems) {
  GameWorld world("veteran", {.start = false});
  EXPECT_NONFATAL_FAILURE(world.PlayAndKill([&] { world.Tap("nothing"); }), "nothing is not there");
}

TEST(GameWorld, AnotherPlayerActsInTheSameWorld) {
  GameWorld world;
  OtherPlayer other = world.NewPlayer();
  // The other player takes the name first, so the same name must bring up an error for this one.
  EXPECT_FALSE(other.Ask(kChangeName, {{"name", "Ворон"}}).ContainsKey("error"));
  BeginToChangeName(world, "Ворон");
  world.RunUntilShown("change_name/error_label");
}

TEST(GameWorld, DaysPassForPhoneAndServer) {
  GameWorld world;
  std::int64_t before = TimeTools::ServerTime;
  world.PassDays(2).Settle();
  // Two days are 172800 seconds; the 10 leave room for the time that settling takes.
  EXPECT_NEAR(TimeTools::ServerTime - before, 2 * 24 * 3600, 10);
}
