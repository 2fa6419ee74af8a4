/*
 * Checks how window size, safe area and keyboard height in pixels become positions in design
 * units. Window, Device and ScreenTool hold global state, so each test sets the sizes it depends
 * on and then recalculates or runs frames before reading a result.
 */
#include <gtest/gtest.h>

#include "World.h"
#include "engine/system/Window.h"
#include "engine/widgets/Dock.h"
#include "platform/Device.h"
#include "ui/toolkit/layout/AdjustWidgetToKeyboard.h"
#include "ui/toolkit/layout/FullScreenWidget.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

using Length = ScreenTool::ScreenLength;

TEST(ScreenTool, ADesignIsAsHighAsThePhoneIsLong) {
  World world;
  struct Case {
    int width, height;
    Length length;
    float design;
  };
  // A long phone gets 640 * height / width: 640 * 2340 / 1080 is 1386.67. The last case would give
  // 1504 but is capped at 1493.
  for (const Case& c : {Case{1080, 1920, Length::Wide, 1136}, Case{1080, 2340, Length::Long, 1386.67f},
                        Case{1080, 2520, Length::Long, 1493.33f}, Case{1000, 2350, Length::UltraLong, 1493}}) {
    SCOPED_TRACE(c.height);
    Window::SetPixelSize(c.width, c.height);
    ScreenTool::Recalculate(false);
    EXPECT_EQ(ScreenTool::ScreenType(), c.length);
    EXPECT_NEAR(ScreenTool::ScreenHeight(), c.design, 0.01f);
    EXPECT_EQ(ScreenTool::Root()->designHeight, static_cast<int>(c.design));
    // Passing true forces the default height of 1136 on each of these phones.
    ScreenTool::Recalculate(true);
    EXPECT_EQ(ScreenTool::ScreenHeight(), 1136);
  }
}

TEST(ScreenResizer, KeepsScreensOffTheNotchInTheLongFormatAlone) {
  World world;
  Window::SetPixelSize(1080, 2340);
  // Leaves 102 pixels free at both ends; at 640 / 1080 units per pixel that is 60.44. The long
  // format therefore keeps 1265 whole units, still centred.
  Window::SetSafeArea({0, 102, 1080, 2238});
  Widget& whole = world.root.AddChild("whole").Add<Widget>();
  whole.object().Add<FullScreenWidget>();
  int resizes = 0;
  Subscription kept = ScreenResizer::OnScreenResize.Subscribe([&] { ++resizes; });

  ScreenResizer::UseDefaultScreenFormat();
  world.Frames(2);
  EXPECT_EQ(ScreenTool::ScreenSafeAreaTopOffset(), 0);
  EXPECT_EQ(whole.Height(), 1136);

  ScreenResizer::UseLongScreenFormat();
  EXPECT_NEAR(ScreenTool::ScreenSafeAreaTopOffset(), 60.44f, 0.01f);
  EXPECT_NEAR(ScreenTool::ScreenSafeAreaBottomPosition(), -632.89f, 0.01f);
  EXPECT_EQ(whole.Height(), 1265);
  EXPECT_NEAR(whole.object().position.y, 0, 0.01f);

  whole.object().Destroy();  // hears of no resize any more
  // Read after the widget is destroyed, so just the one coming resize is counted.
  int before = resizes;
  Window::SetPixelSize(1080, 1920);
  world.Frames(2);
  EXPECT_EQ(resizes, before + 1);
}

TEST(ScreenResizer, WhatSticksToAnEdgeStandsBetweenTheBlackBars) {
  World world;
  Dock& dock = world.root.AddChild("close").Add<Dock>();
  dock.edge = {0, 1};
  struct Case {
    int height, notch;
    float top;
  };
  // At 1640 the design is capped at 1493, so the edge lies at 746.5. The notch shrinks by the same
  // ratio: 82 * 1493 / 1640 is 74.65, which leaves 671.85.
  for (const Case& c : {Case{1386, 0, 693}, Case{1386, 60, 633}, Case{1640, 0, 746.5f}, Case{1640, 82, 671.85f}}) {
    SCOPED_TRACE(c.height + c.notch);
    Window::SetPixelSize(640, c.height);
    Window::SetSafeArea({0, 0, 640, static_cast<float>(c.height - c.notch)});
    ScreenResizer::UseLongScreenFormat();
    world.Frames(2);
    EXPECT_NEAR(dock.object().position.y, c.top, 0.01f);
    EXPECT_NEAR(dock.object().position.y, ScreenTool::ScreenSafeAreaTopPosition(), 0.01f) << "as the header does";
  }
}

TEST(AdjustWidgetToKeyboard, LiftsTheLineOntoTheKeyboardAndPutsItBack) {
  World world;
  Window::SetPixelSize(960, 1920);
  UIRoot& root = *world.root.Get<UIRoot>();
  root.designHeight = 1280;
  root.fitHeight = true;
  root.fitWidth = false;
  Object& holder = world.root.AddChild("holder");
  holder.position = {0, -30};
  Widget& line = holder.AddChild("line").Add<Widget>();
  line.object().position = {5, -500};
  line.object().Add<AdjustWidgetToKeyboard>();
  Device::SetKeyboardHeight(600);
  world.Frames(1);
  // 600 pixels are 400 units at 1280 / 1920, so the keyboard's top is at -240. The line stands at
  // -190 on the screen, which is -160 inside a holder shifted by -30.
  EXPECT_EQ(line.object().position, (Vec2{5, -160}));
  Device::SetKeyboardHeight(0);
  world.Frames(1);
  EXPECT_EQ(line.object().position, (Vec2{5, -500}));
}
