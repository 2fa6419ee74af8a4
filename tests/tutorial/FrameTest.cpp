/*
 * Plays the tutorial's lessons inside a whole game with a server that the tests can make fail,
 * delay or forget. GameWorld starts from a named player state, and Pupil follows the lesson as
 * told until a condition holds or a certain line is said. From there a test leaves the path with a
 * wrong tap, a lost answer or a long wait, and checks that the lesson either holds or lets the
 * player go. Progress is read both from TutorialHistory in the game and from the player's record
 * on the server.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "data/Conf.h"
#include "engine/system/SettingsStore.h"
#include "engine/system/Window.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/table/UIFight.h"
#include "harness/Pupil.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/tutorial/Tutorial.h"
#include "shell/StateMachine.h"
#include "tutorial/Script.h"
#include "tutorial/TutorialHistory.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/CardWalk.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* kRewardPath = "/api/main/getTutorReward";

UITutorial& Overlay() { return *PanelOf<UITutorial>(); }
// Both parts are needed: a lesson may have ended while its collider still covers the screen, and
// then the player could touch nothing.
bool IsFree() { return !Lessons::IsRunning() && !Overlay().blockCollider->IsActive(); }

/// Lets time pass in long frames.
void Idle(GameWorld& world, int seconds) { world.Frames(seconds * 5, 0.2); }

Routine Ping() { co_await Exchange(Get("/api/main/ping"), kRead); }

TEST(Tutorial, TheNameScrollWaitsAndTellsWhyANameIsRefused) {
  GameWorld world("new");
  // Gives the name to another player, so that the first attempt below is refused by the server's
  // records and "x" by the rule for names.
  world.Practice().NewPlayer("beginner").name = "Taken";
  Pupil pupil(world);
  pupil.PlayUntil([] { return Overlay().nameScroll->IsShown(); });
  // Much longer than a lesson waits for something that can't happen, but a scroll that waits for a
  // name must stay.
  Idle(world, 60);
  for (auto [name, complaint] : {std::pair{"Taken", "Такое имя уже существует"}, {"x", "Имя может содержать"}}) {
    world.Write("nameScroll/input", name).Tap("nameScroll/ok").Run(1);
    EXPECT_THAT(world.Text("bubble_text"), testing::StartsWith(complaint));
  }
  pupil.PlayUntilSaid("tutorial_1_welcome_1");
  EXPECT_THAT(world.Text("textLabel"), testing::HasSubstr("Robin"));

  // An error while the lesson holds the fight lets it go.
  pupil.PlayUntilSaid("tutorial_1_warior");
  ASSERT_TRUE(PanelOf<UIFight>()->freezeFight);
  // The request has nothing to do with the lesson; an error in the common queue is enough to end
  // it. No stage is recorded for the lesson it broke off.
  world.server.Next("/api/main/ping", R"({"error": 500})");
  Queue("failing", Ping);
  world.Run(1);
  EXPECT_TRUE(IsFree());
  EXPECT_FALSE(PanelOf<UIFight>()->freezeFight);
  EXPECT_EQ(TutorialHistory::GetStage(1), 0);
}

TEST(Tutorial, ATapSkipsNoLineThatHasOnlyJustAppeared) {
  GameWorld world("veteran");
  Script(Overlay(), {}).Block().ShowNarrator().SayText("first").Tap().SayText("second").Tap();
  for (const char* line : {"first", "second"}) {
    // A press three frames after the line appeared is too early and must leave it standing for the
    // following second. The next press, after that second, moves on.
    world.Frames(3).PressAt(Window::SceneToPixel({})).Release().Run(1);
    EXPECT_EQ(world.Text("textLabel"), line);
    world.PressAt(Window::SceneToPixel({})).Release();
  }
}

TEST(Tutorial, TheFirstFightGoesAsTheNarratorTellsIt) {
  GameWorld world("new");
  Pupil pupil(world);
  pupil.PlayUntilSaid("tutorial_1_knight_2");
  // At this line both cards must have lost health already, as the narrator speaks of a fight that
  // has to have gone this way.
  for (int id : {CardWalk::kKnight, CardWalk::kMage}) {
    const FightCardData& card = *CardWalk::GetCard(id, true)->card_data;
    EXPECT_LT(card.health, card.health_max) << id;
  }
  pupil.PlayUntilSaid("tutorial_1_greatjob");
  EXPECT_TRUE(PanelOf<UIFight>()->MyTurn()) << "the archer has shot before his speech hides the table";
  EXPECT_TRUE(CardWalk::GetCard(CardWalk::kWarrior, false)->Dead());
  EXPECT_FALSE(CardWalk::GetCard(CardWalk::kRanger, false)->Dead());
}

TEST(Tutorial, ASecondTapOnWhatLeadsToATalkDoesNotSkipIt) {
  GameWorld world("lesson-2");
  Pupil pupil(world);
  pupil.PlayUntil([] { return StateMachine::State() == GameState::CardInfo; });
  // Waiting for the collection alone would stop too early, since the lesson passes through it
  // before the card is opened.
  pupil.PlayUntil([] { return StateMachine::State() == GameState::Collection; });
  world.Run(1);
  // The spot is worked out before the first tap, because the second has to hit the same pixel
  // after the talk has come up over the button.
  const Vec2 close = Window::SceneToPixel(world.Find("UICardColl/close")->WorldPosition());
  for (int taps = 0; taps < 2; ++taps) world.PressAt(close).Release().Run(0.5);
  EXPECT_EQ(world.Run(3).Text("textLabel"), Loc::Get("tutorial_2_greatjob"));
  EXPECT_TRUE(Overlay().blockCollider->IsActive());
}

TEST(Tutorial, OnlyTheHoleTakesATapAndOnlyWhenItsTurnHasCome) {
  GameWorld world("lesson-2");
  Pupil pupil(world);
  // Presses the screen where the object stands, not the object itself, so whatever lies above it
  // can take the tap.
  auto tapOn = [&](const char* path) {
    world.PressAt(Window::SceneToPixel(world.Find(path)->WorldPosition())).Release().Run(0.5);
  };
  pupil.PlayUntilSaid("tutorial_2_collection_1");
  // This is the right button, but its turn hasn't come, so the line stays the same.
  tapOn("CommonPanelFooter_v05/sectors1");
  EXPECT_EQ(world.Text("textLabel"), Loc::Get("tutorial_2_collection_1"));
  pupil.PlayUntilSaid("tutorial_2_collection_3");
  // Now the hole is open, and still a tap beside it, the back key and half a minute of waiting
  // must not change the screen.
  tapOn("CommonPanelFooter_v05/sectors3");
  world.Back();
  Idle(world, 30);
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
  tapOn("CommonPanelFooter_v05/sectors1");
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
  EXPECT_EQ(world.server.LastAsked("/api/main/trackTutorStep").Number("step"), 40);

  // The queue loses the first request for the gift, and the line the answer to the second.
  pupil.PlayUntilSaid("tutorial_2_greatjob");
  int gold = world.Me().gold;
  world.server.LoseNextAnswer(kRewardPath);
  // The slow request for the main menu keeps the queue busy, so the one for the gift is still
  // waiting there when it is thrown out.
  world.server.DelayNext("/api/main", 5);
  Queue(RequestTypes::MainMenu);
  tapOn("textLabel");
  EXPECT_TRUE(ActionManager::HasRequest("tutorial_reward_3"));
  ActionManager::UnActualizeRequests();
  pupil.PlayUntil([] { return !Overlay().blockCollider->IsActive(); });
  // The gift was asked for more than once, yet it must be paid exactly once and without a failure
  // shown to the player.
  EXPECT_EQ(world.Me().gold, gold + 5);
  EXPECT_THAT(pupil.failures, IsEmpty());
  world.CheckHeader();
}

TEST(Tutorial, LetsGoWhenNothingCanBeDone) {
  GameWorld world("beginner");
  Script script(Overlay(), Lesson::Shop);
  Ref<Object> button = world.Find("UIMainMenu/quest_btn");
  auto never = [] { return false; };
  // Takes 25 seconds a call. The lesson must still hold at 15 and reports whether it has let go by
  // 25, so giving up sooner fails here and giving up later shows in the result.
  auto isLetGo = [&] {
    Idle(world, 15);
    EXPECT_FALSE(IsFree());
    Idle(world, 10);
    return IsFree();
  };

  script.Block().Until(never);
  EXPECT_TRUE(isLetGo());
  script.Block().Press(MakeHole({.target = button, .size = {100, 100}, .offset = {0, -3000}}));
  EXPECT_TRUE(isLetGo()) << "a hole out of reach";

  // This hole can be reached, so the lesson goes on waiting for the player. Its action does
  // nothing, and after three taps without effect the lesson counts as stuck.
  script.Block().Open(MakeHole({.target = button, .size = {100, 100}, .action = [] {}})).Until(never);
  EXPECT_FALSE(isLetGo());
  for (int taps = 0; taps < 3; ++taps) world.PressAt(Window::SceneToPixel(button->WorldPosition())).Release();
  EXPECT_TRUE(isLetGo()) << "a button that refuses";

  script.Block().Until(never);
  // An open message stops the countdown, as the player can't go on before reading it.
  UICommonDialog::Tell("The account is linked already");
  EXPECT_FALSE(isLetGo()) << "a message that is still being read";
}

TEST(Tutorial, GivesWayToAFightThatWasAlreadyBeingSought) {
  GameWorld world("lesson-16");
  world.Tap("UIMainMenu/arena_btn").RunUntil(Lessons::IsRunning);
  // The fight had been asked for before the lesson began. It must start all the same, and lesson
  // 16 keeps stage 0.
  PanelOf<UIFightWait_v02>()->OnCenter();
  world.RunUntilState(GameState::FightPvP);
  EXPECT_TRUE(IsFree());
  EXPECT_EQ(TutorialHistory::GetStage(16), 0);
}

TEST(Tutorial, SkippingHoldsOnAnEmptyDevice) {
  GameWorld world("lesson-2", {.start = false});
  world.PlayAndKill([&] {
    world.Tap("skipButton").Run(1).Tap("UICommonDialog/button_1").Run(1);
    EXPECT_TRUE(IsFree());
    // Skipping covers the lessons still ahead. The first was already done, so it doesn't count as
    // skipped.
    EXPECT_TRUE(TutorialHistory::WasSkipped(16));
    EXPECT_FALSE(TutorialHistory::WasSkipped(1));
    world.Tap("CommonPanelFooter_v05/sectors2");
    world.RunUntilState(GameState::MainMenu);
  });
  EXPECT_EQ(world.server.LastAsked("/api/main/skipTutorial").Number("step"), 2);
  // Read before the settings are wiped. The token leads the empty device to the same account, so
  // the skipping can come back from the server alone.
  std::string token = world.Me().token;
  SettingsStore::DeleteAll();
  world.UseDeviceOf(token).Start();
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_TRUE(IsFree());
  // 99 is the stage of a finished lesson.
  for (auto [lesson, stage] : Lessons::stages) EXPECT_EQ(stage, 99) << static_cast<int>(lesson);
}

TEST(Tutorial, AReleaseHasNeitherSkipButtonNorAdministratorsPanel) {
  GameWorld world("lesson-2");
  // The button is there at first, so its absence below comes from the changed server setting and
  // not from the lesson.
  ASSERT_TRUE(world.Run(1).IsShown("skipButton"));
  Conf::server_api = "http://127.0.0.1:27311";
  // The lesson has to start anew for the setting to take effect on it.
  Overlay().Reset();
  Overlay().TryStartTutorial(*TutorialRegistrator::GetTutorial(2));
  world.Run(1);
  // The handlers are called directly, since hiding the buttons isn't enough: the calls themselves
  // must open nothing and leave the lesson running.
  Overlay().OnSkipTutorial();
  Overlay().ON_ADMINTutorial();
  world.Run(1);
  EXPECT_TRUE(Overlay().blockCollider->IsActive());
  for (const char* path : {"skipButton", "UICommonDialog/button_1", "UITutorialAdminPanel"})
    EXPECT_FALSE(world.IsShown(path)) << path;
}

TEST(Tutorial, ProgressGoesByTheOrderOfTheLessonsAndNeverBack) {
  GameWorld world("lesson-2", {.start = false});
  // A second client with the same id and token, which writes progress before the game has started.
  OtherPlayer me{world.server, world.Me().id, world.Me().token};
  // Neither the lower substep 2 nor the earlier lesson 9 may take the player back from stage 3 of
  // lesson 15.
  for (auto [step, substep] : {std::pair{"9", "1"}, {"15", "3"}, {"15", "2"}, {"9", "99"}})
    me.Ask("/api/main/saveTutorStep", {{"step", step}, {"substep", substep}});
  world.Start();
  std::vector<int> stages;
  for (int index : {1, 9, 15, 10, 14, 16}) stages.push_back(TutorialHistory::GetStage(index));
  // 10 and 14 read 0 although their numbers are below 15: the place in the order of lessons
  // decides, and they come after it.
  EXPECT_THAT(stages, ElementsAre(99, 99, 3, 0, 0, 0));
  EXPECT_TRUE(TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::SpellBook));
  EXPECT_EQ(TutorialMenuBlocker::Hint(TutorialMenuBlocker::SpellBook), "До открытия осталось победить врагов: 7");

  int posts = world.server.TimesAsked("/api/main/saveTutorStep");
  // Stage 2 lies behind the 3 already reached, so nothing is sent. Lesson 10 comes later in the
  // order and makes the one new request.
  TutorialHistory::MarkAsComplete(15, 2, false, true);
  TutorialHistory::MarkAsComplete(10, 1, false, true);
  world.Run(1);
  EXPECT_EQ(world.server.TimesAsked("/api/main/saveTutorStep"), posts + 1);
  EXPECT_EQ(world.Me().State<practice::TutorialProgress>().step, 10);
  EXPECT_FALSE(TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::SpellBook)) << "a later lesson has begun";
  EXPECT_TRUE(TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::MainMenu));

  EXPECT_EQ(me.Ask(kRewardPath, {{"rewardId", "7"}}).GetObject("reward").GetInt("gold"), 5);
  // The same reward is paid once; a second request gets an answer without one.
  EXPECT_FALSE(me.Ask(kRewardPath, {{"rewardId", "7"}}).ContainsKey("reward"));
}

TEST(Tutorial, TheAdministratorsPanelCompletesAndResetsLessons) {
  GameWorld world("lesson-2");
  Overlay().ON_ADMINTutorial();
  world.Settle();
  EXPECT_EQ(world.Text("currentTutorialLabel"), "(2) TutorUpgradeCard");
  world.Tap("finishCurrent").Run(1);
  EXPECT_TRUE(IsFree());
  EXPECT_EQ(world.Text("tutorialInformation"), "TutorUpgradeCard... COMPLETE");
  // Finishing from the panel reaches the server too, not just the game's own history.
  EXPECT_TRUE(practice::HasLearnt(world.Me(), 2));
  // Minus goes from lesson 2 to lesson 1, and the reset applies to the lesson chosen there.
  world.Tap("UITutorialAdminPanel/minus").Tap("UITutorialAdminPanel/reset");
  EXPECT_EQ(world.Text("tutorialInformation"), "TutorFirstFight... Progress: 0");
  // Input that merely begins with a number must be refused and not taken for lesson 1.
  world.Write("tutorialInput", "1x").Tap("UITutorialAdminPanel/complete");
  EXPECT_EQ(world.Text("tutorialInformation"), "Такого урока нет");
}

}  // namespace
