/*
 * Drives touches through the engine as a player's finger would and checks who receives them.
 * Touches are reported in window pixels while objects are placed in scene units, hence the calls
 * of SceneToPixel. The first tests cover the order of events, the choice of the topmost object and
 * scrolling. Those on HastyTaps cover the rules by which a button ignores a tap that was probably
 * meant for what lay there before. These depend on the time between taps, so the tests let game
 * time run in exact amounts.
 */
#include "engine/widgets/Touch.h"

#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

#include "World.h"
#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"

using testing::Contains;
using testing::ElementsAre;

namespace {

// Shared by all witnesses and kept between tests, so a test clears it just before the touches it
// wants to see.
std::vector<std::string> touches;

struct TouchWitness : Component {
  void OnPress(bool pressed) override { touches.push_back(object().name + (pressed ? " down" : " up")); }
  void OnTap() override { touches.push_back(object().name + " tap"); }
  void OnDrag(Vec2) override { touches.push_back(object().name + " drag"); }
  void OnSelect(bool selected) override {
    // Reads the new selection's name, so the selection must already have moved to another object
    // when the old one is told.
    touches.push_back(object().name + (selected ? " selected" : " left for " + Touch::Selected()->name));
  }
  void OnFrame() override { touches.push_back("frame"); }
};

struct TouchTest : testing::Test {
  World world;

  Widget& Area(const char* name, Vec2 place, int size, int depth) {
    Object& object = world.root.AddChild(name);
    object.position = place;
    Widget& widget = object.Add<Widget>();
    widget.SetSize(size, size);
    widget.depth = depth;
    object.Add<Collider>();
    return widget;
  }
};

}  // namespace

TEST_F(TouchTest, TellsPressReleaseAndTapBeforeTheFrame) {
  Area("here", {}, 100, 0).object().Add<TouchWitness>();
  world.Frames(1);
  touches.clear();
  Vec2 middle = Window::SceneToPixel({});
  // Press and release both arrive before the next frame. Neither may be lost, and all their events
  // must come before OnFrame.
  Touch::ReportDown(middle);
  Touch::ReportUp(middle);
  world.Frames(1);
  EXPECT_THAT(touches, ElementsAre("here down", "here up", "here selected", "here tap", "frame"));
}

TEST_F(TouchTest, TakesAFingerThatMovedSevenOf568PixelsForADrag) {
  // With a height of 568, one pixel is one unit of the drag threshold, so 5 must remain a tap and
  // 7 become a drag.
  Window::Resize(320, 568);
  Area("here", {}, 200, 0).object().Add<TouchWitness>();
  Vec2 middle = Window::SceneToPixel({});
  for (float way : {5.f, 7.f}) {
    world.Frames(1);
    touches.clear();
    Touch::ReportDown(middle);
    Touch::ReportUp(middle + Vec2{way, 0});
    world.Frames(1);
    EXPECT_EQ(std::ranges::count(touches, "here tap"), way < 6);
    EXPECT_EQ(std::ranges::count(touches, "here drag"), way > 6);
  }
}

TEST_F(TouchTest, ReachesOnlyTheTopmost) {
  Area("low", {}, 100, 1);
  Area("high", {}, 100, 2);
  // Equal depth with "high", but added later, so it lies on top. Once its alpha is 0 it no longer
  // takes touches, although it is still active.
  Area("late", {}, 100, 2);
  Vec2 middle = Window::SceneToPixel({});
  EXPECT_EQ(Touch::Hit(middle)->name, "late");
  world.Find("late")->widget()->alpha = 0;
  EXPECT_EQ(Touch::Hit(middle)->name, "high");

  Object& window = world.root.AddChild("window");
  // The panel's depth outweighs those of single widgets: "inside" has only -3, yet lies above
  // "high" with 2.
  window.Add<Panel>().depth = 5;
  Area("inside", {}, 100, -3).object().SetParent(window, false);
  EXPECT_EQ(Touch::Hit(middle)->name, "inside");
  window.Get<Panel>()->clips = true;
  // The clip moves 2000 units away, so "inside" is cut off at the finger and the touch goes
  // through to "high".
  window.Get<Panel>()->clipOffset = {0, 2000};
  EXPECT_EQ(Touch::Hit(middle)->name, "high");
  EXPECT_FALSE(Touch::Hit(middle + Vec2{200, 0}));
}

