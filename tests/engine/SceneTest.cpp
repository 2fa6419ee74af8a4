/*
 * Drives the scene by hand, one frame at a time, and checks the order of component callbacks, the
 * life of routines and who hears an event. Frames() moves the clock, steps the scene and cleans
 * it, in that order. The helper components count or record what happens to them, and the fixture
 * resets the scene after each test, so that no object or routine reaches the next.
 */
#include "engine/scene/Scene.h"
#include "harness/Problems.h"

#include <gmock/gmock.h>

#include "engine/scene/Clock.h"
#include "engine/scene/Routine.h"

using testing::ElementsAre;

namespace {

// Nothing empties this between tests, so another test that uses a Witness would have to clear it
// first.
std::vector<std::string> told;

void Frames(int count, double seconds = 1.0 / 60) {
  for (int i = 0; i < count; ++i) {
    Clock::Advance(seconds);
    Scene::Step();
    Scene::Clean();
  }
}

/// Tells what happens to it.
struct Witness : Component {
  std::string name;
  explicit Witness(std::string name) : name(std::move(name)) {}
  void Tell(const char* what) { told.push_back(name + " " + what); }
  void OnCreated() override { Tell("created"); }
  void OnEnabled() override { Tell("enabled"); }
  void OnStart() override { Tell("started"); }
  void OnFrame() override { Tell("frame"); }
  void OnDisabled() override { Tell("disabled"); }
  void OnDestroyed() override { Tell("destroyed"); }
};

struct Worker : Component {
  int steps = 0;
  Routine running;

  Routine Count(int times) {
    for (int i = 0; i < times; ++i) {
      ++steps;
      co_await NextFrame();
    }
  }
  Routine StopItself() {
    co_await NextFrame();
    running.Stop();
    ++steps;  // the step that runs now goes on to its next wait
    co_await NextFrame();
    // The odd value marks a line that a stopped routine must not reach.
    steps = -100;
  }
  Routine LeaveWithItsObject() {
    co_await NextFrame();
    object().Destroy();
    ++steps;
    co_await NextFrame();
    steps = -100;
  }
  Task<int> Twice(int number) {
    co_await NextFrame();
    if (number < 0) throw std::runtime_error("less than nothing");
    co_return number * 2;
  }
  Routine AskTwice(int number) {
    steps = co_await Twice(number);
    // For 5 the first answer is 10 and the second 20, so steps ends at 30. If Twice throws, the
    // error comes out of the co_await before steps is changed.
    steps += co_await Twice(steps);
  }
  Routine MeasureBeforeItIsDrawn(Object& shown) {
    co_await FrameEnd();
    steps = shown.IsActive();
  }
  Routine WaitFor(Routine other) {
    co_await other;
    steps += 1000;
  }
};

// Hear is called once for the whole life, HearWhileShown each time the object is enabled. The
// latter must therefore lapse when it is hidden, or each showing would add another call.
struct Listener : Component {
  Event<> bell;
  int heard = 0, heardWhileShown = 0;

  void OnCreated() override {
    Hear(bell, [this] { ++heard; });
  }
  void OnEnabled() override {
    HearWhileShown(bell, [this] { ++heardWhileShown; });
  }
};

struct SceneTest : testing::Test {
  SceneTest() { Clock::SetManual(); }
  ~SceneTest() override { Scene::Reset(); }
  Object& place = Scene::Root().AddChild("place");
};

}  // namespace

TEST_F(SceneTest, WakesParentsBeforeChildrenAndEndsInTheSameOrder) {
  Object& parent = place.AddInactiveChild("parent");
  parent.Add<Witness>("a");
  parent.AddChild("child").Add<Witness>("b");
  // On an inactive object not even OnCreated is called; it waits for the first SetActive(true),
  // and the second one changes nothing.
  EXPECT_TRUE(told.empty());
  parent.SetActive(true);
  parent.SetActive(true);
  EXPECT_THAT(told, ElementsAre("a created", "a enabled", "b created", "b enabled"));
  told.clear();
  Frames(1);
  // Both are started before either has its first frame.
  EXPECT_THAT(told, ElementsAre("a started", "b started", "a frame", "b frame"));
  told.clear();
  Ref<Witness> kept = parent.GetBelow<Witness>();
  parent.Destroy();
  // Destroy tells them at once, without waiting for the next frame: all are disabled before the
  // first is destroyed.
  EXPECT_THAT(told, ElementsAre("a disabled", "b disabled", "a destroyed", "b destroyed"));
  EXPECT_FALSE(kept);
  EXPECT_THROW(kept->name.clear(), GoneError);
}

