/*
 * Builds one screen from a layout with planted faults beside harmless look-alikes and compares all
 * that InspectScreen reports. The matcher takes the list as a whole, so a needless report fails
 * the test just as a missed one does.
 */
#include "harness/Inspection.h"

#include <gmock/gmock.h>

#include "World.h"
#include "engine/layout/Layout.h"
#include "engine/system/Files.h"

TEST(Inspection, FindsWhatAPlayerCouldNotReadOrTapAndNothingElse) {
  World world;
  std::string assets = Files::CacheFolder() + "/assets";
  Files::Write(assets + "/art/grey.svg",
               R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><rect width="8" height="8"/></svg>)");
  // Font 9 would be too small, but the solid sprite covers "behind", so it goes unreported.
  // "scaled" shows its text at half size, 12. "low" reaches from -592 to -528, past the lower edge
  // at -568. "over" begins at -20 and so hides the middle of "under", at 0. "row2" is out of sight
  // but can be scrolled to, which is no fault.
  Files::Write(assets + "/layouts/Faulty.xml", R"(<panel><template name="page"><panel>
    <label  name="behind" text="Behind the shade" font="9"/>
    <sprite art="grey" size="2000 2000" solid="true"/>
    <label  name="fine" at="0 500" size="300 40" text="All is well"/>
    <label  name="shrunk" at="0 450" size="100 14" text="Far too many words for it"/>
    <label  name="scaled" at="0 400" scale="0.5 0.5" text="Half"/>
    <label  name="clamped" at="0 350" size="100 30" fit="clamp" text="Far too many words for it"/>
    <label  name="outside" at="310 300" text="Over the edge"/>
    <label  name="russian" at="0 250" text="Да"/>
    <button name="low" at="0 -560" size="100 64"/>
    <button name="under" size="100 64"/>
    <button name="over" at="30 0" size="100 64"/>
    <scroll at="0 -400" size="300 100">
      <button name="row1" size="300 100" text="In sight"/>
      <button name="row2" at="0 -400" size="300 100" text="Further down"/>
    </scroll>
  </panel></template></panel>)");
  Files::SetAssetsFolder(assets);
  Layout::Make(world.root, "Faulty", "page");
  world.Frames(2);

  using testing::HasSubstr;
  EXPECT_THAT(InspectScreen(true), testing::UnorderedElementsAre(
                                       HasSubstr(": page/shrunk"), HasSubstr("text of size 12: page/scaled"),
                                       HasSubstr("text cut off: page/clamped"), HasSubstr("text cut off: page/outside"),
                                       HasSubstr("Russian: page/russian"), "control off the screen: page/low",
                                       "control covered: page/under by page/over"));
}
