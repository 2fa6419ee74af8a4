/*
 * Writes small XML layouts into a scratch assets folder, opens them as screens and checks the
 * objects that come out. The layout's name is that of the component class; its elements fill the
 * fields listed in FIELDS by name, and a tap attribute calls a listed method. What went wrong is
 * read from Layout::Mistakes(), and fields without an element from Layout::Unplaced(). The later
 * tests resize the window and check where stretched and stuck widgets go.
 */
#include "engine/layout/Layout.h"

#include <gmock/gmock.h>

#include "World.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// FIELDS lists what a layout may fill or call. "heard" is left out of it, so no layout is expected
// to name it.
struct Shop : Component {
  Ref<Button> buy;
  Ref<Label> title;
  std::vector<Ref<Sprite>> star;
  int rows = 0;
  FIELDS(Shop, buy, title, star, rows, OnBuy, OnTab)

  std::vector<std::string> heard;
  void OnBuy() { heard.push_back("buy"); }
  void OnTab(int tab) { heard.push_back("tab " + std::to_string(tab)); }
};

// Lists its own field alone; those of Shop are still filled when a GemShop is opened.
struct GemShop : Shop {
  Ref<Label> gems;
  FIELDS(GemShop, gems)
};

struct Price : Label {
  bool cheap = true;
};
struct Offer : Component {
  Ref<Price> price;
  FIELDS(Offer, price, OnTake)
  int taken = 0;
  void OnTake() { ++taken; }
};
struct OfferList : Component {
  Ref<Object> holder;
  Ref<Widget> background;
  Ref<Offer> best;
  FIELDS(OfferList, holder, background, best)
};

struct LayoutTest : testing::Test {
  World world;
  std::string folder;

  // The scratch folders are chosen first, because the assets folder is then made below
  // CacheFolder().
  LayoutTest() {
    Files::UseScratchFolders();
    folder = Files::CacheFolder() + "/assets";
    Files::Write(
        folder + "/art/frames/window.svg",
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30"/></svg>)");
    Files::SetAssetsFolder(folder);
  }
  void Write(const std::string& name, const std::string& text) {
    Files::Write(folder + "/layouts/" + name + ".xml", text);
    Resources::Refresh();
  }
};

}  // namespace

TEST_F(LayoutTest, FillsFieldsOfAClassAndOfTheOneAboveIt) {
  Write("styles", R"(<styles><style name="big" font="40" at="0 5"/></styles>)");
  Write("GemShop", R"(
<panel depth="40" rows="3">
  <sprite art="frames/window"/>
  <label name="title" at="0 60" style="big" text="Gems"/>
  <object at="10 0">
    <sprite name="star1"/>
    <sprite name="star2"/>
  </object>
  <button name="buy" size="200 60" at="0 -200" text="Buy" tap="OnBuy"/>
  <sprite name="second" size="100 100" at="0 200" tap="OnTab 2"/>
  <label name="gems" text="12"/>
</panel>)");
  GemShop& shop = world.Open<GemShop>();
  EXPECT_THAT(Layout::Mistakes(), IsEmpty());
  EXPECT_THAT(Layout::Unplaced(), IsEmpty());
  // One root element fills both: depth belongs to the panel, rows to the Shop.
  EXPECT_EQ(shop.object().Get<Panel>()->depth, 40);
  EXPECT_EQ(shop.rows, 3);
  EXPECT_EQ(shop.title->FontSize(), 40);
  // The element's own place wins over the "0 5" of its style, while the font still comes from
  // there.
  EXPECT_EQ(shop.title->object().position, (Vec2{0, 60}));
  // star1 and star2 fill the one field "star", though they lie a level deeper, in an object
  // without a name.
  EXPECT_EQ(shop.star.size(), 2u);
  EXPECT_EQ(shop.gems->Text(), "12");
  // Without a size the sprite takes that of its picture, 40 wide; without a name it is found by
  // its element's.
  EXPECT_EQ(world.Find("GemShop/sprite")->widget()->Width(), 40);
  world.Tap("GemShop/buy").Tap("GemShop/second");
  EXPECT_THAT(shop.heard, ElementsAre("buy", "tab 2"));
}

TEST_F(LayoutTest, NamesFileAndLineOfEachMistakeAndBuildsTheRest) {
  Problems::Expect("Shop.xml");
  Write("Shop", R"(<panel>
  <sprite art="frames/widow"/>
  <button name="buy" size="200"
          tap="OnSell"/>
  <label name="title" size="20 x" colour="red" text="Shop"/>
  <lable/>
</panel>)");
  Shop& shop = world.Open<Shop>();
  EXPECT_EQ(shop.title->Text(), "Shop");
  EXPECT_THAT(
      Layout::Mistakes(),
      testing::UnorderedElementsAre(
          "assets/layouts/Shop.xml:2: art=\"frames/widow\": expected a picture below assets/art, without ending",
          "assets/layouts/Shop.xml:3: size=\"200\": expected two numbers, as \"120 -80\"",
          "assets/layouts/Shop.xml:3: tap: no class here names a method OnSell in its FIELDS",
          "assets/layouts/Shop.xml:5: size=\"20 x\": expected two numbers, as \"120 -80\"",
          "assets/layouts/Shop.xml:5: colour: <label> has no such attribute",
          "assets/layouts/Shop.xml:6: <lable>: no such element",
          "assets/layouts/Shop.xml: nothing is named \"star\", a field of Shop"));
  Write("GemShop", "<panel>\n<label>\n</panel>");
  world.Open<GemShop>();
  EXPECT_THAT(Layout::Mistakes(), Contains(testing::StartsWith("assets/layouts/GemShop.xml:3: ")));
}

