#include <gmock/gmock.h>

#include "GameWorld.h"
#include "data/Player.h"
#include "harness/Pupil.h"
#include "net/Queue.h"
#include "platform/StandIn.h"
#include "practice/Game.h"
#include "practice/arena/Arena.h"
#include "practice/tutorial/Tutorial.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/accounts/OtherCharacter.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"

namespace {

using Locks = TutorialMenuBlocker;

/// After the shop's lesson, since the pupil improves only what a lesson tells it to.
void ImproveCards(GameWorld& world) {
  for (practice::Card& card : world.Me().cards) card.level = 6;
}

/// After the quests' lesson, in place of half a dozen fights.
void RiseInLeague(GameWorld& world) { world.Me().State<practice::Standing>().league = 21; }

/// Plays on in runs of the game that are each killed as soon as a stage has been stored.
void PlayWithRestarts(GameWorld& world, Lesson last) {
  world.notes = {};
  for (int run = 0; run < 80 && !world.notes.GetBoolean("isDone") && !testing::Test::HasFailure(); ++run)
    world.PlayAndKill([&] {
      Pupil pupil(world);
      pupil.PlayUntil(
          [before = Lessons::stages, last] { return Lessons::stages != before || Lessons::IsComplete(last); }, 3000);
      world.notes.Add("isDone", Lessons::IsComplete(last));
      // Cut off from the card that the third lesson hands over, the fourth has nothing to show.
      EXPECT_THAT(pupil.failures, testing::Each("4: Нет доступных шагов"));
    });
  EXPECT_TRUE(world.notes.GetBoolean("isDone"));
}

/// SEED=7 plays with other luck.
TEST(Journey, ANewPlayerGoesThroughAllSixteenLessons) {
  const char* seed = std::getenv("SEED");
  GameWorld world("new", {.seed = seed ? static_cast<unsigned>(std::atoi(seed)) : 1});
  std::vector<int> begun{static_cast<int>(Lessons::running)};
  Subscription starts = EventList::CurrentTutorialChanged.Subscribe([&](TutorialBase* lesson) {
    if (int index = static_cast<int>(Lessons::running); lesson && index != begun.back()) begun.push_back(index);
  });
  std::vector<Locks::BlockType> opened;
  Subscription stages = EventList::TutorialStageChanged.Subscribe([&](int, int) {
    for (int part = Locks::MainMenu; part <= Locks::Notifications; ++part)
      if (auto lock = static_cast<Locks::BlockType>(part);
          !Locks::IsBlocked(lock) && std::ranges::count(opened, lock) == 0)
        opened.push_back(lock);
  });

  Pupil pupil(world);
  pupil.pause = 0.4;  // a quick one, who taps rewards away before the header has counted them
  ASSERT_TRUE(pupil.PlayUntil(Lesson::Shop));
  ImproveCards(world);
  ASSERT_TRUE(pupil.PlayUntil(Lesson::Quest, Lessons::kComplete, 2000));
  RiseInLeague(world);
  pupil.PlayUntil(Lesson::EvolutionAndCrit);
  EXPECT_THAT(pupil.failures, testing::IsEmpty());
  EXPECT_THAT(begun, testing::ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 15, 10, 11, 12, 13, 14, 16));
  EXPECT_THAT(opened,
              testing::ElementsAre(Locks::ShopMain, Locks::ShopGold, Locks::ShopResources, Locks::ShopSectionSilver,
                                   Locks::ShopSectionKeys, Locks::ShopExperience, Locks::ShopDailyPromo,
                                   Locks::SpellBook, Locks::Raid, Locks::MainMenu, Locks::Notifications));
  world.Settle();
  // A level that was reached during the last lesson is shown, with its gold, only now.
  pupil.PlayUntil([] { return StateMachine::State() != GameState::RewardTemp; });
  world.CheckHeader();
  EXPECT_TRUE(practice::HasLearnt(world.Me(), 16));
  for (int id : world.Me().SquadById(world.Me().squad).cards) EXPECT_EQ(world.Me().FindCard(id)->evolution, 1) << id;
}

TEST(Journey, TheFirstFightIsExplainedAlsoAfterARestartInItsMiddle) {
  GameWorld world("new", {.start = false});
  world.PlayAndKill([&] { Pupil(world).PlayUntilSaid("tutorial_1_warior"); });
  world.Start();
  Pupil pupil(world);
  pupil.PlayUntilSaid("tutorial_1_spearman_1", 60);
  pupil.PlayUntilSaid("tutorial_1_greatjob", 120);
  EXPECT_THAT(pupil.failures, testing::IsEmpty());
}

/// Else the server would keep back for weeks what comes after that lesson.
TEST(Journey, AnEndThatTheServerMissedIsToldAtTheNextStart) {
  GameWorld world("lesson-14", {.start = false});
  world.PlayAndKill([&] {
    world.server.trouble = [](const auto& question) {
      return TestServer::Trouble{.isRequestLost = question.path == "/api/main/saveTutorStep"};
    };
    Pupil(world).PlayUntil(Lesson::Quest);
  });
  EXPECT_FALSE(practice::HasLearnt(world.Me(), practice::kQuestLesson));
  world.Start();
  EXPECT_TRUE(practice::HasLearnt(world.Me(), practice::kQuestLesson));
}

