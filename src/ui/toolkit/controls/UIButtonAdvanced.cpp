/*
 * Sorts touches into taps and swipes. A release far enough from the press stores a swipe; a tap
 * clears it again, and otherwise the next frame runs the action of its direction. The inner
 * button's component passes presses on to the area, but lets its own tap only clear the swipe.
 */
#include "ui/toolkit/controls/UIButtonAdvanced.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/Layout.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Touch.h"

LAYOUT_COMPONENT(VandrelButton)
LAYOUT_COMPONENT(UIButtonAdvanced)
LAYOUT_COMPONENT(UIButtonAdvanced_AllowToSwipe)

void UIButtonAdvanced::OnCreated() { object().GetOrAdd<Collider>(); }

// In a window 568 pixels high the factor is 2, so a move of 10 pixels counts as 20 units. The
// lower bound of 1 prevents a division by zero.
Vec2 UIButtonAdvanced::Finger() { return Touch::PlaceInPixels() * (1136 / std::max(1.0f, Window::PixelSize().y)); }

void UIButtonAdvanced::OnPress(bool pressed) {
  if (pressed) {
    pressStartPoint = Finger();
    return;
  }
  Vec2 way = Finger() - pressStartPoint;
  if (std::hypot(way.x, way.y) >= minSwipeDistance) swipe = way;
}

void UIButtonAdvanced::OnTap() {
  ForgetSwipe();
  onClick.Run();
}

void UIButtonAdvanced::OnFrame() {
  if (swipe) OnSwipe(*std::exchange(swipe, std::nullopt));
}

void UIButtonAdvanced::OnSwipe(Vec2 way) {
  float across = std::abs(way.x), along = std::abs(way.y);
  // A way of exactly equal parts runs neither this line nor the next.
  if (across > along) (way.x < 0 ? onSwipeLeft : onSwipeRight).Run();
  if (across < along) (way.y < 0 ? onSwipeDown : onSwipeUp).Run();
}

void UIButtonAdvanced_AllowToSwipe::OnStart() {
  if (!buttonAdvanced && object().Parent()) buttonAdvanced = object().Parent()->GetAbove<UIButtonAdvanced>();
}

void UIButtonAdvanced_AllowToSwipe::OnPress(bool pressed) {
  if (buttonAdvanced) buttonAdvanced->OnPress(pressed);
}

void UIButtonAdvanced_AllowToSwipe::OnTap() {
  if (buttonAdvanced) buttonAdvanced->ForgetSwipe();
}