TEST_F(TouchTest, ShowsTheNewSelectionToTheOneThatLosesIt) {
  Area("one", {-100, 0}, 100, 0).object().Add<TouchWitness>();
  Area("other", {100, 0}, 100, 0);
  world.Tap("one");
  touches.clear();
  world.Tap("other");
  EXPECT_THAT(touches, Contains("one left for other"));
}

TEST_F(TouchTest, SaysWhyAPlayerCouldNotTap) {
  Area("covered", {}, 100, 0);
  Area("above", {}, 300, 1);
  // The macro passes only if the tap fails with this text, so the explanation given to the writer
  // of a test is itself tested.
  EXPECT_NONFATAL_FAILURE(world.Tap("covered"), "covered can't be touched: it lies under UI Root/above");
  EXPECT_NONFATAL_FAILURE(world.Tap("nowhere"), "nowhere is not there");
  world.Find("above")->SetActive(false);
  EXPECT_NONFATAL_FAILURE(world.Tap("above"), "it is hidden, UI Root/above is not active");
}

TEST_F(TouchTest, ScrollsAListThatIsDraggedByItsButtonsAndTapsNone) {
  Object& list = world.root.AddChild("list");
  list.Add<Panel>().clips = true;
  list.Get<Panel>()->clipSize = {400, 400};
  ScrollView& view = list.Add<ScrollView>();
  int taps = 0;
  for (int i = 0; i < 20; ++i) {
    Button& button = list.AddChild("row" + std::to_string(i)).Add<Button>();
    button.SetSize(400, 80);
    // The rows stand 100 apart and are 80 high, so the content reaches from 40 down to -1940. In a
    // clip of 400 the list therefore rests at 200 - 40 = 160 at its start and at 1940 - 200 = 1740
    // at its end.
    button.object().position.y = static_cast<float>(-100 * i);
    button.onTap.Add([&] { ++taps; });
  }
  view.Reset();
  EXPECT_EQ(list.position.y, 160);  // the first row's upper edge at the clip's
  world.Drag("list/row2", {0, 150});
  float atRelease = list.position.y;
  // 160 + 150, with some room for the way the finger goes before it counts as a drag.
  EXPECT_NEAR(atRelease, 310, 30);
  world.Run(2);
  EXPECT_GT(list.position.y, atRelease + 50);  // it glides on
  // The clip's offset moves against the list, so the visible window stays in place while the rows
  // pass through it.
  EXPECT_EQ(list.position.y + list.Get<Panel>()->clipOffset.y, 0);

  // Twelve drags of 300 are far more than the 1580 between both ends, so the list is surely pulled
  // beyond its end.
  for (int i = 0; i < 12; ++i) world.Drag("list", {0, 300});
  world.Run(3);
  EXPECT_NEAR(view.Part(), 1, 1e-3);
  EXPECT_NEAR(list.position.y, 1740, 1);  // it sprang back from beyond its end
  EXPECT_EQ(taps, 0);
  world.Tap("list/row19");
  EXPECT_EQ(taps, 1);
}

struct HastyTaps : TouchTest {
  struct Tag : Widget, PriceTag {
    std::string price, coin = "silver";
    std::string Price() const override { return price; }
    std::string Coin() const override { return coin; }
  };
  Button& Add(const char* name, int depth) {
    Button& button = world.root.AddChild(name).Add<Button>();
    button.SetSize(200, 80);
    button.depth = depth;
    return button;
  }
  void TapOn(int taps, double pause) {
    // Press and release take a frame each, which is taken off the pause, so the taps begin exactly
    // one pause apart.
    for (int tap = 0; tap < taps; ++tap)
      world.PressAt(Window::SceneToPixel({})).Release().Run(pause - 2 * Driver::kFrame);
  }
};

