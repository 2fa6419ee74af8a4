#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <optional>

#include "World.h"
#include "engine/layout/Layout.h"
#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "engine/widgets/Label.h"
#include "ui/toolkit/binding/DataBinding.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct Reward {
  int count = 0;
  BINDABLE(Reward, count)
};
struct Promo {
  std::string title;
  std::optional<Reward> reward;
  std::vector<Reward> more;
  std::string Shout() const { return title + "!"; }
  BINDABLE(Promo, title, reward, more, Shout)
};

struct BoundWorld : World {
  DataBindingNode& node = root.AddChild("promo").Add<DataBindingNode>();

  Label& Show(const std::string& path, const std::string& as = "text") {
    Object& object = node.object().AddChild("label");
    Label& label = object.Add<Label>();
    DataBinding& binding = object.Add<DataBinding>();
    binding.shows = path;
    binding.as = as;
    return label;
  }
};

struct PromoScreen : Component {
  Ref<DataBindingNode> promo;
  FIELDS(PromoScreen, promo)
};

}  // namespace

TEST(DataBinding, StandsInTheLayout) {
  World world;
  Files::Write(Files::CacheFolder() + "/assets/layouts/PromoScreen.xml", R"(
<panel>
  <object name="promo" add="DataBindingNode">
    <label name="title" add="DataBinding" shows="title"/>
    <label name="stamp" text="New" add="DataBinding" shows="reward" as="active"/>
    <widget name="rows" size="200 0" add="VerticalLayout UIList" ResizeContainerToFit="true"
            shows="more" layout="PromoScreen" row="row"/>
  </object>
  <template name="row">
    <label size="200 40" add="VerticalLayoutElement DataBinding" shows="count"/>
  </template>
</panel>)");
  Files::SetAssetsFolder(Files::CacheFolder() + "/assets");
  Resources::Refresh();
  PromoScreen& screen = world.Open<PromoScreen>();
  screen.promo->Show(Promo{"Скидка", std::nullopt, {{7}, {8}, {9}}});
  EXPECT_THAT(Layout::Mistakes(), IsEmpty());
  EXPECT_EQ(world.Text("promo/title"), "Скидка");
  EXPECT_FALSE(world.IsShown("promo/stamp"));
  Object& rows = *world.Find("promo/rows");
  EXPECT_EQ(rows.widget()->Height(), 120);
  EXPECT_EQ(rows.Child(2).Get<Label>()->Text(), "9");
  EXPECT_EQ(rows.Child(2).position.y, -40);
}

TEST(DataBinding, FillsALayoutFromItsData) {
  BoundWorld world;
  Label &title = world.Show("title"), &shout = world.Show("Shout"), &count = world.Show("reward/count");
  Label& onlyWithReward = world.Show("reward", "active");
  world.node.Show(Promo{"Скидка", Reward{5}, {}});
  EXPECT_EQ(title.Text(), "Скидка");
  EXPECT_EQ(shout.Text(), "Скидка!");
  EXPECT_EQ(count.Text(), "5");
  EXPECT_TRUE(onlyWithReward.object().IsActive());
  world.node.Show(Promo{"Подарок", std::nullopt, {}});
  EXPECT_EQ(count.Text(), "");
  EXPECT_FALSE(onlyWithReward.object().IsActive());
}

TEST(DataBinding, ABrokenPathIsALineInTheConsole) {
  BoundWorld world;
  world.Show("reward/colour");
  world.Show("title", "flavour");
  Label& title = world.Show("title");
  world.node.Show(Promo{"Скидка", Reward{5}, {}});
  auto lines = Console::LastLines();
  EXPECT_THAT(lines[lines.size() - 2].text, HasSubstr("from promo:reward/colour to label:text"));
  EXPECT_THAT(lines.back().text, HasSubstr("to label:flavour"));
  EXPECT_EQ(title.Text(), "Скидка") << "the screen goes on";
}

TEST(DataBinding, AListHasARowForEachElement) {
  BoundWorld world;
  Object& object = world.node.object().AddChild("rows");
  UIList& list = object.Add<UIList>();
  list.shows = "more";
  list.layout = "VandrelUnlimitedList";
  list.row = "loading";
  auto counts = [&] {
    std::vector<std::string> shown;
    for (const auto& row : object.RawChildren())
      if (row->IsActive()) shown.push_back(row->Get<DataBindingNode>()->Value().At("count").text);
    return shown;
  };
  std::vector<Reward> more;
  for (int i = 1; i <= 12; ++i) more.push_back({i});
  world.node.Show(Promo{"", std::nullopt, more});
  std::vector<std::size_t> built{counts().size()};
  for (int i = 0; i < 2; ++i) built.push_back((world.Frames(1), counts().size()));
  EXPECT_THAT(built, ElementsAre(5, 10, 12)) << "a few in a frame";

  world.node.Show(Promo{"", std::nullopt, {{7}, {8}}});
  EXPECT_THAT(counts(), ElementsAre("7", "8"));
}
