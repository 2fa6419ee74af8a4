/*
 * Checks that components named in a layout's "add" attribute get their targets and values from the
 * other attributes of the same element. The test writes a layout file, opens it as a component,
 * steps some frames, and looks up the named objects to see what was done to them. A few components
 * are then driven by hand to show that their lists were read in order.
 */
#include <gtest/gtest.h>

#include "World.h"
#include "engine/layout/Layout.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/toolkit/layout/Placing.h"

namespace {

// Needs no fields: its name matches the Workbench.xml written below, and opening it builds that
// layout.
struct Workbench : Component {
  FIELDS(Workbench)
};

}  // namespace

TEST(LayoutComponents, TakeWhatTheyWorkOnFromTheLayout) {
  World world;
  Files::Write(Files::CacheFolder() + "/assets/layouts/Workbench.xml", R"(
<panel>
  <label  name="title" text="Gate" face="regular" color="#ff8000"/>
  <label  name="copy" add="VandrelTextClonner" follows="title"/>
  <sprite name="tinted" color="#80ffff" add="VandrelColorMixer" follows="title"/>
  <object name="hider" add="ActivateObjects" objects="hidden" deactivate="true"/>
  <widget name="hidden"/>
  <object name="far" at="0 560" add="MaskObject" objects="masked"><widget name="masked"/></object>
  <object name="mover" add="PositionToggle ChangeScale" places="0 40 10 -40" objects="title copy"/>
  <sprite name="portal" add="PortalAnimation" frames="icons/gold icons/silver"><sprite name="uiSprSecond"/></sprite>
  <object name="brief" add="DestroyObject" time="0.5"/>
  <object name="marker" add="DistortionControl BubblePhrases"/>
</panel>)");
  // The file must be written, the assets folder pointed at it and the resources refreshed before
  // Workbench is opened, or the layout wouldn't be found.
  Files::SetAssetsFolder(Files::CacheFolder() + "/assets");
  Resources::Refresh();
  Object& bench = world.Open<Workbench>().object();
  world.Frames(2);
  EXPECT_EQ(world.Text("copy"), "Gate");
  EXPECT_EQ(world.Find("copy")->Get<Label>()->Font(), "regular");
  // The title's ff8000 times the sprite's own 80ffff, channel by channel, gives 808000.
  EXPECT_EQ(world.Find("tinted")->widget()->color, Color::Hex(0x808000));
  EXPECT_FALSE(world.IsShown("hidden"));
  EXPECT_FALSE(world.IsShown("masked"));
  EXPECT_EQ(world.Find("uiSprSecond")->Get<Sprite>()->Art(), "icons/silver");

  Object& mover = *world.Find("mover");
  mover.Get<PositionToggle>()->SetOptionBetweenTwo(true);
  mover.Get<ChangeScale>()->SetScale({2, 2});
  // The four numbers in "places" make two points, (0, 40) and (10, -40), and true chooses the
  // second.
  EXPECT_EQ(mover.position, (Vec2{10, -40}));
  // The scale goes to the objects listed on the mover's element, and "copy" is the second of them.
  EXPECT_EQ(world.Find("copy")->scale.x, 2);

  // Hidden after only two frames, before its 0.5 s are over, so the time has to run on for an
  // inactive object.
  world.Find("brief")->SetActive(false);
  world.Run(1);
  EXPECT_FALSE(bench.Find("brief")) << "hiding doesn't save it";
}