TEST_F(HastyTaps, MeanNothingThatHasJustComeUnderTheFinger) {
  int done = 0;
  Button &first = Add("first", 1), &below = Add("below", 0);
  // The first tap removes the upper button, so each further tap of the row falls on the one below.
  first.onTap.Add([&] { first.SetActive(false); });
  below.onTap.Add([&] { ++done; });
  struct Case {
    const char* who;
    double pause;
    int taps;
    bool isWayOut, costs;
    int onBelow;
  };
  // With pauses of 0.35 s the six later taps come at 0.35, 0.7, 1.05 s and so on. The first two
  // are ignored and four count, but none where it costs. A tap after 0.65 s counts on a free
  // button, while a costly one ignores taps 0.7 s apart and takes those 1 s apart. Where both
  // buttons are ways out, even 0.2 s is enough.
  for (const Case& one :
       {Case{"is hasty", 0.2, 5, false, false, 0}, Case{"is quick", 0.45, 2, false, false, 0},
        Case{"has seen it", 0.65, 2, false, false, 1}, Case{"is back too soon", 0.7, 3, false, true, 0},
        Case{"has looked", 1, 3, false, true, 2}, Case{"goes on for two seconds", 0.35, 7, false, false, 4},
        Case{"goes on where it costs", 0.35, 7, false, true, 0}, Case{"leaves two windows", 0.2, 2, true, false, 1}}) {
    first.SetActive(true);
    first.isWayOut = below.isWayOut = one.isWayOut;
    below.costs = one.costs;
    done = 0;
    // The rest lets the taps of the previous case be forgotten.
    world.Run(2);
    TapOn(one.taps, one.pause);
    EXPECT_EQ(done, one.onBelow) << "who " << one.who;
  }
}

TEST_F(HastyTaps, CloseNothingThatTheyHaveJustOpened) {
  Button &tab = Add("tab", 0), &close = Add("close", 1);
  close.isWayOut = true;
  tab.onTap.Add([&] { close.SetActive(true); });
  close.onTap.Add([&] { close.SetActive(false); });
  for (double pause : {0.15, 0.3, 0.6}) {
    close.SetActive(false);
    world.Run(2);
    TapOn(2, pause);
    // Being a way out does not help here: the button came up through a tap on something else, so a
    // second tap within half a second must leave it open.
    EXPECT_EQ(close.IsActive(), pause < 0.5) << "after " << pause << " s";
  }
}

TEST_F(HastyTaps, LeaveSeveralWindowsThoughOneFallsBetweenThem) {
  Button &first = Add("first", 0), &second = Add("second", 0);
  int left = 0;
  first.isWayOut = second.isWayOut = true;
  first.onTap.Add([&] { first.SetActive(false); });
  second.onTap.Add([&] { ++left; });
  second.SetActive(false);
  world.Run(2);
  // The second of these taps meets no button, as one is gone and the other not yet there. It must
  // not spoil the next tap on a way out.
  TapOn(2, 0.3);
  second.SetActive(true);
  world.Run(0.1);
  TapOn(1, 0.3);
  EXPECT_EQ(left, 1);
}

