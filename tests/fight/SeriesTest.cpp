/*
 * Checks the order and timing in which an AnimationSeries runs its actions. Actions note their
 * names in a list, and the tests advance the world's clock and compare the list at chosen moments.
 * The pause switch and AnimationInProcess are static, so they outlive a single series and have to
 * be left off for later tests.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "fight/animation/AnimationSeries.h"
#include "fight/screen/panels/UIFightPlayBackControls.h"

using testing::ElementsAre;

namespace {

struct Stage {
  World world;
  // The series hangs in the world's tree, so world has to be declared, and thereby built, before
  // it.
  AnimationSeries& series = world.root.AddChild("stage").Add<AnimationSeries>();
  std::vector<std::string> seen;

  AnimationSeries::Action See(std::string what) {
    return [this, what] { seen.push_back(what); };
  }
};

}  // namespace

TEST(FightSeries, ShowsOneThingAfterAnotherAndTakesLaterOnesAlong) {
  Stage stage;
  stage.series.AddFreeAction(stage.See("shot"), 0);
  stage.series.AddFreeAction(stage.See("hit"), 0.3f);
  stage.series.AddFreeAction(
      [&] {
        // Runs 0.3 s in, after the wait of "hit". The 0.2 s inserted here hold "answer" back until
        // 0.5 s: it is missing at 0.4 and there at 0.6.
        stage.series.InsertWait(1, 0.2f);
        // Place 9 lies beyond the few entries in the list. The series is empty after 0.6 s, so
        // these 5 seconds hold nothing up.
        stage.series.InsertWait(9, 5);
        stage.series.AddFreeAction(stage.See("answer"), 0);
      },
      0);
  stage.series.Play();
  EXPECT_THAT(stage.seen, ElementsAre("shot", "hit"));
  stage.world.Run(0.4);
  EXPECT_THAT(stage.seen, ElementsAre("shot", "hit"));
  stage.world.Run(0.2);
  EXPECT_THAT(stage.seen, ElementsAre("shot", "hit", "answer"));
  EXPECT_EQ(stage.series.Count(), 0);
  EXPECT_FALSE(AnimationSeries::AnimationInProcess);
}

TEST(FightSeries, LeavesOutSkipsAndPauses) {
  Stage stage;
  // The condition is false, so neither the action nor its 9 seconds may show.
  stage.series.AddFreeAction(stage.See("left out"), 9, [] { return false; }, nullptr);
  stage.series.AddFreeAction(stage.See("scroll"), 3, stage.See("rolled up"));
  stage.series.AddFreeAction(stage.See("spell"), 0.1f);
  stage.series.AddFreeAction(stage.See("end"), 0);
  stage.series.Play();
  stage.world.Run(0.5);
  // Cuts the 3 second scroll short after 0.5 s. Its skip action still runs, and before the spell.
  stage.series.Skip();
  stage.world.Frames(2);
  EXPECT_THAT(stage.seen, ElementsAre("scroll", "rolled up", "spell"));

  UIFightPlayBackControls::SetIsPaused(true);
  stage.world.Run(1);
  EXPECT_EQ(stage.seen.back(), "spell");
  // Time under the pause does not count: "end" comes only once the clock runs again.
  UIFightPlayBackControls::SetIsPaused(false);
  stage.world.Run(0.1);
  EXPECT_EQ(stage.seen.back(), "end");
}

/// Else no later move would ever be seen, and the fight would never end.
TEST(FightSeries, LetsOthersGoOnWhateverBecomesOfOne) {
  // Has to be announced beforehand, or the reported error would fail the test.
  Problems::Expect("a card is gone");
  Stage stage;
  auto& broken = stage.world.root.AddChild("broken").Add<AnimationSeries>();
  broken.AddFreeAction([] { throw std::runtime_error("a card is gone"); }, 0);
  broken.AddFreeAction(stage.See("after the error"), 10);
  broken.Play();
  stage.series.AddFreeAction(stage.See("next move"), 0);
  stage.series.Play();
  stage.world.Run(0.5);
  EXPECT_THAT(stage.seen, ElementsAre("after the error"));
  // The broken series is still in its 10 second wait and holds the other one back. Switching its
  // object off must release that hold at once.
  broken.object().SetActive(false);
  stage.world.Frames(2);
  EXPECT_THAT(stage.seen, ElementsAre("after the error", "next move"));
}
