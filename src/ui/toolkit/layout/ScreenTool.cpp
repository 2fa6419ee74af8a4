/*
 * Turns pixel measurements into UI units. The ratio is measured once and kept until Recalculate,
 * which drops it before updating the UI root. A forced ratio changes ScreenHeight and what is
 * derived from it, while ScreenType still tells the real shape.
 */
#include "ui/toolkit/layout/ScreenTool.h"

#include <algorithm>
#include <optional>

#include "engine/system/Window.h"
#include "shell/Log.h"
#include "ui/toolkit/layout/ScreenResizer.h"

namespace {

constexpr float kWideRatio = ScreenTool::WideScreenHeight / ScreenTool::ScreenWidth;
constexpr float kLongMaxRatio = ScreenTool::LongScreenHeight / ScreenTool::ScreenWidth;
// Lets 16:9, which is 1.778 against a limit of 1.775, still count as Wide.
constexpr float kTolerance = 0.01f;

std::optional<float> ratio, forcedRatio;

float PixelHeight() { return std::max(1.f, Window::PixelSize().y); }

}  // namespace

float ScreenTool::Ratio() {
  if (!ratio) ratio = PixelHeight() / std::max(1.f, Window::PixelSize().x);
  return *ratio;
}

ScreenTool::ScreenLength ScreenTool::ScreenType() {
  if (Ratio() <= kWideRatio + kTolerance) return ScreenLength::Wide;
  return Ratio() < kLongMaxRatio + kTolerance ? ScreenLength::Long : ScreenLength::UltraLong;
}

float ScreenTool::ScreenHeight() {
  if (forcedRatio) return *forcedRatio * ScreenWidth;
  switch (ScreenType()) {
    case ScreenLength::Long: return Ratio() * ScreenWidth;
    case ScreenLength::UltraLong: return LongScreenHeight;
    default: return WideScreenHeight;
  }
}

float ScreenTool::ScreenSafeAreaTopOffset() {
  // The safe area is measured from below, so the offset is what remains above its top: with 1000
  // by 2000 pixels and a safe top of 1900, 100 / 2000 * 1280 gives 64 units.
  return (PixelHeight() - ScreenResizer::Instance().SafeArea().top) / PixelHeight() * ScreenHeight();
}

float ScreenTool::ScreenSafeAreaBottomOffset() {
  return ScreenResizer::Instance().SafeArea().bottom / PixelHeight() * ScreenHeight();
}

float ScreenTool::ScreenSaveAreaHeight() {
  return ScreenResizer::Instance().SafeArea().Height() / PixelHeight() * ScreenHeight();
}

void ScreenTool::UpdateUiRoot() {
  Ref<UIRoot> root = Root();
  if (!root) return;
  root->designHeight = static_cast<int>(ScreenHeight());
  root->fitHeight = ScreenType() == ScreenLength::Wide;
  root->fitWidth = !root->fitHeight;
  root->Update();
  if (ScreenType() == ScreenLength::UltraLong) Log::WriteToScreen("FixLongScreen");
}

void ScreenTool::Recalculate(bool forceLegacyRatio) {
  forcedRatio = forceLegacyRatio ? std::optional(kWideRatio) : std::nullopt;
  ratio.reset();
  UpdateUiRoot();
}
