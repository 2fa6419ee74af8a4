/*
 * Fits a widget to the safe part of the screen, at the start and again after each resize. The
 * widget and the anchored safe area are handled separately, and either may be absent.
 */
#include "ui/toolkit/layout/FullScreenWidget.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

LAYOUT_COMPONENT(FullScreenWidget)

void FullScreenWidget::OnStart() {
  if (!_widget) _widget = object().widget();
  FitScreen();
  Hear(ScreenResizer::OnScreenResize, [this] { FitScreen(); });
}

void FullScreenWidget::FitScreen() {
  float top = ScreenTool::ScreenSafeAreaTopOffset(), height = ScreenTool::ScreenSaveAreaHeight();
  if (_widget) {
    // The position is the middle of the safe part: a screen top at 600, an offset of 80 and a
    // height of 1100 give 600 - 80 - 550 = -30.
    _widget->object().position = {0, ScreenTool::ScreenTopPosition() - top - height * 0.5f};
    _widget->SetSize(static_cast<int>(ScreenTool::ScreenWidth), static_cast<int>(height));
  }
  if (!SafeArea) return;
  SafeArea->anchors.top.absolute = static_cast<int>(top);
  SafeArea->anchors.bottom.absolute = static_cast<int>(ScreenTool::ScreenSafeAreaBottomOffset());
}
