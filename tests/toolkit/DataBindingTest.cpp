/*
 * Tests how layouts take values from C++ objects by paths such as "BoundScreen/title", and how
 * lists build their rows. The fixture writes a layout, opens it as BoundScreen and lets tests
 * change the members behind it. Plain members announce nothing, so a change reaches the labels
 * only when the object is shown, on a frame or on a trigger, depending on the binding; an
 * ObservableList passes on its own edits at once.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <optional>

#include "World.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Scene.h"
#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "engine/widgets/Label.h"
#include "ui/toolkit/binding/TypeTreeBuilder.h"
#include "ui/toolkit/binding/UIList.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// Refers to itself through next, so a walk over its type would never end without a depth limit.
struct BoundPrize {
  static constexpr bool DisplayInTypeInspector = true;
  int count = 0;
  std::shared_ptr<BoundPrize> next;
  BINDABLE(BoundPrize, count, next)
};

// The root that the paths start from. The stamp member is both filled as a field and used as the
// target of a binding, which shows or hides the object it holds.
struct BoundScreen : Component {
  std::string title = "Sale";
  std::optional<BoundPrize> prize;
  std::shared_ptr<ObservableList<BoundPrize>> prizes;
  Ref<Object> stamp;
  int taken = 0;

  static Ref<BoundScreen> Instance() { return Scene::FindComponent<BoundScreen>(); }
  bool HasPrize() const { return prize.has_value(); }
  void Take(int count) { taken += count; }
  // The copies are made within this call, so tests read the labels without running a frame. The
  // panel of the layout must carry the trigger.
  void Changed() { object().Get<DataBindingUpdateTrigger>()->TriggerUpdate(); }
  FIELDS(BoundScreen, stamp)
  BINDABLE(BoundScreen, title, prize, prizes, stamp, HasPrize, Take)
};

struct DataBindingTest : testing::Test {
  // Must stay above screen, whose initializer already opens the layout in this world.
  World world;
  BoundScreen& screen = Open();

  BoundScreen& Open() {
    // The layout has to be written, and the assets folder redirected and refreshed, before the
    // screen opens. A binding without "updates" copies when it is shown. The rows come from the
    // template in this same layout, and each row is bound to its own list element.
    Files::Write(Files::CacheFolder() + "/assets/layouts/BoundScreen.xml", R"xml(
<panel add="DataBindingUpdateTrigger">
  <label name="once"   add="DataBinding" shows="BoundScreen/title"/>
  <label name="always" add="DataBinding" shows="BoundScreen/title" updates="frame"/>
  <label name="told"   add="DataBinding" shows="BoundScreen/title" updates="trigger" as="Label/text"/>
  <label name="stamp" text="New"/>
  <object add="DataBinding" shows="BoundScreen/HasPrize" as="BoundScreen/stamp" updates="trigger"/>
  <object name="prize" add="DataBindingNode" data="BoundScreen/prize" dataType="BoundPrize">
    <label name="count" add="DataBinding" shows="count" updates="trigger"/>
  </object>
  <widget name="rows" size="200 0" add="VerticalLayout UIList" ResizeContainerToFit="true"
          list="BoundScreen/prizes" layout="BoundScreen" row="row"/>
  <template name="row">
    <label size="200 40" add="VerticalLayoutElement DataBinding MethodBinding" shows="count" updates="trigger"
           calls="BoundScreen/Take(count)" tap="InvokeBoundMethod"/>
  </template>
</panel>)xml");
    Files::SetAssetsFolder(Files::CacheFolder() + "/assets");
    Resources::Refresh();
    return world.Open<BoundScreen>();
  }

  // Puts a new list in place of the old one and fires nothing; the widget picks it up on a later
  // frame or on a trigger.
  void ShowPrizes(int count) {
    screen.prizes = std::make_shared<ObservableList<BoundPrize>>();
    for (int i = 1; i <= count; ++i) screen.prizes->Add({i});
  }

  /// From the top down.
  std::string Rows() {
    // Sorts a copy of the children by height, highest first, so the result tells where the rows
    // stand and not in which order they were created.
    std::vector<Ref<Object>> rows = world.Find("rows")->Children();
    std::ranges::sort(rows, std::greater(), [](const Ref<Object>& row) { return row->position.y; });
    std::string texts;
    for (const Ref<Object>& row : rows) texts += row->Get<Label>()->Text() + " ";
    return texts;
  }
};

}  // namespace

TEST_F(DataBindingTest, EachModeCopiesAtItsTime) {
  auto texts = [&] { return world.Text("once") + " " + world.Text("always") + " " + world.Text("told"); };
  EXPECT_EQ(texts(), "Sale Sale Sale");
  screen.title = "Gift";
  world.Frames(1);
  EXPECT_EQ(texts(), "Sale Gift Sale");
  screen.Changed();
  EXPECT_EQ(texts(), "Sale Gift Gift");
  // Hiding and showing again makes even the binding that copies once read its value anew.
  screen.object().SetActive(false);
  screen.object().SetActive(true);
  EXPECT_EQ(texts(), "Gift Gift Gift");
}

TEST_F(DataBindingTest, ANodeRelaysTheTriggerWhileItIsShown) {
  Label& count = *world.Find("prize/count")->Get<Label>();
  EXPECT_EQ(count.Text(), "") << "an absent value on the way is no error";
  EXPECT_FALSE(world.IsShown("stamp"));
  screen.prize = BoundPrize{5};
  screen.Changed();
  EXPECT_EQ(count.Text(), "5");
  EXPECT_TRUE(world.IsShown("stamp")) << "a flag switches the object that a member holds";

  // A hidden node does not pass the trigger on, so its label keeps the old 5.
  world.Find("prize")->SetActive(false);
  screen.prize = BoundPrize{6};
  screen.Changed();
  EXPECT_EQ(count.Text(), "5");
}

TEST_F(DataBindingTest, ABrokenPathIsALineInTheConsole) {
  Problems::Expect("DATA BINDING ERROR");
  DataBinding& binding = *world.Find("told")->Get<DataBinding>();
  // Parsing accepts a member that does not exist; the error appears only when the binding is
  // updated.
  binding.Source = InstanceMemberReference::Parse(screen.object(), "BoundScreen/colour");
  screen.prize = BoundPrize{5};
  screen.Changed();
  EXPECT_EQ(Console::LastLines().back().text,
            "DATA BINDING ERROR when binding from BoundScreen:BoundScreen/colour to told:Label/text -- "
            "Failed to find member BoundScreen.colour");
  EXPECT_EQ(world.Text("prize/count"), "5") << "the screen goes on";
}

TEST_F(DataBindingTest, ALongListIsBuiltOverFramesAndAlsoAfterBeingHidden) {
  ShowPrizes(12);
  std::vector<int> built;
  // At most five rows are built per frame, so 12 take three frames.
  for (int i = 0; i < 3; ++i) built.push_back(world.Frames(1).Find("rows")->ChildCount());
  EXPECT_THAT(built, ElementsAre(5, 10, 12));

  ShowPrizes(7);
  world.Frames(1);
  // Hidden after the first five of seven rows; the remaining two must still be built once the
  // screen is back.
  screen.object().SetActive(false);
  world.Frames(1);
  screen.object().SetActive(true);
  world.Frames(2);
  EXPECT_EQ(Rows(), "1 2 3 4 5 6 7 ");
}

TEST_F(DataBindingTest, AListFollowsItsData) {
  ShowPrizes(3);
  world.Frames(1);
  auto& prizes = *screen.prizes;
  // Edits of the list show at once: adding 4 and removing the first leaves 2 3 4. The insertion
  // and the replacement below then give 2 7 8 4.
  prizes.Add({4});
  prizes.RemoveAt(0);
  EXPECT_EQ(Rows(), "2 3 4 ");
  prizes.Insert(1, {7});
  prizes.Replace(2, {8});
  EXPECT_EQ(Rows(), "2 7 8 4 ");
  // Moving an element leaves the rows as they stood, even after a trigger.
  prizes.Move(0, 3);
  screen.Changed();
  EXPECT_EQ(Rows(), "2 7 8 4 ");
  // Four rows of 40 units; the container starts at height 0 and grows with them.
  EXPECT_EQ(world.Find("rows")->widget()->Height(), 160);

  prizes.Set({{20}, {30}});
  EXPECT_EQ(Rows(), "20 30 ");
  world.Frames(1).Tap("rows/row2");
  EXPECT_EQ(screen.taken, 30) << "a row calls its screen with its own element";

  ShowPrizes(1);
  screen.Changed();
  EXPECT_EQ(Rows(), "1 ") << "another list, before the old rows could ask for their elements";
}

TEST_F(DataBindingTest, ListsWhatCanBeBound) {
  auto pathsOf = [](const Object& object) {
    std::vector<std::string> paths;
    for (const auto& path : TypeTreeBuilder::BuildInstancePropertyTree(object)) paths.push_back(path.ToString());
    return paths;
  };
  // No prize has been set here, so the paths come from the declared types and not from present
  // values.
  std::vector<std::string> paths = pathsOf(screen.object());
  EXPECT_EQ(paths.front(), "BoundScreen/gameObject");
  EXPECT_THAT(paths, Contains("BoundScreen/prize/next/next/count"));
  // The walk follows next twice and stops, which bounds a type that contains itself.
  EXPECT_THAT(paths, Not(Contains("BoundScreen/prize/next/next/next/count")));
  EXPECT_THAT(paths, Not(Contains(HasSubstr("Take"))));
  EXPECT_THAT(pathsOf(*world.Find("prize")), Contains("DataBindingNode/Value/count"));
  // Compared by address, so Bindables() has to return the same object on each call.
  EXPECT_THAT(DataBindingNode::GetAvailableTypes(), Contains(&BoundPrize::Bindables()));
}
