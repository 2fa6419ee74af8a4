/*
 * Checks timers, countdowns and animated labels against simulated time. World or Clock is advanced
 * by chosen amounts and the text or remaining time is read afterwards, with values picked so that
 * rounding shows. The upgrade test replaces the hooks and listens to an event, recording both in
 * one list, so their order is checked as well.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "World.h"
#include "data/GameValues.h"
#include "engine/scene/Clock.h"
#include "net/ActionManager.h"
#include "shell/EventList.h"
#include "text/Counts.h"
#include "ui/toolkit/labels/CountdownLabel.h"
#include "ui/toolkit/labels/UILabelAnimation.h"
#include "ui/toolkit/timers/Countdowns.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

using testing::ElementsAre;

TEST(UpgradeTimer, CostsByTheHour) {
  GameValues::timerHour1 = 10;
  GameValues::timerHourOther = 6;
  // Half an hour is half of 10. An hour and a half is 10 for the first hour plus half of 6, which
  // makes 13. Very short times still cost 1.
  for (auto [seconds, gold] : {std::pair(0, 1), {60, 1}, {1800, 5}, {3600, 10}, {5400, 13}})
    EXPECT_EQ(UpgradeTimerHelper::GetGoldPrice(static_cast<float>(seconds)), gold) << seconds;
}

TEST(UpgradeTimer, IsFinishedOnceOrShown) {
  World world;
  std::vector<std::string> done;
  UpgradeTimerHelper::hooks.viewTimer.Replace([&] { done.push_back("view"); });
  UpgradeTimerHelper::hooks.finishQuality.Replace([&](int cardId, bool isBuy) {
    done.push_back("quality of " + std::to_string(cardId) + (isBuy ? " for gold" : ""));
    // Reports the action as over, so that the next one can run.
    ActionManager::Free(Frees::Both);
  });
  Subscription told = EventList::UpgradeComplete.Subscribe([&](UpgradeTimerData) { done.push_back("told"); });

  UpgradeTimerData timer(JSONObject().Add("upgradeType", 3).Add("cardId", 7));
  UpgradeTimerHelper::Send(timer, true, true);
  UpgradeTimerHelper::Send(timer, true, true);
  world.Run(1);
  // Both calls send the event, but the upgrade is finished only once.
  EXPECT_THAT(done, ElementsAre("told", "told", "quality of 7 for gold"));
  UpgradeTimerHelper::Send(timer, false, false);
  world.Run(1);
  EXPECT_EQ(done.back(), "view");
}

TEST(Countdowns, RunFasterWhenThePlayerHurries) {
  ScaleableTimer timer(1);
  timer.SetAmountPerDelta(10);
  // A wait of 0.1 s counts tenfold, so the one second is used up and Wait returns false.
  EXPECT_FALSE(timer.Wait(0.1f));

  World world;
  Ref<Tween> tween = world.root.AddChild("").Add<TweenAlpha>();
  tween->duration = 3;
  ScaleableTweenerGroup group;
  group.SetScaleFactor(0.5f);
  // The factor was set earlier and applies to tweens as they are added: 3 * 0.5 = 1.5. A null
  // entry is passed over.
  group.AddTweeners({tween, nullptr});
  EXPECT_EQ(tween->duration, 1.5f);
  group.ResetScaleFactor();
  EXPECT_EQ(tween->duration, 3);
}

TEST(Countdowns, GoOnBelowZero) {
  World world;
  VandrelCooldown cooldown(2);
  world.Run(1.5);
  EXPECT_EQ(cooldown.cooldown(), 1);
  world.Run(2);
  // 2 - 3.5 = -1.5, rounded up to -1, just as 0.5 was shown as 1 before. secondsLeft stops at 0.
  EXPECT_EQ(cooldown.cooldown(), -1);
  EXPECT_EQ(cooldown.secondsLeft(), 0);
}

TEST(LabelAnimation, RunsToTheNewNumber) {
  World world;
  UILabelAnimation& counter = world.root.AddChild("gold").Add<UILabelAnimation>();
  std::vector<std::string> shown;
  auto frame = [&] {
    // The text is noted before the clock moves, so the first entry is what the label shows right
    // after the count begins.
    shown.push_back(counter.label().Text());
    Clock::Advance(0.31);
    Scene::Step();
  };
  // Makes the latest frame 0.31 s long. The count takes its first step as it starts, so 3.1
  // appears as 3 at once, followed by 6, 9 and 10.
  Clock::Advance(0.31);
  Scene::Step();
  counter.PlayFromToFormat("{0}!", 0, 10, 1);
  for (int i = 0; i < 4; ++i) frame();
  EXPECT_THAT(shown, ElementsAre("3!", "6!", "9!", "10!"));

  counter.label().SetText(FormatStringTool::ToStringWithSpaces(1000));
  counter.PlayNumbers(2000, 1);
  world.Frames(3);
  EXPECT_TRUE(counter.inProcess());
  counter.object().SetActive(false);
  EXPECT_EQ(counter.label().Text(), FormatStringTool::ToStringWithSpaces(2000))
      << "a count that is cut off shows its end";
  counter.object().SetActive(true);
  // A text that isn't a number gives no start to count from, so the new value appears immediately.
  counter.label().SetText("?");
  counter.PlayNumbers(5, 1);
  EXPECT_EQ(counter.label().Text(), "5");
}

TEST(LabelAnimation, ShowsLinesOneAfterAnother) {
  World world;
  UILabelChangeSheduler& lines = world.root.AddChild("lines").Add<UILabelChangeSheduler>();
  Label& label = lines.object().GetOrAdd<Label>();
  EXPECT_FALSE(lines.HasText());
  lines.Add("A", 0);
  // The number is the wait after the line before: B is due two seconds after A.
  lines.Add("B", 2);
  lines.Add("C", 1);
  world.Run(1.9);
  EXPECT_EQ(label.Text(), "A");
  world.Run(0.2);
  EXPECT_EQ(label.Text(), "B");
  lines.Skip();
  EXPECT_EQ(label.Text(), "C");
  // Still the first line added, although the label has moved on to C.
  EXPECT_EQ(lines.GetTopValue(), "A");
}

TEST(CountdownLabel, CountsOnWhileHiddenAndEndsOnce) {
  World world;
  auto& label = world.Open<CountdownLabel>();
  int ends = 0;
  label.onEnd = [&] { ++ends; };
  label.Start(62);
  EXPECT_EQ(label.Text(), "1м 2с");
  label.SetActive(false);
  world.Run(3.5);
  label.SetActive(true);
  world.Frames(2);
  // 62 - 3.5 leaves 58.5 s, shown rounded up as 59.
  EXPECT_EQ(label.Text(), "59с");
  EXPECT_EQ(ends, 0);
  world.Run(60);
  EXPECT_EQ(label.Text(), StringTools::SecondsToCooldownTwoShortWord(0));
  // The run goes past the end by more than a second, and the later frames must not call onEnd
  // again.
  EXPECT_EQ(ends, 1);
}