TEST_F(HastyTaps, BuyOnceAndThoseOfACalmPlayerEachTime) {
  Button &button = Add("button", 0), &cover = Add("cover", 1);
  int bought = 0;
  button.costs = true;
  button.onTap.Add([&] { ++bought, cover.SetActive(true); });  // while the server is asked
  struct Case {
    double pace, answer;
    int bought;
  };
  // The cover goes when the answer comes, so the button lies free for about 0.65, 0.8 and 0.4 s
  // before the next tap. In the first case only the first of four taps buys, in the second all do,
  // in the third two.
  for (const Case& one : {Case{0.85, 0.2, 1}, {1, 0.2, 4}, {1.2, 0.8, 2}}) {
    bought = 0;
    cover.SetActive(false);
    world.Run(2);
    for (int tap = 0; tap < 4; ++tap) {
      world.PressAt(Window::SceneToPixel({})).Release().Run(one.answer);
      button.choice = std::to_string(bought);  // as a price that has risen
      cover.SetActive(false);
      world.Run(one.pace - one.answer - 2 * Driver::kFrame);
    }
    EXPECT_EQ(bought, one.bought) << "every " << one.pace << " s, answered after " << one.answer << " s";
  }
}

TEST_F(HastyTaps, PayNoPriceThatHasJustComeWhereAnotherButtonLay) {
  Button &ware = Add("ware", 1), &other = Add("other", 1), &before = Add("before", 0);
  ware.object().AddChild("tag").Add<Tag>().price = "550";
  other.costs = true;
  other.SetText("1\u00A0000");  // its coin is drawn beside it
  int bought = 0;
  // What lay in the place: a button that goes as the new one comes, one that stays beneath it, or
  // nothing at all.
  enum Before { Hidden, Covered, None };
  struct Case {
    // The time from a tap elsewhere to the button's appearance, and the time it has then been
    // visible when it is tapped.
    double opening, lain;
    int bought;
    Before before = Hidden;
  };
  // The two show their price differently, one by a PriceTag in a child and the other by its own
  // text, and must behave alike.
  for (Button* button : {&ware, &other}) {
    button->onTap.Add([&] { ++bought; });
    // Where nothing else lay, who taps so soon knows the way.
    for (const Case& one : {Case{1, 0.3, 0}, {1, 0.5, 0}, {0.1, 0.5, 0, Covered}, {0.1, 0.7, 1}, {0.1, 0.2, 1, None}}) {
      bought = 0;
      ware.SetActive(false);
      other.SetActive(false);
      before.SetActive(one.before != None);
      world.PressAt({3, 3}).Release().Run(one.opening);
      before.SetActive(one.before == Covered);
      button->SetActive(true);
      world.Run(one.lain);
      TapOn(1, 3.5);
      EXPECT_EQ(bought, one.bought) << button->object().name << " after " << one.opening << " + " << one.lain << " s";
    }
  }
}

TEST_F(HastyTaps, PayBesideTheLastPlaceOnALongPhoneToo) {
  Button &fight = Add("fight", 0), &energy = Add("energy", 1);
  energy.object().position = {0, 54};
  energy.costs = true;
  int bought = 0;
  fight.onTap.Add([&] { energy.SetActive(true); });
  energy.onTap.Add([&] { ++bought; });
  // Both buttons must be told apart by their places at either height, though they lie only 54
  // units from each other. Each round has to sell once.
  for (int height : {1136, 1492}) {
    Window::Resize(640, height);
    energy.SetActive(false);
    world.Run(4).Tap("fight").Run(0.7).Tap("energy");
  }
  EXPECT_EQ(bought, 2);
}

TEST_F(HastyTaps, FindNoRestInAGameThatHangs) {
  int bought = 0;
  Button& button = Add("button", 0);
  button.onTap.Add([&] { button.choice = std::to_string(++bought); });
  world.Run(1);
  TapOn(1, 0.4);
  // The clock jumps without a frame being shown. By the clock 0.7 s have passed since the first
  // tap, but the player saw only 0.4 s, so the next tap must not buy. Later the same 0.7 s pass in
  // frames, and it does.
  Clock::Advance(0.3);
  TapOn(1, 0.4);
  EXPECT_EQ(bought, 1);
  world.Run(0.3);
  TapOn(1, 0.4);
  EXPECT_EQ(bought, 2);
}