TEST_F(SceneTest, KeepsAThingInPlaceWhenItMovesToAnotherParent) {
  place.position = {10, 20};
  place.scale = {2, 2};
  place.rotation.z = 90;
  Object& thing = Scene::Root().AddChild("thing");
  thing.position = {30, 40};
  thing.SetParent(place, true);
  EXPECT_NEAR(thing.WorldPosition().x, 30, 1e-4);
  EXPECT_NEAR(thing.WorldPosition().y, 40, 1e-4);
  // The new parent doubles sizes, so the thing's own scale is halved to look the same.
  EXPECT_NEAR(thing.scale.x, 0.5, 1e-4);
  EXPECT_EQ(Scene::Find("/place/thing"), &thing);
}

TEST_F(SceneTest, RunsARoutineAtOnceAndThenOnceAFrame) {
  Worker& worker = place.Add<Worker>();
  Routine counting = worker.Count(3);
  // The call itself runs the routine up to its first wait, so one step is done before any frame.
  EXPECT_EQ(worker.steps, 1);
  Worker& other = place.Add<Worker>();
  other.WaitFor(counting);
  Frames(2);
  EXPECT_EQ(worker.steps, 3);
  // The third step is followed by one more wait, so the routine has not ended yet and the other
  // still waits.
  EXPECT_EQ(other.steps, 0);
  Frames(2);
  EXPECT_TRUE(counting.IsDone());
  EXPECT_EQ(other.steps, 1000);
}

TEST_F(SceneTest, LetsARoutineMeasureWhatTheSameFrameHasShown) {
  Worker& worker = place.Add<Worker>();
  Object& late = place.AddInactiveChild("late");
  worker.MeasureBeforeItIsDrawn(late);
  // The routine has begun by now but waits for the end of the frame, so it sees this change.
  late.SetActive(true);
  Frames(1);
  EXPECT_EQ(worker.steps, 1);
  EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(SceneTest, EndsRoutinesWithTheirObjectForGood) {
  Worker& worker = place.Add<Worker>();
  worker.Count(100);
  place.SetActive(false);
  worker.Count(100);  // doesn't begin on an object that is off
  place.SetActive(true);
  Frames(3);
  EXPECT_EQ(worker.steps, 1);
  EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(SceneTest, HearsAnEventOnceHoweverOftenItWasHidden) {
  Listener& listener = place.Add<Listener>();
  for (bool isShown : {false, true, false, true}) {
    place.SetActive(isShown);
    listener.bell.Raise();
  }
  EXPECT_EQ(listener.heard, 4);
  // Shown at two of the four bells. Had an earlier registration outlived the hiding, the count
  // would be higher.
  EXPECT_EQ(listener.heardWhileShown, 2);
}

TEST_F(SceneTest, PassesResultsAndErrorsOfTasksOn) {
  Problems::Expect("less than nothing");
  Worker& worker = place.Add<Worker>();
  worker.AskTwice(5);
  Frames(3);
  EXPECT_EQ(worker.steps, 30);
  worker.AskTwice(-1);
  Frames(3);
  EXPECT_EQ(worker.steps, 30);
  EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(SceneTest, CarriesAHundredThousandRoutinesToAnyEnd) {
  std::vector<Ref<Worker>> workers;
  for (int i = 0; i < 1000; ++i) workers.emplace_back(place.AddChild("worker").Add<Worker>());
  for (int i = 0; i < 100'000; ++i) {
    Worker& worker = *workers[i % workers.size()];
    // Each block of 1000 gives every worker one routine of the same kind, which makes 25 of each
    // kind per worker.
    switch (i / 1000 % 4) {
      case 0: worker.Count(2); break;
      case 1: worker.running = worker.StopItself(); break;
      case 2: worker.Count(1000); break;
      default: worker.AskTwice(1); break;
    }
  }
  // running is overwritten many times, yet all are still counted: letting go of a Routine does not
  // end it.
  EXPECT_EQ(Routines::Count(), 100'000);
  Frames(1);
  // Ends them in three ways: by a routine that destroys its own object, from outside, and by
  // StopRoutines. Those that count to 1000 could not finish by themselves in these few frames.
  for (std::size_t i = 0; i < workers.size(); ++i) {
    if (i % 3 == 0) workers[i]->LeaveWithItsObject();
    else if (i % 3 == 1) workers[i]->object().Destroy();
    else workers[i]->StopRoutines();
  }
  Frames(3);
  EXPECT_EQ(Routines::Count(), 0);
}