TEST(Journey, AnEndThatTheServerMissedIsToldItsOwnPlayerAfterALostSession) {
  GameWorld world("lesson-14", {.start = false});
  practice::Player& me = world.Me();
  StandIn::SetOutcome("game_services", StandIn::Outcome::Success);
  me.accounts["googleId"] = StandIn::AccountAt("player");
  world.Start();
  world.server.trouble = [](const auto& question) {
    return TestServer::Trouble{.isRequestLost = question.path == "/api/main/saveTutorStep"};
  };
  Pupil(world).PlayUntil(Lesson::Quest);
  world.Settle().server.trouble = nullptr;
  world.server.RefuseNext("/api/main", 400);
  Queue(RequestTypes::MainMenu);
  world.RunUntilState(GameState::Login);
  world.RunUntilState(GameState::MainMenu);
  world.Settle();
  EXPECT_TRUE(practice::HasLearnt(me, practice::kQuestLesson));
}

TEST(Journey, WhatTheServerMissedOfAnotherHeroIsNotToldForThisOne) {
  GameWorld world("lesson-6");
  practice::Player& other = world.Practice().NewPlayer("veteran");
  other.accounts["googleId"] = "other";
  auto link = [] { Queue("link", [] { RequestOf<SaveGoogleIdPlayerRequest>()->Send("other"); }); };
  link();  // from now on the device knows how far the other one is
  world.Settle();
  other.State<practice::TutorialProgress>() = {practice::kQuestLesson, 1};
  link();
  world.Settle();
  EXPECT_FALSE(practice::HasLearnt(world.Me(), 6));
}

/// It may begin on the way out of the settings, before anything is known of the hero who was loaded there.
TEST(Journey, ALessonOfTheFormerHeroDoesNotGoOnForThisOne) {
  GameWorld world("lesson-14");
  practice::Player& other = world.Practice().NewPlayer("lesson-9");
  ASSERT_EQ(Lessons::running, Lesson::Quest);
  OtherCharacter::Load(other.token);
  world.Settle();
  ASSERT_EQ(Player::id, other.id);
  EXPECT_FALSE(Lessons::IsRunning());
}

TEST(Journey, TheLastLessonGoesOnAfterEveryRestart) {
  GameWorld world("lesson-16", {.start = false});
  PlayWithRestarts(world, Lesson::EvolutionAndCrit);
  EXPECT_THAT(world.Me().State<practice::TutorialProgress>().paid, testing::ElementsAre(22, 24, 25));
  for (const practice::Card& card : world.Me().cards) EXPECT_EQ(card.evolution, 1) << card.cardId;
  EXPECT_LE(world.Me().ShardsOf(40), 5) << "the chest came once";
}

TEST(Journey, ALeagueRewardTakenJustBeforeARestartEndsItsLesson) {
  GameWorld world("lesson-13", {.start = false});
  world.PlayAndKill([&] {
    Pupil(world).PlayUntil([&] { return world.server.TimesAsked("/api/pvp/rewardLeague") == 1; });
    EXPECT_FALSE(Lessons::IsComplete(Lesson::Arena));
  });
  world.Start();
  Pupil pupil(world);
  pupil.PlayUntil(Lesson::Arena, Lessons::kComplete, 60);
  pupil.PlayUntil(Lesson::Quest);
}

TEST(Journey, TheBackKeyLeadsOutOfNoLesson) {
  GameWorld world("lesson-16");
  Pupil pupil(world);
  pupil.beforeLessonTap = [&] { world.Back(); };
  pupil.PlayUntil(Lesson::EvolutionAndCrit);
  EXPECT_THAT(pupil.failures, testing::IsEmpty());
}

/// The lesson with the most stages; ALL_LESSONS=1 plays all sixteen in this way, which takes half a minute.
TEST(Journey, LessonsGoOnAfterEveryRestart) {
  bool isWhole = std::getenv("ALL_LESSONS");
  GameWorld world(isWhole ? "new" : "lesson-15", {.start = false});
  if (isWhole) {
    PlayWithRestarts(world, Lesson::Shop);
    ImproveCards(world);
    PlayWithRestarts(world, Lesson::Quest);
    RiseInLeague(world);
  }
  PlayWithRestarts(world, isWhole ? Lesson::EvolutionAndCrit : Lesson::QualityAndSpells);
  EXPECT_THAT(world.Me().State<practice::TutorialProgress>().paid, testing::IsSupersetOf({20, 21}));
  for (int id : world.Me().SquadById(world.Me().squad).cards) EXPECT_EQ(world.Me().FindCard(id)->quality, 1) << id;
}

}  // namespace
