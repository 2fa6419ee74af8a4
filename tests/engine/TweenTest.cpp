/*
 * Runs a position tween from 0 to 100 within half a second of game time and checks where the
 * object stands. The tests let the world run for a while and then compare the position or the
 * factor, which goes from 0 at the start to 1 at the end. The curves that shape the pace are
 * tested on their own.
 */
#include "engine/widgets/Tween.h"

#include <gmock/gmock.h>

#include "World.h"

namespace {

struct TweenTest : testing::Test {
  World world;
  Object& thing = world.root.AddChild("thing");
  TweenPosition& tween = thing.Add<TweenPosition>();

  TweenTest() {
    tween.to = {100, 0};
    tween.duration = 0.5f;
  }
};

}  // namespace

TEST_F(TweenTest, EndsExactlyAndMayStartAgainFromItsOwnEnd) {
  int ends = 0;
  tween.onFinish.Add([&] {
    EXPECT_FALSE(tween.IsPlaying());
    EXPECT_EQ(thing.position.x, tween.IsForward() ? 100 : 0);
    // Started again from within its own end, so the tween must already count as finished and stand
    // exactly on its last value here. Only the first end does so, or it would never stop.
    if (++ends == 1) tween.PlayReverse();
  });
  tween.PlayForward();
  world.Run(0.25);
  EXPECT_NEAR(thing.position.x, 50, 4);
  world.Run(0.3);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(tween.IsPlaying());
  world.Run(1);
  EXPECT_EQ(ends, 2);
  EXPECT_EQ(tween.Factor(), 0);
}

TEST_F(TweenTest, ShowsItsStartAtOnceAndWaitsForItsObject) {
  thing.position.x = 77;
  thing.SetActive(false);
  tween.Restart();
  EXPECT_EQ(thing.position.x, 0);
  // Time that passes while the object is hidden must not move the tween on.
  world.Run(2);
  EXPECT_EQ(tween.Factor(), 0);
  thing.SetActive(true);
  world.Run(0.6);
  EXPECT_EQ(thing.position.x, 100);
}

TEST_F(TweenTest, RunsNothingWhenOnlyAValueIsShown) {
  tween.onFinish.Add([] { ADD_FAILURE(); });
  tween.Sample(1, true);
  EXPECT_EQ(thing.position.x, 100);
  tween.ToStart();
  world.Run(1);
  EXPECT_EQ(thing.position.x, 0);
  TweenPosition::Begin(thing, 0, {30, 0});
  EXPECT_EQ(thing.position.x, 30);
}

TEST_F(TweenTest, ChangesItsPaceOnTheWay) {
  tween.delay = 0.5f;
  tween.PlayForward();
  world.Run(0.5);
  EXPECT_NEAR(tween.Factor(), 0, 0.05);
  world.Run(0.25);
  tween.duration = 5;
  float before = tween.Factor();
  // Half a second of the new duration of 5 s is a tenth of the way, counted from where the tween
  // already was.
  world.Run(0.5);
  EXPECT_NEAR(tween.Factor() - before, 0.1, 0.01);
}

TEST(Curves, RunFromStartToEnd) {
  for (const char* name : {"Normal", "jumping", "fast_to_slow"}) {
    EXPECT_EQ(Curves::Get(name).At(0), 0) << name;
    EXPECT_EQ(Curves::Get(name).At(1), 1) << name;
  }
  EXPECT_GT(Curves::Get("jumping").At(0.6f), 1);
  EXPECT_GT(Curves::Get("fast_to_slow").At(0.5f), 0.7);
  EXPECT_EQ(Curves::Get("unknown").At(0.3f), 0.3f);
}
