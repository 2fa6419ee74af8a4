/*
 * Finds the free part of the screen in pixels and passes changes on. A change of window size,
 * simulated device or format first recalculates the safe area; then ResizeScreen has ScreenTool
 * measure anew, writes the bars into the UI root and raises OnScreenResize. The order matters,
 * because the bars are computed from both results and listeners read them.
 */
#include "ui/toolkit/layout/ScreenResizer.h"

#include <algorithm>
#include <cmath>

#include "engine/system/Window.h"
#include "platform/Device.h"
#include "ui/toolkit/layout/ScreenTool.h"

namespace {

constexpr int kFirstSdkWithSafeArea = 28;

/// What is free, as parts of the screen.
struct Shape {
  Area portrait, landscape;
};

constexpr Area FromSize(float x, float y, float width, float height) { return {x, y, x + width, y + height}; }

// In the order of SimDevice, whose value is the index. The first entry only fills the place of
// None, which returns before the lookup.
constexpr Shape kSimulated[] = {
    {FromSize(0, 0, 1, 1), FromSize(0, 0, 1, 1)},
    {FromSize(0, 0.04187192f, 1, 0.9039409f), FromSize(0.054187194f, 0.056f, 0.89162564f, 0.944f)},
    {FromSize(0, 0.03794643f, 1, 0.9129464f), FromSize(0.04910714f, 0.050724637f, 0.90178573f, 0.9492754f)},
    {FromSize(0, 0, 1, 0.94222975f), FromSize(0, 0, 0.94222975f, 1)},
    {FromSize(0, 0, 1, 0.94222975f), FromSize(0.05777027f, 0, 0.94222975f, 1)},
};

}  // namespace

const Area& ScreenResizer::SafeArea() {
  if (!_isInit) RecalculateSafeArea();
  _isInit = true;
  return _lastSafeArea;
}

void ScreenResizer::RecalculateSafeArea() {
  Vec2 screen = Window::PixelSize();
  _lastSafeArea = {0, 0, screen.x, screen.y};
  // The wide format takes the whole screen as free, so both safe area offsets become 0.
  if (_useWideRatio) return;
  _lastSafeArea = Window::SafeArea();
  if (Sim == SimDevice::None) return;
  const Shape& shape = kSimulated[static_cast<int>(Sim)];
  const Area& part = screen.x < screen.y ? shape.portrait : shape.landscape;
  _lastSafeArea = {part.left * screen.x, part.bottom * screen.y, part.right * screen.x, part.top * screen.y};
}

void ScreenResizer::ResizeScreen() {
  ScreenTool::Recalculate(_useWideRatio);
  if (Ref<UIRoot> root = ScreenTool::Root()) {
    bool isTooLong = !_useWideRatio && ScreenTool::ScreenType() == ScreenTool::ScreenLength::UltraLong;
    // Height past the longest layout is split between both ends: 1593 active units against 1493
    // leave 50 above and 50 below.
    float beyond = isTooLong ? (root->ActiveHeight() - ScreenTool::ScreenHeight()) / 2 : 0;
    root->barAbove = beyond + ScreenTool::ScreenSafeAreaTopOffset();
    root->barBelow = beyond + ScreenTool::ScreenSafeAreaBottomOffset();
  }
  OnScreenResize.Raise();
}

void ScreenResizer::UseFormat(bool wide) {
  _useWideRatio = wide;
  // OnFrame compares only size and device and would not notice a new format, so the work is done
  // here.
  RecalculateSafeArea();
  ResizeScreen();
}

void ScreenResizer::UseLongScreenFormat() { Instance().UseFormat(_devOverrideRatio || IsUnsupportedAPI()); }
void ScreenResizer::UseDefaultScreenFormat() { Instance().UseFormat(true); }

bool ScreenResizer::IsUnsupportedAPI() {
  auto build = Device::Build();
  return build && build->sdk < kFirstSdkWithSafeArea;
}

bool ScreenResizer::RectEquals(const Area& a, const Area& b) {
  // The tolerance is relative to the larger value, so 0 matches only 0.
  auto near = [](float x, float y) { return std::abs(x - y) <= 1e-6f * std::max(std::abs(x), std::abs(y)); };
  return near(a.left, b.left) && near(a.bottom, b.bottom) && near(a.Width(), b.Width()) && near(a.Height(), b.Height());
}

void ScreenResizer::OnFrame() {
  Vec2 screen = Window::PixelSize();
  if (screen == lastScreen && Sim == _lastSimDevice) return;
  RecalculateSafeArea();
  ResizeScreen();
  lastScreen = screen;
  _lastSimDevice = Sim;
}
