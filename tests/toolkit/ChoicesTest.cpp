/*
 * Exercises the controls that let a player choose: two kinds of tabs, a combo box and a form of
 * input fields. Each test builds its control in a World, acts by taps or direct calls, and records
 * what the listeners are told, so that both the visible state and the number of notifications are
 * checked. The tab controls are assembled under an inactive object, because they start working
 * with their buttons and pages when it is activated.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "ui/toolkit/controls/TabMenuCommon.h"
#include "ui/toolkit/controls/TabsController.h"
#include "ui/toolkit/controls/UIComboBox.h"
#include "ui/toolkit/dialogs/CustomForm.h"

using testing::ElementsAre;

TEST(TabMenu, AVetoedChangeLeavesEverythingAsItWas) {
  World world;
  Object& bar = world.root.AddInactiveChild("bar");
  TabMenuCommon& tabs = bar.Add<TabMenuCommon>();
  // Emptied first so that the index of a button is also its id.
  tabs.buttons.clear();
  tabs.topIcons.clear();
  for (int i = 0; i < 3; ++i) {
    Object& tab = bar.AddChild("tab" + std::to_string(i));
    tab.position = {static_cast<float>(i * 120 - 120), 0};
    tabs.buttons.push_back(tab.Add<Button>());
    tabs.topIcons.push_back(tab.AddChild("icon").Add<Sprite>());
  }
  bar.SetActive(true);
  tabs.highlight->position = {-120, 0};
  std::vector<int> chosen;
  Subscription kept = tabs.SelectEvent.Subscribe([&](int id) { chosen.push_back(id); });
  // Refuses only the third tab; the tap on it below must raise no event and leave tab 1 selected.
  tabs.SelectCondition = [](int id) { return id != 2; };

  world.Tap("tab1").Tap("tab2");
  EXPECT_THAT(chosen, ElementsAre(1));
  EXPECT_EQ(tabs.Selected(), 1);
  // The highlight slides from -120 to 0, so right after the taps it is still left of its goal, and
  // 0.3 seconds are enough to arrive.
  EXPECT_LT(tabs.highlight->position.x, 0);  // on its way
  world.Run(0.3);
  EXPECT_EQ(tabs.highlight->position.x, 0);
  EXPECT_EQ(tabs.topIcons[1]->color, tabs.colorHighlighted);
  EXPECT_EQ(tabs.topIcons[2]->color, tabs.colorNormal);
  // Moves the highlight at once and raises no event, which is why the list of choices stays the
  // same.
  tabs.SelectVisual(0);
  EXPECT_EQ(tabs.highlight->position.x, -120);
  EXPECT_THAT(chosen, ElementsAre(1));
}

TEST(Tabs, TheStartingTabOpensItsPage) {
  World world;
  Object& group = world.root.AddInactiveChild("group");
  TabsController& tabs = group.Add<TabsController>();
  tabs.Tabs.clear();
  std::vector<std::string> told;
  for (int i = 0; i < 3; ++i) {
    TabButton& tab = group.AddChild("tab" + std::to_string(i)).Add<TabButton>();
    tab.EnableOnTabSelect.push_back(group.AddChild("page" + std::to_string(i)));
    tab.OnTabSelect.push_back([&](int number) { told.push_back("open " + std::to_string(number)); });
    // The index is captured by value because a deselect handler is given no number and the loop
    // variable is gone by the time it runs.
    tab.OnTabDeselect.push_back([&, i] { told.push_back("close " + std::to_string(i)); });
    tabs.Tabs.push_back(tab);
  }
  // Has to be set before the activation, which opens this tab.
  tabs.StartingTab = 2;
  group.SetActive(true);
  world.Frames(1);
  // The other tabs are closed first, in order, and the starting one is opened last, so only its
  // page remains.
  EXPECT_THAT(told, ElementsAre("close 0", "close 1", "open 2"));
  EXPECT_TRUE(world.IsShown("page2"));
  tabs.SelectTab(0);
  EXPECT_FALSE(world.IsShown("page2"));
}

namespace {

// An entry whose name and id serve both for sorting and for finding it again.
struct Fruit : ComboBoxDataBase {
  std::string name;
  int id;
  Fruit(std::string name, int id) : name(std::move(name)), id(id) {}
  std::string SortName() const override { return name; }
  int SortId() const override { return id; }
};

// Builds one row for an entry. Its width of 180 is what widens the box, made 100 wide, to 188.
struct FruitView : IComboBoxView {
  ComboBoxElementBase& GetView(const ComboBoxItem& data, Object& parent) override {
    Object& row = parent.AddChild(data->SortName());
    Label& label = row.Add<Label>();
    label.SetSize(180, 40);
    label.SetText(data->SortName());
    return row.Add<ComboBoxElementBase>();
  }
};

}  // namespace

TEST(ComboBox, OpensItsListAndTakesWhatIsPressed) {
  World world;
  Object& object = world.root.AddChild("box");
  object.Add<Sprite>().SetSize(100, 40);
  UIComboBox& box = object.Add<UIComboBox>();
  FruitView view;
  // Sorted by name the list is apple, fig, pear, whatever the order given here, so row 1 is fig.
  UIComboBoxExtensions::SetDataByView(
      box, {std::make_shared<Fruit>("pear", 3), std::make_shared<Fruit>("apple", 7), std::make_shared<Fruit>("fig", 6)},
      view, SortBy::Name);
  EXPECT_EQ(object.widget()->Width(), 188);
  std::vector<std::string> chosen;
  Subscription kept =
      box.OnChange.Subscribe([&](UIComboBox&, const ComboBoxItem& item) { chosen.push_back(item->SortName()); });

  // The choice is made by the press itself, while the list is still open under the finger.
  world.Tap("box").Press("DropList/1");
  EXPECT_THAT(chosen, ElementsAre("fig"));
  EXPECT_TRUE(box.IsOpen());
  world.Release().Tap("box");
  EXPECT_FALSE(box.IsOpen());
  // No entry has id 8; the pick falls on apple, whose 7 is the closest of 3, 6 and 7. The lookup
  // of 99 below finds nothing and clears the selection.
  UIComboBoxExtensions::UpdateCBBySaleId(box, 8, true);
  EXPECT_EQ(box.SelectedItem()->SortName(), "apple");
  UIComboBoxExtensions::UpdateCBByTypeId(box, 99);
  EXPECT_EQ(box.SelectedItem(), nullptr);
}

TEST(Form, HandsOverItsValuesOnceAllAreRight) {
  World world;
  auto stars = std::make_shared<IntegerInputFieldData>("stars");
  stars->MinValue = 0;
  stars->MaxValue = 2000;
  auto way = std::make_shared<TwoOptionsInputFieldData>("way", "Give", "Take");
  way->DefaultValue = SelectedOption::SecondOption;
  // Outside the allowed range of 0 to 2000, so a -1 later proves that the handler has not run.
  int got = -1;
  SelectedOption option = SelectedOption::FirstOption;
  CustomForm::Show("Stars", {stars, way}, [&](const CustomForm::Values& values) {
    got = values.at("stars").GetValue<int>();
    option = values.at("way").GetValue<SelectedOption>();
    // A value must be read as the type its field produces; another type throws instead of
    // converting.
    EXPECT_ANY_THROW(values.at("way").GetValue<int>());
  });
  world.Run(0.3);
  CustomForm& form = CustomForm::Instance();
  // Above the maximum, so applying neither calls the handler nor closes the form. The button then
  // brings the number down to 2000, which is accepted.
  world.Find("CustomForm/Input")->Get<TextInput>()->SetText("2500");
  form.OnApply();
  EXPECT_EQ(got, -1);
  EXPECT_TRUE(form.RootObject->IsActive());
  world.Tap("CustomForm/dec3");
  EXPECT_EQ(world.Text("CustomForm/Input"), "2000");
  form.OnApply();
  EXPECT_EQ(got, 2000);
  EXPECT_EQ(option, SelectedOption::SecondOption);
  EXPECT_FALSE(form.RootObject->IsActive());
}
