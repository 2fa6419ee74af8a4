/*
 * Small components for zooming, centring, scaling effects and docking a menu. ZoomScript and
 * CollHeaderScrollFix look each frame and keep a little state to tell when a gesture or a docking
 * begins and ends. The other two work from what they gathered earlier, the child widgets or the
 * effects' first places.
 */
#include "ui/toolkit/lists/SmallLayouts.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/Layout.h"
#include "engine/Scroll.h"
#include "engine/Touch.h"

LAYOUT_COMPONENT(ZoomScript)
LAYOUT_COMPONENT(AlignInnerWidgets)
LAYOUT_COMPONENT(ParticleSystemScale)

void ZoomScript::LetDrag(bool drags) {
  if (Ref<ScrollView> view = Zoomed().GetAbove<ScrollView>()) view->SetEnabled(drags);
}

void ZoomScript::EndGesture() {
  // Only a gesture that has begun switched dragging off, so only then is it switched on again;
  // this runs on every frame with fewer than two fingers.
  if (startDistance > 0) LetDrag(true);
  startDistance = 0;
}

void ZoomScript::OnFrame() {
  std::vector<Vec2> fingers = Touch::PlacesInPixels();
  if (fingers.size() < 2) EndGesture();
  if (fingers.size() != 2) return;
  Vec2 way = fingers[1] - fingers[0];
  float distance = std::hypot(way.x, way.y);
  if (startDistance == 0) {
    LetDrag(false);
    // At least 1, because 0 means that no gesture is under way, and the distance is divided by
    // this below.
    startDistance = std::max(1.0f, distance);
    return;
  }
  if (std::abs(distance - startDistance) <= inaccuracy) return;
  // Going from 100 to 150 pixels at a sensitivity of 0.1 gives 1.05, multiplied onto the current
  // scale on each frame beyond the dead zone.
  float growth = 1 + (distance / startDistance - 1) * sensitivity;
  float scale = std::clamp(Zoomed().scale.x * growth, minScale, maxScale);
  Zoomed().scale = {scale, scale};
}

void AlignInnerWidgets::OnEnabled() {
  if (SetOnEnable) Set();
}

void AlignInnerWidgets::Set() {
  if (widgets.empty())
    for (const auto& child : object().RawChildren())
      if (child->IsActive() && child->widget()) widgets.push_back(child->widget());
  float left = std::numeric_limits<float>::max(), right = std::numeric_limits<float>::lowest();
  for (const Ref<Widget>& widget : widgets) {
    if (!widget) continue;
    Area area = widget->LocalArea();
    left = std::min(left, widget->object().position.x + area.left);
    right = std::max(right, widget->object().position.x + area.right);
  }
  // The limits are still reversed when no widget was measured; then the object keeps its place.
  if (left < right) object().position.x = -(left + right) / 2;
}

void ParticleSystemScale::OnCreated() {
  for (Ref<ParticleEffect>& effect : object().GetAllBelow<ParticleEffect>())
    effects.emplace_back(effect->object(), effect->object().position);
}

void ParticleSystemScale::Scale() {
  for (auto& [effect, place] : effects) {
    if (!effect) continue;
    effect->scale = {scale_rate, scale_rate};
    effect->position = place * scale_rate;
  }
}

void CollHeaderScrollFix::OnFrame() {
  // With a dock of 100 and a banner of 20.6 the menu docks from 119 on.
  if (type_menu && scrolled && content && dockHeight)
    FixTypeMenu(dockHeight() - 1 + std::trunc(Banner()) <= scrolled->position.y);
}

void CollHeaderScrollFix::FixTypeMenu(bool fix) {
  if (type_menu_is_fixed == fix) return;
  type_menu_is_fixed = fix;
  type_menu->SetParent(fix ? *content : *scrolled, false);
  type_menu->position = {0, fix ? dockHeight() : -Banner()};
  if (Panel* panel = type_menu->panel()) panel->depth = fix ? 32 : 31;
}
