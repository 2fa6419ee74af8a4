/*
 * Checks how VerticalLayout places its parts along one axis and when it does so again. StackWorld
 * supplies a 200 by 300 stack that starts hidden. Tests usually add parts first and then show it,
 * and afterwards hide, resize or replace parts and compare the new places. Places are measured
 * from the middle of the stack, so a 300 high one begins at 150, and a part's pivot decides which
 * of its points the number describes.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "World.h"
#include "ui/toolkit/lists/VerticalLayout.h"

using testing::ElementsAre;

namespace {

struct StackWorld : World {
  // Hidden at first, so a test can set options and add parts before the first placing.
  VerticalLayout& layout = Make(root.AddInactiveChild("stack"));

  static VerticalLayout& Make(Object& object) {
    object.Add<Widget>().SetSize(200, 300);
    return object.Add<VerticalLayout>();
  }
  VerticalLayoutElement& Add(int width, int height, Pivot pivot) {
    Object& object = layout.object().AddChild("part");
    Widget& widget = object.Add<Widget>();
    widget.SetSize(width, height);
    widget.pivot = pivot;
    // The element comes last, so that the part already has its size and pivot when it joins, even
    // if the stack is showing.
    return object.Add<VerticalLayoutElement>();
  }
  std::vector<float> Places() const {
    std::vector<float> places;
    // Hidden children are included, so their numbers stay in the checks.
    for (const auto& child : layout.object().RawChildren())
      places.push_back(layout.Horizontal ? child->position.x : child->position.y);
    return places;
  }
};

}  // namespace

TEST(VerticalLayout, StacksEdgeToEdgeAndClosesUpAroundTheHidden) {
  StackWorld world;
  VerticalLayoutElement& first = world.Add(100, 100, Pivot::Center);
  world.Add(100, 50, Pivot::Top);
  world.layout.object().SetActive(true);
  // The first part fills 150 to 50 with its centre at 100, and the second hangs by its top from
  // 50.
  EXPECT_THAT(world.Places(), ElementsAre(100, 50));
  first.object().SetActive(false);
  // The second part moves up to the top edge at 150. The hidden one isn't placed again and keeps
  // its old 100.
  EXPECT_THAT(world.Places(), ElementsAre(100, 150));
  first.DontShrinkIfInactiveInHierarchy = true;
  world.layout.Align();
  EXPECT_THAT(world.Places(), ElementsAre(100, 50)) << "now it keeps its place";
}

TEST(VerticalLayout, GrowsWithItsPartsAndTellsTheLayoutAround) {
  StackWorld outer;
  outer.layout.ResizeContainerToFit = true;
  Object& middle = outer.layout.object().AddChild("inner");
  VerticalLayout& inner = StackWorld::Make(middle);
  inner.ResizeContainerToFit = true;
  Object& part = middle.AddChild("part");
  part.Add<Widget>().SetSize(100, 100);
  VerticalLayoutElement& element = part.Add<VerticalLayoutElement>();
  outer.Add(100, 50, Pivot::Top);
  outer.layout.object().SetActive(true);
  EXPECT_EQ(outer.layout.container().Height(), 150);
  // The container is 100 + 50 = 150 high, so its top is at 75. The inner stack's centre lies at 25
  // and the next part's top at -25.
  EXPECT_THAT(outer.Places(), ElementsAre(25, -25));
  part.widget()->SetHeight(200);
  // The call comes after the new height is set. The news passes from the inner stack, now 200
  // high, to the outer one, which grows to 200 + 50.
  element.NotifySizeChanged();
  EXPECT_EQ(outer.layout.container().Height(), 250);
}

TEST(VerticalLayout, RunsFromLeftToRightToo) {
  StackWorld world;
  world.layout.Horizontal = true;
  for (int i = 0; i < 3; ++i) world.Add(50, 20, Pivot::Left);
  world.layout.object().SetActive(true);
  // The stack is 200 wide, so the row starts at -100 and each part takes 50.
  EXPECT_THAT(world.Places(), ElementsAre(-100, -50, 0));
}

TEST(VerticalLayout, FollowsAListInItsOrder) {
  StackWorld world;
  world.layout.object().SetActive(true);
  std::vector<Ref<VerticalLayoutElement>> parts;
  for (int i = 0; i < 4; ++i) parts.push_back(world.Add(100, 100, Pivot::Top));
  auto list = std::make_shared<VerticalLayout::Elements>();
  world.layout.InitLayout(list);
  list->Set({parts[0], parts[1], parts[2]});
  // The fourth part is a child of the stack but not in the list, so it stays at 0.
  EXPECT_THAT(world.Places(), ElementsAre(150, 50, -50, 0));
  list->Replace(1, parts[3]);
  // The part taken off the list isn't moved either, which is why 50 appears twice.
  EXPECT_THAT(world.Places(), ElementsAre(150, 50, -50, 50)) << "the new one stands where the old one stood";
}
