/*
 * Places and scales objects for a layout. PositionToggle, ChangeScale and ParticleSystemScale act
 * when they are called, AlignInnerWidgets also on being enabled if its field says so.
 * UITopBottomBlackLines follows the screen: ScreenResizer writes the bar sizes into the UI root,
 * then raises its event, and the lines read them.
 */
#include "ui/toolkit/layout/Placing.h"

#include <algorithm>
#include <limits>
#include <sstream>

#include "engine/layout/Layout.h"
#include "engine/widgets/Particles.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"
#include "ui/toolkit/objects/Neighbours.h"

LAYOUT_COMPONENT(PositionToggle)
LAYOUT_COMPONENT(ChangeScale)
LAYOUT_COMPONENT(AlignInnerWidgets)
LAYOUT_COMPONENT(ParticleSystemScale)
LAYOUT_COMPONENT(UITopBottomBlackLines)

int PositionToggle::Count() {
  // Emptying the text makes it count once: "0 40 0 -40" adds two places at the first call, and
  // later calls only return the size.
  std::istringstream numbers(std::exchange(places, ""));
  for (Vec2 place; numbers >> place.x >> place.y;) options.push_back(place);
  return static_cast<int>(options.size());
}

void PositionToggle::SetOption(int num) {
  if (num >= 0 && num < Count()) object().position = options[num];
}

void PositionToggle::SetOptionBetweenTwo(bool state) { SetOption(state && Count() > 1 ? 1 : 0); }

void ChangeScale::SetScale(Vec2 scale) {
  // The names are looked up when the list is still empty; later calls reuse what was found.
  if (childrens.empty()) Neighbours::AddAll(object(), objects, childrens);
  for (const Ref<Object>& one : childrens)
    if (one) one->scale = scale;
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
  // Edges at -100 and 300 move the object to x = -100. Without a living widget the start values
  // leave left above right, and the object stays where it is.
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
    // Counts from the stored first place, so calling again does not add up: 100 at a rate of 1.5
    // is 150 each time.
    effect->position = place * scale_rate;
  }
}

void UITopBottomBlackLines::OnCreated() {
  Hear(ScreenResizer::OnScreenResize, [this] { UpdateBarsPositions(); });
  UpdateBarsPositions();
}

void UITopBottomBlackLines::UpdateBarsPositions() {
  TopLine->position = {0, ScreenTool::ScreenSafeAreaTopPosition()};
  BottomLine->position = {0, ScreenTool::ScreenSafeAreaBottomPosition()};
  // A screen of 1136 units on a longer phone shows its scenery above and below.
  Ref<UIRoot> root = ScreenTool::Root();
  TopLine->SetActive(root && root->barAbove > 0);
  BottomLine->SetActive(root && root->barBelow > 0);
}
