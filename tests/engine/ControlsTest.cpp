/*
 * Drives buttons, toggles, text inputs and sliders as a finger and keyboard would. World builds a
 * scene, finds widgets by name and passes time; key events reported through Touch take effect when
 * frames run. Where a Subscription is returned, the tests hold it in a variable while they count
 * changes.
 */
#include "engine/widgets/Controls.h"

#include <gmock/gmock.h>

#include <cmath>

#include "World.h"
#include "engine/system/Window.h"
#include "engine/widgets/Touch.h"

using testing::ElementsAre;

namespace {

// A fixed size of 200 by 60 lets the tests work out where a touch lands.
template <class T>
T& Make(World& world, const char* name) {
  T& made = world.root.AddChild(name).Add<T>();
  made.SetSize(200, 60);
  return made;
}

}  // namespace

TEST(Button, PressesInAndSpringsBack) {
  World world;
  Button& button = Make<Button>(world, "go");
  button.object().scale = {2, 2};
  int taps = 0;
  button.onTap.Add([&] { ++taps; });
  world.Press("go").Run(0.2);
  // The press shrinks the button relative to its own scale: 2 * 0.93 = 1.86. After release it must
  // return to exactly 2, or repeated taps would let it drift.
  EXPECT_NEAR(button.object().scale.x, 1.86, 0.03);
  world.Release().Run(0.5);
  EXPECT_EQ(button.object().scale.x, 2);
  EXPECT_EQ(taps, 1);
  button.SetUsable(false);
  world.Tap("go");
  EXPECT_EQ(taps, 1);
}

TEST(Toggle, SaysItsFirstValueAndEachChange) {
  World world;
  Toggle& toggle = Make<Toggle>(world, "sound");
  std::vector<bool> values;
  Subscription kept = toggle.onChange.Subscribe([&](bool value) { values.push_back(value); });
  // The first value is reported even though it is false; the repeat is not. The tap reports true,
  // and the second argument below sets the value silently.
  toggle.SetValue(false);
  toggle.SetValue(false);
  world.Tap("sound");
  toggle.SetValue(false, false);
  EXPECT_THAT(values, ElementsAre(false, true));
}

TEST(TextInput, CountsCharactersAndNotBytes) {
  World world;
  TextInput& input = Make<TextInput>(world, "name");
  input.limit = 5;
  int changes = 0;
  Subscription kept = input.onChange.Subscribe([&] { ++changes; });
  // Six letters take twelve bytes in UTF-8, and the limit of 5 cuts after the fifth letter.
  world.Type("name", "Привет");
  EXPECT_EQ(input.Text(), "Приве");
  Touch::ReportText("х");  // full
  // The caret moves before the last letter, so backspace removes the one to its left and the new
  // letter goes in there.
  Touch::ReportKey("left");
  Touch::ReportKey("backspace");
  Touch::ReportText("ю");
  world.Frames(1);
  EXPECT_EQ(input.Text(),
            "Прию"
            "е");
  // Typing, backspace and the inserted letter count; the refused letter and the caret move do not.
  EXPECT_EQ(changes, 3);
  input.SetText("Ещё длиннее");
  EXPECT_EQ(input.Text(), "Ещё д");
  Touch::ReportKey("enter");
  world.Frames(1);
  EXPECT_FALSE(input.IsSelected());
}

TEST(TextInput, AProposalIsTypedOverUnlessTheFingerComesTwice) {
  World world;
  TextInput& input = Make<TextInput>(world, "name");
  input.Propose("Hero 141");
  // The first typing replaces the whole proposal, the second adds to what is there.
  world.Type("name", "Mara").Type("name", "!");
  EXPECT_EQ(input.Text(), "Mara!");
  Touch::ReportKey("all");
  Touch::ReportKey("backspace");
  world.Frames(1);
  EXPECT_EQ(input.Text(), "");
  input.Propose("Hero 141");
  // The tap comes first and typing touches the field again, so the proposal is kept and 2 is added
  // at its end.
  world.Tap("name").Type("name", "2");
  EXPECT_EQ(input.Text(), "Hero 1412");
}

TEST(TextInput, ShowsColourCodesAsTheyWereTyped) {
  World world;
  TextInput& input = Make<TextInput>(world, "name");
  input.SetText("[FF0000]a");
  // PlainText leaves out colour codes that a label understands, so seeing them here shows that the
  // input passes them as ordinary letters.
  EXPECT_EQ(input.label().PlainText(), "[FF0000]a");
}

TEST(Slider, FollowsTheFingerBetweenItsEnds) {
  World world;
  Slider& slider = Make<Slider>(world, "volume");
  std::vector<float> values;
  Subscription kept = slider.onChange.Subscribe([&](float value) { values.push_back(value); });
  // The slider is 200 wide, so 50 to the right of its middle is (100 + 50) / 200 = 0.75.
  world.Drag("volume", {50, 0});
  EXPECT_NEAR(slider.Value(), 0.75, 0.01);
  world.Drag("volume", {500, 0});
  EXPECT_EQ(slider.Value(), 1);
  auto at = [&](float x) { return Window::SceneToPixel(slider.object().ToWorld({x, 0})); };
  for (float end : {1.f, -1.f}) {
    // The press lands 10 units outside the slider's edge, on the part of the handle that sticks
    // out when the value is at that end.
    world.PressAt(at(110 * end)).MoveTo(at(50 * end), 0.1).Release();
    EXPECT_NEAR(slider.Value(), 0.5f + 0.25f * end, 0.01) << "taken by the outer half of its handle";
    // Drags the handle to the opposite end, where the next round takes hold of it.
    world.Drag("volume", {-500 * end, 0});
  }
  // A value that is no number becomes 0, and the listener is not told, so its last value is still
  // the 1 from the drag.
  slider.SetValue(std::nanf(""));
  EXPECT_EQ(slider.Value(), 0);
  EXPECT_EQ(values.back(), 1);
}
