/*
 * Tries out the debugging and administration aids, and also achievements and the depth of the
 * header. Results are read where a developer would meet them: in labels of the scene, in the
 * console's last lines or in the number of requests that the server counted. Several aids are
 * steered by static switches, which a test sets before it causes the output it looks for.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/debug/DebugLogIOS.h"
#include "app/debug/Probes.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/services/SocialPlatforms.h"
#include "engine/scene/Scene.h"
#include "engine/system/Console.h"
#include "fight/engine/GameLogger.h"
#include "net/GameLoggers.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "shop/admin/TestController.h"

using testing::HasSubstr;

TEST(DeveloperTools, TheTestPanelGoesRoundItsEffects) {
  GameWorld world;
  world.GoTo(GameState::TestListPanel).Run(0.5);
  EXPECT_EQ(world.Text("UITestPanel/caption"), "fireball");
  EXPECT_EQ(world.Tap("UITestPanel/prev").Text("UITestPanel/caption"), "healing");
  EXPECT_EQ(world.Tap("UITestPanel/next").Text("UITestPanel/caption"), "fireball");
  EXPECT_FALSE(world.Tap("UITestPanel/close").IsShown("UITestPanel"));
}

TEST(DeveloperTools, AnAdministratorSeesTheLogUntilItIsSwitchedOff) {
  GameWorld world;
  SaveManager::SetSaveBool(SaveManager::Keys::AdminMode, true);
  Log::SetWriteToScreen(true);
  ScreenLogger().log("a move");
  EXPECT_THAT(world.Text("ScreenLog/lines"), HasSubstr("LogWrite: a move"));
  Log::SetWriteToScreen(false);
  EXPECT_FALSE(world.IsShown("ScreenLog/lines"));
}

TEST(DeveloperTools, AFightsLinesReachTheServerOnlyWhileDebugging) {
  GameWorld world;
  GameLoggerFactory::getInstance()->log("unheard");
  GameLoggerFactory::debug = true;
  // The line before was logged with the switch off and must cause no request, so the server's
  // count stays at one.
  GameLoggerFactory::getInstance()->log("heard");
  world.Run(2);
  EXPECT_EQ(world.server.TimesAsked("/api/log/client"), 1);
}

TEST(DeveloperTools, TheSignInLogDropsRepeatsAndItsOldestLines) {
  GameWorld world;
  auto& panel = Scene::Find("UI Root")->AddChild("log").Add<DebugLogIOS>();
  panel.count = 3;
  // With room for 3 lines, the second "b" is dropped and a, b, c remain. The following "c" is let
  // in by its true flag although it repeats the last line, and it pushes out "a", which leaves b,
  // c, c.
  for (const char* line : {"a", "b", "b", "c"}) DebugLogIOS::Log(line);
  DebugLogIOS::Log("c", true);
  EXPECT_EQ(panel.log->Text(), "Debug IOS Log:\n • b\n • c\n • c\n");
}

TEST(DeveloperTools, ProbesReportToTheConsole) {
  GameWorld world;
  Object& place = Scene::Find("UI Root")->AddChild("sales");
  place.Add<Sprite>();
  auto& box = place.Add<UIComboBox>();
  place.Add<TestController>(box).SetComboBox();
  place.Add<TestClickedColliderFinder>();
  world.Run(1.5);
  box.OnChange.Raise(box, box.Items().at(0));
  EXPECT_THAT(Console::LastLines().back().text, HasSubstr("Name = 3 в 1, SaleId: 12"));
  // Adding the component is what makes it report, so the message has to be expected before that.
  Problems::Expect("!!!!!!");
  place.Add<TestOnEnable>();
}

TEST(Achievements, AllAreListedAndTheirDescriptionsAreAskedForOnce) {
  GameWorld world;
  std::vector<GameServices::Achievement> states;
  SocialPlatformsController::UpdateAchievement(15, 1);
  SocialPlatformsController::LoadAchievements([&](const auto& list) { states = list; });
  SocialPlatformsController::LoadAchievementsDescriptions([](const auto&) {});
  world.Run(2);
  ASSERT_EQ(states.size(), 10u);
  // The place in the list is not the achievement's number: number 15 stands at index 8. Its
  // neighbour is checked to see that the update touched nothing else there.
  EXPECT_EQ(states[8].id, AchievementList::GetId(15));
  EXPECT_TRUE(states[8].completed);
  EXPECT_FALSE(states[7].completed);

  std::size_t described = 0;
  // No time runs between this call and the check, so the list must be handed over at once, from
  // what the first call fetched.
  SocialPlatformsController::LoadAchievementsDescriptions([&](const auto& list) { described = list.size(); });
  EXPECT_EQ(described, 10u);
}

TEST(Header, ReturnsToItsOwnDepthThoughItWasRaisedAsItFirstShowed) {
  GameWorld world("veteran", {.start = false});
  world.Launch().Frames(2);
  StateMachine::SetState(GameState::MainMenu);
  auto header = PanelOf<CommonPanelHeader>();
  // The depth is read before another frame runs, so the raise below falls into the header's first
  // showing. A depth remembered after the raise would be 200, and leaving the window would then
  // not restore this one.
  int own = header->Depth();
  CommonPanelHeader::ServeOver(*PanelOf<UIMainMenu>(), 200);
  world.Frames(2);
  EXPECT_EQ(header->Depth(), 200);
  CommonPanelHeader::LeaveWindow(*PanelOf<UIMainMenu>());
  EXPECT_EQ(header->Depth(), own);
}
