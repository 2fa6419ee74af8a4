/*
 * Scales the target by the distance between exactly two fingers, relative to where they started.
 * The first frame with two only records that distance and stops dragging; fewer than two end the
 * gesture.
 */
#include "ui/toolkit/controls/ZoomScript.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Touch.h"

LAYOUT_COMPONENT(ZoomScript)

void ZoomScript::LetDrag(bool drags) {
  if (Ref<ScrollView> view = Zoomed().GetAbove<ScrollView>()) view->SetEnabled(drags);
}

void ZoomScript::EndGesture() {
  if (startDistance > 0) LetDrag(true);
  startDistance = 0;
}

void ZoomScript::OnFrame() {
  std::vector<Vec2> fingers = Touch::PlacesInPixels();
  if (fingers.size() < 2) EndGesture();
  if (fingers.size() == 2) Zoom(fingers[0], fingers[1]);
}

void ZoomScript::Zoom(Vec2 touch1, Vec2 touch2) {
  Vec2 way = touch2 - touch1;
  float distance = std::hypot(way.x, way.y);
  if (startDistance == 0) {
    LetDrag(false);
    startDistance = std::max(1.0f, distance);
    return;
  }
  if (std::abs(distance - startDistance) <= inaccuracy) return;
  // From 100 to 150 pixels at sensitivity 0.1 gives 1.05. It multiplies the current scale, so
  // fingers held apart keep enlarging it each frame.
  float growth = 1 + (distance / startDistance - 1) * sensitivity;
  float scale = std::clamp(Zoomed().scale.x * growth, minScale, maxScale);
  Zoomed().scale = {scale, scale};
}