TEST_F(LayoutTest, RunsAScreenThatNobodyHasDrawn) {
  Shop& shop = world.Open<Shop>();
  // Without a layout the fields still hold working widgets, but no tap attribute ties the button
  // to OnBuy, so the test does.
  shop.buy->onTap.Add([&] { shop.OnBuy(); });
  world.Tap("Shop/buy");
  EXPECT_THAT(shop.heard, ElementsAre("buy"));
  EXPECT_THAT(Layout::Unplaced(), ElementsAre("Shop/buy", "Shop/title", "Shop/star"));
}

TEST_F(LayoutTest, GrowsFillsAndHidesRows) {
  Write("OfferList", R"(<panel>
  <sprite name="background" size="640 500"/>
  <object name="holder"/>
  <object name="best" at="0 300">
    <label name="price" text="1" size="100 50"/>
  </object>
  <template name="row">
    <widget size="600 80">
      <label name="price" size="100 50"/>
      <button name="take" size="100 60" at="200 0" tap="OnTake"/>
    </widget>
  </template>
</panel>)");
  OfferList& list = world.Open<OfferList>();
  Rows<Offer> rows(list.holder, "OfferList", "row");
  auto fill = [&](Offer& row, int price) {
    row.object().position.y = -100 * static_cast<float>(rows.Count());
    row.price->SetText(std::to_string(price));
  };
  rows.Show(std::vector{5, 6, 7}, fill);
  rows.Show(std::vector{8}, fill);
  EXPECT_THAT(Layout::Mistakes(), IsEmpty());
  EXPECT_EQ(list.best->price->Text(), "1");
  // The layout says just <label>. That this can be read shows that the type of the field decided
  // what was made.
  EXPECT_TRUE(list.best->price->cheap);
  // The second Show needs one row: it refills the first and hides the other two, which stay as
  // children for later use.
  EXPECT_EQ(list.holder->ChildCount(), 3);
  EXPECT_EQ(world.Text("OfferList/row1/price"), "8");
  EXPECT_FALSE(world.IsShown("OfferList/row2"));
  world.Tap("OfferList/row1/take");
  // The tap in the template reaches the Offer of the row it was made for.
  EXPECT_EQ(rows.At(0).taken, 1);
}

TEST_F(LayoutTest, KeepsHeadersAtTheTopOfEveryPhone) {
  Write("Shop", R"(<panel>
  <label name="title" at="0 -50" stick="top" text="Shop"/>
  <sprite name="star" stretch="both" margins="10 100 10 20"/>
  <button name="buy" size="100 50"/>
  <scroll name="list" stretch="height" size="600 100" margins="0 80 0 120"/>
</panel>)");
  Shop& shop = world.Open<Shop>();
  // y counts upwards from the middle of the screen, so the upper edge of 1136 lies at 568 and the
  // title 50 below it.
  EXPECT_EQ(shop.title->object().position.y, 568 - 50);
  Window::Resize(640, 1400);
  world.Frames(1);
  EXPECT_EQ(shop.title->object().position.y, 700 - 50);
  EXPECT_EQ(shop.star[0]->Height(), 1400 - 120);
  // The second margin is the lower one and the fourth the upper: the sprite reaches from -700 +
  // 100 to 700 - 20, and its middle is at 40.
  EXPECT_EQ(shop.star[0]->object().position.y, 40);
  Ref<Panel> list = world.Find("Shop/list")->Get<Panel>();
  EXPECT_EQ(list->clipSize, (Vec2{600, 1200}));
  // The list reaches from -700 + 80 to 700 - 120, with its middle at -20. The sum is compared
  // because position and clipOffset together give the middle of the visible part.
  EXPECT_EQ(list->object().position.y + list->clipOffset.y, -20);
}

TEST_F(LayoutTest, AStretchedListKeepsItsBeginningAtItsEdge) {
  Write("Shop", R"(<panel>
  <label name="title"/><button name="buy"/><sprite name="star"/>
  <widget size="600 800" stretch="height" margins="0 100 0 100">
    <scroll name="list" size="600 700" stretch="height" margins="0 50 0 50">
      <widget name="rows" pivot="top" at="0 350" size="600 3000"/>
    </scroll>
    <scroll name="chat" size="600 700" stretch="height" margins="0 50 0 50" content="bottom">
      <widget name="rows" pivot="bottom" at="0 -350" size="600 3000"/>
    </scroll>
  </widget>
</panel>)");
  Object& shop = world.Open<Shop>().object();
  auto placeOf = [&](const char* path) { return shop.ToLocal(world.Find(path)->WorldPosition()).y; };
  // Goes up and then down again, so that a shift left over from the taller screen would show.
  for (int height : {1136, 1400, 1200}) {
    Window::Resize(640, height);
    world.Frames(2);
    // The margins of both levels add up, 100 + 50. At a height of 1136 the rows begin at 568 - 150
    // = 418, and those of the chat at -418.
    EXPECT_NEAR(placeOf("list/rows"), height / 2 - 150, 0.1);
    EXPECT_NEAR(placeOf("chat/rows"), 150 - height / 2, 0.1);
  }
}
