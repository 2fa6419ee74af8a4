/*
 * Follows a rise in level from the server's answer to the reward screen and to the gold in the
 * header. The helper world feeds answers straight into the header, first level 5 with 100 gold and
 * later level 7 with 125, and the difference sets off the reward. Lessons and other open rewards
 * can hold the screen back, and the tests switch both by hand. The last test does the same for the
 * simple reward, which flies to the header at a tap.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/popups/UINewLevel.h"
#include "app/popups/UIRewardResourcesSimple.h"
#include "data/Bosses.h"
#include "data/DataPool.h"
#include "data/Lessons.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/fight/Fights.h"
#include "shell/BackKey.h"
#include "shell/StateMachine.h"

using testing::ElementsAre;

namespace {

struct LevelWorld : GameWorld {
  Ref<CommonPanelHeader> header;

  LevelWorld() : GameWorld("beginner") {
    header = PanelOf<CommonPanelHeader>();
    // This first answer is the level to rise from; without it the next one would have nothing to
    // be compared with.
    Answer(R"({"id": 7, "level": 5, "exp": 1, "expNext": 9, "gold": 100, "tutorialStep": 16, "tutorialSubstep": 99})");
  }
  void Answer(std::string_view user) {
    header->Set(JSONObject::Parse(user));
    header->UpdateResources();
  }
  // Opens the panel with its count from 5 to 7 without going through the reward state. The lesson
  // runs only while the answer is taken in and is cleared again before the panel starts.
  void LevelUpOnThePanel(const char* reward) {
    Lessons::running = Lesson::Shop;  // keeps it from the reward screen
    LevelUp(reward);
    Lessons::running = {};
    UINewLevel::ShowProcess(5, 7);
  }
  void LevelUp(const char* reward) {
    Answer(R"({"id": 7, "level": 7, "exp": 1, "expNext": 9, "gold": 125, "levelUp": )" + std::string(reward) + "}");
  }
};

}  // namespace

TEST(NewLevel, CountsUpThenHandsOverWhatWasWon) {
  LevelWorld game;
  game.LevelUpOnThePanel(R"({"energy": 20, "gold": 25, "trainExp": 140})");
  ASSERT_TRUE(UINewLevel::IsShown());
  // The answer already says 125, but the header keeps the old sum until the coins have arrived.
  EXPECT_EQ(game.header->headerResources->goldLabel->Value(), 100);

  std::vector<std::string> levels;
  // Looks at the label after each single frame and notes only changes, so a level that was skipped
  // or came twice would show in the list.
  for (int i = 0; i < 120; ++i) {
    std::string level = game.Frames(1).Text("UINewLevel/level_label");
    if (levels.empty() || levels.back() != level) levels.push_back(level);
  }
  EXPECT_THAT(levels, ElementsAre("5", "6", "7"));
  EXPECT_EQ(game.Text("UINewLevel/gold_reward/value"), "25");

  game.Tap("UINewLevel/footer").Run(1);
  EXPECT_TRUE(UINewLevel::IsShown());  // the gold is on its way
  game.Run(4);
  EXPECT_FALSE(UINewLevel::IsShown());
  EXPECT_EQ(game.header->headerResources->goldLabel->Value(), 125);
  EXPECT_EQ(game.header->Depth(), 16);
}

TEST(NewLevel, WaitsForTheTutorialAndForTheRewardThatIsOpen) {
  LevelWorld game;
  bool isRewardOpen = true;
  std::function<void()> rewardCloses;
  std::vector<int> shown;
  Lessons::running = Lesson::Shop;
  // The three hooks stand in for the reward window: the test says whether it is open, keeps what
  // should happen when it closes, and notes what would be shown.
  UINewLevel::hooks.isRewardOpen.Replace([&] { return isRewardOpen; });
  UINewLevel::hooks.whenRewardCloses.Replace([&](std::function<void()> then) { rewardCloses = std::move(then); });
  UINewLevel::hooks.openReward.Replace(
      [&](const JSONObject& reward, int from, int to) { shown = {reward.GetInt("gold"), from, to}; });

  game.LevelUp(R"({"gold": 25})");
  // During a lesson the reward is only remembered; nobody waits for the open window yet.
  EXPECT_TRUE(UINewLevel::was_set);
  EXPECT_FALSE(rewardCloses);

  Lessons::running = {};
  UINewLevel::Show(5, 7);
  ASSERT_TRUE(rewardCloses);
  EXPECT_TRUE(shown.empty());
  // Closing the other reward lets the kept one open with its 25 gold and the levels 5 and 7, and
  // only then is the memory of it cleared.
  rewardCloses();
  EXPECT_THAT(shown, ElementsAre(25, 5, 7));
  EXPECT_FALSE(UINewLevel::was_set);
}

TEST(NewLevel, ThatAFightBringsToWhoHasLeftTheGameWaitsUntilTheNextStartHasLoaded) {
  GameWorld world("veteran", {.start = false});
  world.Me().exp = 2390;  // ten are missing
  world.PlayAndKill([&] {
    Queue(RequestTypes::FightEnter);
    world.RunUntilState(GameState::FightPvPWait_v02);
    world.Run(0.5).Tap("UIFightWait_v02/locker");
    world.RunUntilState(GameState::FightPvP);
  });
  // The fight goes on at the practice server while the game is closed, so it can be won there
  // without the player.
  practice::Referee& fight = *practice::FightOf(world.Me());
  fight.Win(fight.SideOf(world.Me()));
  world.Practice().KeepChanges();
  ASSERT_EQ(world.Me().level, 18);
  world.Launch();
  world.RunUntilState(GameState::RewardTemp);
  // The bosses and cards must be loaded by the time the reward opens, so both are checked at the
  // moment its state is reached.
  EXPECT_TRUE(Bosses::areKnown);
  EXPECT_EQ(DataPool::MyCards.cards.size(), world.Me().cards.size());
}

TEST(NewLevel, ShowsOnlyWhatIsWonAndIgnoresHastyTaps) {
  LevelWorld game;
  game.LevelUpOnThePanel(R"({"energy": 20})");
  UINewLevel& panel = *PanelOf<UINewLevel>();
  EXPECT_FALSE(panel.gold_reward->object().IsActive());
  EXPECT_EQ(panel.resources_panel->position.x, 145);
  // The first call comes right after the opening and is ignored. The two below come without a
  // frame between them, as a double tap would, and the panel still closes once.
  panel.OnClose();
  game.Run(3);
  EXPECT_TRUE(UINewLevel::IsShown());
  panel.OnClose();
  panel.OnClose();
  game.Run(3);
  EXPECT_FALSE(UINewLevel::IsShown());
}

TEST(SimpleReward, FliesToTheHeaderAtATapAndGoesBack) {
  LevelWorld game;
  StateMachine::SetState(GameState::RewardResourcesSimple);
  game.Run(1);
  auto& screen = *PanelOf<UIRewardResourcesSimple>();
  RewardCommon reward;
  reward.gold = 10;
  reward.exp = 3;
  screen.Set(reward, nullptr);
  screen.Show();
  // At 0.55 seconds the picture is fading in and its number hasn't begun; half a second later the
  // number is fully there.
  game.Run(0.55);
  auto gold = game.Find("resContainer/gold")->Get<UIRewardItemCommon>();
  EXPECT_GT(gold->baseAlpha->Value(), 0);
  EXPECT_EQ(gold->textAlpha->Value(), 0) << "the number follows its picture";
  game.Run(0.5);
  EXPECT_EQ(gold->textAlpha->Value(), 1);
  EXPECT_EQ(game.Find("resContainer/gold")->position.x, -49);
  EXPECT_EQ(game.Find("resContainer/exp")->position.x, 1);
  // Half a second after the tap the things are still flying, so the state must not have changed
  // yet.
  game.Tap("UIRewardResourcesSimple/backgroundAlpha").Run(0.5);
  EXPECT_EQ(StateMachine::State(), GameState::RewardResourcesSimple);
  game.Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}