TEST_F(HastyTaps, GoOnThoughOneSlipsOrHitsTheOtherEnd) {
  int bought = 0;
  Button& button = Add("button", 0);
  button.onTap.Add([&] { button.choice = std::to_string(++bought); });
  const Vec2 place = Window::SceneToPixel({});
  auto slide = [&](float pixels) { world.PressAt(place).MoveTo(place + Vec2{pixels, 0}, 0.05).Release().Run(0.2); };
  world.Run(1);
  TapOn(1, 0.3);
  // Twice the threshold, converted to this window's height: enough to be a drag rather than a tap,
  // yet so short that it is taken for a slip and the row of taps goes on.
  slide(2 * Touch::dragThreshold * Window::PixelSize().y / 568);
  TapOn(1, 0.3);
  // Still on the button, which reaches 100 units to each side, but far from the last tap. It
  // belongs to the same row and buys nothing.
  world.PressAt(place + Vec2{80, 0}).Release().Run(0.2);
  EXPECT_EQ(bought, 1);
  slide(300);
  TapOn(1, 0.3);
  EXPECT_EQ(bought, 2) << "who drags looks at what comes";
}

TEST_F(HastyTaps, PickNoneOfTheNextChoices) {
  Button &left = Add("left", 0), &right = Add("right", 0);
  right.object().position = {250, 0};
  std::string picked;
  auto offer = [&](const char* one, const char* other) { left.choice = one, right.choice = other; };
  // One tap changes both offers, so the right button must also ignore a tap 0.3 s later, although
  // it was not touched before. After a further 0.7 s its new "d" counts: "ad".
  left.onTap.Add([&] { picked += left.choice, offer("c", "d"); });
  right.onTap.Add([&] { picked += right.choice; });
  offer("a", "b");
  world.Run(1).Tap("left").Run(0.3).Tap("right").Run(0.7).Tap("right");
  EXPECT_EQ(picked, "ad");
}

TEST_F(HastyTaps, PayNoPriceThatHasJustChangedAndCountOnOtherwise) {
  Button& button = Add("button", 0);
  Tag& tag = button.object().AddChild("tag").Add<Tag>();
  int done = 0;
  // Without a price a changed text is just a counter, and all four quick taps count.
  button.onTap.Add([&] { button.SetText(std::to_string(++done)); });
  world.Run(1);
  TapOn(4, 0.2);
  EXPECT_EQ(done, 4) << "a counter";
  tag.price = "100";
  world.Run(2);
  // With a price only the first of twelve taps counts, as the others follow within 0.2 s of each
  // other.
  TapOn(12, 0.2);
  EXPECT_EQ(done, 5) << "its price";
  world.Run(2);
  TapOn(2, 0.75);
  EXPECT_EQ(done, 6) << "the same price beside other words";
  // Handlers add up, so done still grows. Now the price itself changes with each purchase, and
  // taps 0.75 s apart all count, unlike before, when only the words beside it changed.
  button.onTap.Add([&] { tag.price = std::to_string(100 * done); });
  world.Run(2);
  TapOn(4, 0.75);
  EXPECT_EQ(done, 10) << "the next price each time";
  tag.price = tag.coin = "";
  // The coin goes from none to silver and then to gold. Each change comes with the first tap of a
  // round, so the second tap is refused both times and done ends at 12.
  button.onTap.Add([&] { tag.coin = tag.coin.empty() ? "silver" : "gold"; });
  for (const char* what : {"the first price after something free", "the next price in another coin"}) {
    int before = done;
    world.Run(2);
    TapOn(2, 0.75);
    EXPECT_EQ(done, before + 1) << what;
  }

  world.Run(2).Press("button");
  // The price changes between press and release. The tap would pay something else than what was
  // pressed, so it is dropped.
  tag.price = "200";
  world.Release();
  EXPECT_EQ(done, 12) << "under the finger";
}
