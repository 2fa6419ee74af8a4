/*
 * Builds small scenes in a World, gives them touches, swipes or direct calls, and checks the
 * positions, texts and callbacks that result. Every test has a World of its own. Frames are
 * stepped between setting up a scene and using it, and movement that takes time is given seconds
 * to finish before its end position is compared.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "World.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Touch.h"
#include "ui/toolkit/controls/UIButtonAdvanced.h"
#include "ui/toolkit/controls/ZoomScript.h"
#include "ui/toolkit/layout/Placing.h"
#include "ui/toolkit/lists/UICarousel.h"

using testing::ElementsAre;

TEST(Carousel, OpensOnItsFirstSectionAndStopsAtItsEnds) {
  World world;
  // Added inactive so that the sections, their sizes and the clip are in place before the carousel
  // is first shown.
  Object& object = world.root.AddInactiveChild("rules");
  UICarousel& carousel = object.Add<UICarousel>();
  carousel.Sections.clear();
  Object& scroll = carousel.scroll->object();
  for (int i = 0; i < 3; ++i) {
    Widget& page = scroll.AddChild("page").Add<Widget>();
    page.SetSize(600, 800);
    page.object().position.x = 600.0f * static_cast<float>(i);
    carousel.Sections.push_back(page);
  }
  carousel.scroll->horizontal = true;
  scroll.GetOrAdd<Panel>().clipSize = {600, 800};
  // Called while the object is hidden. The counter still reads 1/3 after showing, so this call
  // doesn't decide where the carousel opens.
  carousel.Set(2);
  object.SetActive(true);
  world.Frames(2);
  EXPECT_EQ(carousel.Counter->Text(), "1/3");
  // Two presses lead from 1/3 to 3/3, and the other two must change nothing.
  for (int i = 0; i < 4; ++i) carousel.OnPressScrollRight();
  EXPECT_EQ(carousel.Counter->Text(), "3/3");
  world.Run(2);
  // The third page stands at 2 * 600 = 1200, which the scroll reaches over time although the
  // counter has changed at once.
  EXPECT_NEAR(scroll.panel()->clipOffset.x, 1200, 1);
  EXPECT_THROW(carousel.SelectSection(3), std::out_of_range);
}

TEST(SwipeArea, TellsSwipesFromTaps) {
  World world;
  Object& object = world.root.AddChild("page");
  object.Add<Widget>().SetSize(400, 400);
  UIButtonAdvanced& area = object.Add<UIButtonAdvanced>();
  Object& child = object.AddChild("button");
  child.Add<Button>().SetSize(100, 100);
  child.GetBelow<Widget>()->depth = 1;
  child.Add<UIButtonAdvanced_AllowToSwipe>();

  std::vector<std::string> done;
  area.onClick.Add([&] { done.push_back("tap"); });
  area.onSwipeLeft.Add([&] { done.push_back("left"); });
  area.onSwipeRight.Add([&] { done.push_back("right"); });
  area.onSwipeUp.Add([&] { done.push_back("up"); });
  area.onSwipeDown.Add([&] { done.push_back("down"); });
  child.Get<Button>()->onTap.Add([&] { done.push_back("button"); });
  world.Frames(1);

  // The longer axis decides: {-100, 10} is a left swipe despite its 10 upwards.
  world.Drag("page", {-100, 10}).Drag("page", {100, 10}).Drag("page", {10, 100}).Drag("page", {10, -100}).Frames(1);
  EXPECT_THAT(done, ElementsAre("left", "right", "up", "down"));
  done.clear();
  // A tap on the child belongs to the button alone, while a drag begun on it goes to the page and
  // must not count as a button tap.
  world.Tap("page/button").Drag("page/button", {-100, 0}).Frames(1);
  EXPECT_THAT(done, ElementsAre("button", "left"));
}

TEST(Zoom, FollowsTwoFingersWithinItsLimits) {
  World world;
  Object& object = world.root.AddChild("map");
  object.Add<ScrollView>();
  object.Add<ZoomScript>();
  world.Frames(1);
  Touch::ReportDown({100, 100}, 0);
  Touch::ReportDown({300, 100}, 1);
  world.Frames(1);
  EXPECT_FALSE(object.Get<ScrollView>()->IsEnabled());
  Touch::ReportMove({400, 100}, 1);
  world.Frames(1);
  EXPECT_FLOAT_EQ(object.scale.x, 1.05f);
  // The fingers no longer move, yet the scale keeps growing until it is held at 5. At 0.05 a frame
  // it would otherwise reach 1.05 + 100 * 0.05 = 6.05.
  world.Frames(100);
  EXPECT_FLOAT_EQ(object.scale.x, 5);
  Touch::ReportUp({400, 100}, 1);
  world.Frames(1);
  // One lifted finger is enough to give scrolling back, even with the other still down.
  EXPECT_TRUE(object.Get<ScrollView>()->IsEnabled());
  Touch::ReportUp({100, 100}, 0);
  world.Frames(1);
}

TEST(AlignInnerWidgets, PutsTheRowInTheMiddle) {
  World world;
  // Centred widgets span -50 to 200, whose middle is 75, so the row moves by -75. With left pivots
  // they span 0 to 250, which gives -125.
  for (auto [pivot, x] : {std::pair(Pivot::Center, -75.0f), {Pivot::Left, -125.0f}}) {
    Object& row = world.root.AddChild("row");
    for (float place : {0.0f, 150.0f}) {
      Widget& widget = row.AddChild("").Add<Widget>();
      widget.SetSize(100, 20);
      widget.pivot = pivot;
      widget.object().position.x = place;
    }
    row.Add<AlignInnerWidgets>().Set();
    EXPECT_EQ(row.position.x, x);
  }
}
