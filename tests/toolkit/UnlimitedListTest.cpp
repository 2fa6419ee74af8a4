/*
 * Checks a list that keeps its elements as plain data and builds rows just for the stretch around
 * its window. ListWorld sets up such a list with simple rows; tests add elements by id, let frames
 * pass and compare listOfElements, the data, with listOfObjects, the rows. Each end has a status
 * that tells whether more may be asked for there. A jump has its own order: elements are gathered
 * with AddElementJump, Jump follows in the same frame, and the frames after it carry the jump out.
 * Two tests use LongChat, which brings a list of its own.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "World.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Touch.h"
#include "harness/LongChat.h"

using testing::ElementsAre;
using List = VandrelUnlimitedList;

namespace {

/// As high as its element says.
struct PlainRow : VandrelUnlimitedListElement {
  // Lets a test tell a row that was filled again from one that was left alone.
  int fills = 0;
  void Fill() override {
    ++fills;
    // Fill can run again on the same row, so the widget is reused where there is one.
    Widget& widget = object().GetOrAdd<Widget>();
    widget.pivot = elementData->response.GetBoolean("middle") ? Pivot::Center : Pivot::Top;
    widget.SetSize(500, elementData->response.GetInt("height"));
  }
};

JSONObject High(int height) { return JSONObject().Add("height", height); }

/// A list in a window 800 units high.
struct ListWorld : World {
  // Set by Make in the constructor's initializer list, which works because the World base, and
  // with it root, is built first.
  List& list;
  int askedUp = 0, askedDown = 0;

  explicit ListWorld(ScrollView::ContentPivot pivot = ScrollView::ContentPivot::Top) : list(Make(root, pivot)) {
    list.SetTemplate(
        [](Object& parent) -> VandrelUnlimitedListElement& { return parent.AddChild("row").Add<PlainRow>(); });
    list.SetLoadingTemplate("", "");
    list.onLoadUp.Add([this] { ++askedUp; });
    list.onLoadDown.Add([this] { ++askedDown; });
  }
  // Static, since it runs while the members are still being initialised.
  static List& Make(Object& root, ScrollView::ContentPivot pivot) {
    Object& object = root.AddChild("list");
    Panel& panel = object.Add<Panel>();
    panel.clips = true;
    panel.clipSize = {600, 800};
    object.Add<ScrollView>().contentPivot = pivot;
    return object.Add<List>();
  }

  // Both bounds are included. Returns the world, so that a Run can follow in the same statement.
  ListWorld& Fill(int first, int last, int height = 100) {
    for (int id = first; id <= last; ++id) list.AddElement(id, 1, High(height));
    return *this;
  }
  ScrollView& Scroll() { return *list.object().Get<ScrollView>(); }
  // The ids of the data, whether or not a row shows them; Shown gives the ids that have a row.
  std::vector<int> Known() const {
    std::vector<int> ids;
    for (const List::Element& element : list.listOfElements) ids.push_back(element->id);
    return ids;
  }
  std::vector<int> Shown() const {
    std::vector<int> ids;
    for (const auto& row : list.listOfObjects) ids.push_back(row->GetElement()->id);
    return ids;
  }
  // Heights of the rows from first to last. They fall, since y grows upwards: three rows of 100
  // stand at 0, -100 and -200.
  std::vector<float> Places() const {
    std::vector<float> places;
    for (const auto& row : list.listOfObjects) places.push_back(row->object().position.y);
    return places;
  }
};

/// Rows stand edge to edge, each element after the one before it, with nothing missing inside the window.
void ExpectWhole(List& list) {
  // Starts at the second row, so a list with one row or none passes. A failed ASSERT leaves just
  // this function, and the calling test goes on.
  for (std::size_t i = 1; i < list.listOfObjects.size(); ++i) {
    VandrelUnlimitedListElement &upper = *list.GetElement(i - 1), &lower = *list.GetElement(i);
    ASSERT_EQ(lower.GetElement()->id, upper.GetElement()->id + 1);
    // Holds for rows hung by their top, where the distance to the next row is the upper one's full
    // height. Rows with a middle pivot need other sums.
    ASSERT_EQ(lower.object().position.y, upper.object().position.y - static_cast<float>(upper.GetHeight()));
  }
}

}  // namespace

TEST(UnlimitedList, KeepsElementsByIdAndOpensAnEndThatGrows) {
  ListWorld world;
  List& list = world.list;
  EXPECT_EQ(list.GetMaxElementId(), -1);
  for (int id : {5, 3, 9}) list.AddElement(id, 1, High(id));
  list.AddElement(5, 1, High(77));
  EXPECT_THAT(world.Known(), ElementsAre(3, 5, 9));
  EXPECT_EQ(list.Find(5)->response.GetInt("height"), 5) << "the first one of an id stays";

  list.topCloseStatus = List::Closed;
  list.bootomCloseStatus = List::Waiting;
  // 4 falls between known ids, so neither end has grown and Waiting stays. 10 goes beyond 9 and
  // opens the bottom; 2 goes before 3, but an end that is Closed stays so.
  list.AddElement(4, 1, High(1));
  EXPECT_EQ(list.bootomCloseStatus, List::Waiting);
  list.AddElement(10, 1, High(1));
  list.AddElement(2, 1, High(1));
  EXPECT_EQ(list.bootomCloseStatus, List::Open);
  EXPECT_EQ(list.topCloseStatus, List::Closed);
}

TEST(UnlimitedList, DeletingMayCloseTheGapInTheNumbers) {
  ListWorld world;
  world.Fill(3, 6).Run(0.1);
  world.list.DeleteElement(world.list.Find(4), false);
  EXPECT_THAT(world.Known(), ElementsAre(3, 5, 6));
  // Settles the rows without waiting for a frame. Rows 3, 5 and 6 stood at 0, -200 and -300, so
  // only row 3 has to move, to -100.
  world.list.CheckForceDeleting();
  EXPECT_THAT(world.Places(), ElementsAre(-100, -200, -300)) << "the last row stays, those above come down to it";
  // With true the later ids move down by one to fill the hole: 5 and 6 become 4 and 5.
  world.list.DeleteElement(world.list.Find(3), true);
  EXPECT_THAT(world.Known(), ElementsAre(4, 5));
}

TEST(UnlimitedList, AChangedElementIsShownAnew) {
  ListWorld world;
  world.Fill(1, 5).Run(1);
  // Takes the place of a row and not an id: in a list from 1 to 5, place 2 is element 3.
  auto fills = [&](int i) { return dynamic_cast<PlainRow&>(*world.list.GetElement(i)).fills; };
  world.list.ForceUpdateElement(3, 1, High(100));
  EXPECT_EQ(fills(2), 1) << "nothing changed";
  // The id and the second argument are the same as before, so the changed content alone has to
  // cause the new filling.
  world.list.ForceUpdateElement(3, 1, High(150));
  EXPECT_EQ(fills(2), 2);
  ExpectWhole(world.list);
}

TEST(UnlimitedList, StacksRowsByTheirPivots) {
  ListWorld world;
  world.list.AddElement(1, 1, High(100));
  world.list.AddElement(2, 1, High(101).Add("middle", true));
  world.list.AddElement(3, 1, High(80));
  world.Frames(1);
  // Row 1 covers 0 to -100. Row 2 hangs by its middle, and half of 101 is taken as 50: its middle
  // is at -150 and the next row begins at -200.
  EXPECT_THAT(world.Places(), ElementsAre(0, -150, -200));
}

TEST(UnlimitedList, FillsTheWindowAndThenGrowsARowAtATime) {
  ListWorld world;
  world.Fill(1, 40).Frames(1);
  // Eight rows of 100 would fill the 800 units of the window. One frame builds 20, and time alone
  // adds no more; it takes scrolling, and then one frame adds one row.
  EXPECT_EQ(world.list.listOfObjects.size(), 20u);
  world.Run(0.6);
  EXPECT_EQ(world.list.listOfObjects.size(), 20u);
  world.Scroll().MoveBy({0, 300});
  world.Frames(1);
  EXPECT_EQ(world.list.listOfObjects.size(), 21u);
}

TEST(UnlimitedList, IsFilledBeforeItsScreenFirstShows) {
  World world;
  Object& screen = world.root.AddInactiveChild("screen");
  LongChat& chat = screen.Add<LongChat>();
  // The list is filled while its screen is still inactive. Once shown, it must stand at the newest
  // message without being opened again.
  chat.Open();
  screen.SetActive(true);
  world.Run(1);
  EXPECT_EQ(chat.list->listOfObjects.back()->GetElement()->id, LongChat::kMessages);
}

TEST(UnlimitedList, AnEndAsksSoonThenNowAndThen) {
  ListWorld world;
  world.Fill(1, 3).Run(0.6);
  // Closing the top keeps it from asking, which the zero for askedUp at the end confirms.
  world.list.topCloseStatus = List::Closed;
  world.Run(0.8);
  EXPECT_EQ(world.askedDown, 1);
  EXPECT_EQ(world.list.bootomCloseStatus, List::Loading);
  // No answer comes in this test, so the bottom stays Loading and asks again after a while: not
  // yet at 5.1 seconds from the start, but by 5.3.
  world.Run(3.7);
  EXPECT_EQ(world.askedDown, 1);
  world.Run(0.2);
  EXPECT_EQ(world.askedDown, 2);
  EXPECT_EQ(world.askedUp, 0);
}

TEST(UnlimitedList, FollowsNewElementsOnlyAtItsEnd) {
  ListWorld world(ScrollView::ContentPivot::Bottom);
  world.Fill(1, 30).Run(1);
  world.list.bootomCloseStatus = List::Waiting;
  // The page overlaps the list: 30 is known and 31 is new. Only the new one is a reason to follow,
  // so page[0] by itself is refused.
  List::Elements page{std::make_shared<List::ElementData>(30, 1, High(100)),
                      std::make_shared<List::ElementData>(31, 1, High(100))};
  ASSERT_TRUE(world.list.WantsToFollow(page));
  EXPECT_FALSE(world.list.WantsToFollow({page[0]}));

  for (const List::Element& element : page) world.list.AddElementJump(element);
  world.list.Jump(List::ToBottom, false);
  world.Run(3);
  EXPECT_EQ(world.Known().size(), 31u) << "the new one goes on where the list ended";
  EXPECT_EQ(world.Shown().back(), 31);
  EXPECT_NEAR(world.list.bottomLineOfPanel(), 0, 1);
  ExpectWhole(world.list);

  // Away from the end, a new element must not pull the reader down. The status is set to Waiting
  // as in the first check, so that it isn't what makes the difference.
  world.Scroll().MoveBy({0, -400});
  world.list.bootomCloseStatus = List::Waiting;
  world.Frames(1);
  EXPECT_FALSE(world.list.WantsToFollow({std::make_shared<List::ElementData>(32, 1, High(100))}));
}

TEST(UnlimitedList, AJumpElsewhereTakesThePlaceOfTheList) {
  for (int stat : {List::ToTop, List::ToBottom}) {
    ListWorld world;
    world.Fill(1000, 1040).Run(1);
    // Ids 10 to 39 lie far before the list and 2000 to 2029 far behind it. Neither touches 1000 to
    // 1040, so the 30 gathered elements replace the old ones instead of joining them.
    int first = stat == List::ToTop ? 10 : 2000;
    for (int id = first; id < first + 30; ++id)
      world.list.AddElementJump(std::make_shared<List::ElementData>(id, 1, High(100)));
    world.list.Jump(stat, false);
    // Scrolling is off from the call of Jump until the jump has ended. A jump that didn't finish
    // would leave a list that can't be moved.
    EXPECT_FALSE(world.Scroll().IsEnabled());
    world.Run(3);
    EXPECT_TRUE(world.Scroll().IsEnabled());
    EXPECT_EQ(world.Known().front(), first);
    EXPECT_EQ(world.Known().size(), 30u);
    ExpectWhole(world.list);
    if (stat == List::ToTop) EXPECT_EQ(world.list.GetIdOfElement(true), first);
    else EXPECT_NEAR(world.list.bottomLineOfPanel(), 0, 1);
  }
}

TEST(UnlimitedList, AJumpIntoNothingLeavesTheListAlone) {
  ListWorld world;
  world.Fill(1, 30).Run(1);
  world.list.AddElementJump(std::make_shared<List::ElementData>(99, 1, High(100)));
  world.Frames(1);  // too late: its jump had to come in the same frame
  world.list.Jump(List::ToBottom, true);
  world.Run(1);
  EXPECT_EQ(world.Known().size(), 30u);
  EXPECT_TRUE(world.Scroll().IsEnabled());
}

TEST(UnlimitedList, OpeningAnotherListDuringAJumpShowsIt) {
  ListWorld world;
  world.Fill(1, 30).Run(1);
  for (int id = 500; id < 530; ++id) world.list.AddElementJump(std::make_shared<List::ElementData>(id, 1, High(100)));
  world.list.Jump(List::ToBottom, true);
  world.Frames(3);
  // SetNull comes in the middle of the jump and has to drop what is left of it, or rows from 500
  // on would turn up among the new ones.
  world.list.SetNull();
  world.Fill(1, 5).Run(1);
  EXPECT_THAT(world.Shown(), ElementsAre(1, 2, 3, 4, 5));
}

TEST(UnlimitedList, IsFoundAgainAtTheSamePlace) {
  ListWorld world;
  world.Fill(100, 300).Run(1);
  // 950 is no multiple of the row height, so the edge of the window cuts through a row. Finding
  // the right element isn't enough afterwards; its exact height counts too.
  world.Scroll().MoveBy({0, 950});
  world.Run(1);
  int top = world.list.GetIdOfElement(true);
  float place = world.list.GetEdgeElement(true)->object().WorldPosition().y;
  world.list.saveData.Save();
  EXPECT_EQ(world.list.saveData.pageToLoad(), 1);

  world.list.SetNull();
  world.Fill(1, 3).Run(1);
  List::Elements page;
  for (int id = 100; id < 200; ++id) page.push_back(std::make_shared<List::ElementData>(id, 1, High(100)));
  // A page without the saved place must not use up the saved data, as the right page may come
  // later.
  world.list.saveData.UpdateList({page[90]});  // the place isn't on this one
  world.list.saveData.UpdateList(page);
  world.list.saveData.Load();
  world.Frames(2);
  EXPECT_EQ(world.list.GetIdOfElement(true), top);
  EXPECT_FLOAT_EQ(world.list.GetEdgeElement(true)->object().WorldPosition().y, place);
  EXPECT_EQ(world.Known().size(), 100u);
  EXPECT_EQ(world.list.bootomCloseStatus, List::Waiting);
}

TEST(UnlimitedList, AChatOf50000MessagesIsReadBothWays) {
  World world;
  LongChat& chat = world.Open<LongChat>();
  List& list = *chat.list;
  ScrollView& scroll = *list.object().Get<ScrollView>();
  chat.Open();
  world.Run(1);
  ASSERT_EQ(list.listOfObjects.back()->GetElement()->id, LongChat::kMessages);
  EXPECT_TRUE(Layout::Mistakes().empty()) << Layout::Mistakes().front();

  std::size_t most = 0;
  // Scrolls by the given amount once a frame and notes the largest number of rows seen over the
  // calls. Its ASSERT leaves the lambda and not the test.
  auto read = [&](float speed, int frames) {
    for (int i = 0; i < frames; ++i) {
      scroll.MoveBy({0, speed});
      world.Frames(1);
      most = std::max(most, list.listOfObjects.size());
      // 1500 frames of 40 units make a way of 60,000, so positions can't simply go on growing with
      // the distance read.
      ASSERT_LT(list.GetEdgeElement(true)->object().position.y, 20'000);
    }
    ExpectWhole(list);
  };
  read(-40, 1500);
  EXPECT_LT(list.GetIdOfElement(true), LongChat::kMessages - 400);
  EXPECT_TRUE(list.isScrollNotInEnd());
  chat.GoTo(1);
  world.Run(3);
  EXPECT_EQ(list.GetIdOfElement(true), 1);
  EXPECT_FALSE(list.isScrollNotInStart());
  read(40, 1500);
  EXPECT_GT(list.GetIdOfElement(true), 400);
  chat.GoTo(25'000);
  world.Run(3);
  // After the jump the data ends with the message that was asked for, although the chat has later
  // ones.
  EXPECT_EQ(list.listOfElements.back()->id, 25'000);
  read(-40, 100);
  EXPECT_LT(most, 60u) << "rows only for what is in sight and a little beyond";
}
