/*
 * Computes where widgets stand and how large and opaque they are. Rectangles start in the units of
 * their own object, laid out round the pivot, and are carried through object transforms into those
 * of a parent, an ancestor or the scene. `UIRoot` derives its scale from the window's pixels, and
 * in the late frame walks down the tree to let anchored widgets follow their targets.
 */
#include "engine/widgets/Widget.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Scene.h"
#include "engine/system/Window.h"

namespace {

constexpr float kOverhang = 8;  // outlines and shadows

// The level rectangle round the four moved corners: a square of 100 turned by 45 degrees gives
// about 141 each way. It starts from a real corner, since an Area of zeros would draw the origin
// in.
Area Turned(const Transform& place, const Area& area) {
  Vec2 first = place.Apply({area.left, area.bottom});
  Area all{first.x, first.y, first.x, first.y};
  for (Vec2 corner : {Vec2{area.right, area.bottom}, {area.left, area.top}, {area.right, area.top}}) {
    Vec2 at = place.Apply(corner);
    all = all.Joined({at.x, at.y, at.x, at.y});
  }
  return all;
}

// Multiplies local transforms upward and stops before the ancestor, whose own transform is left
// out. If the ancestor is never met, the way leads through the scene.
Transform Between(const Object& object, const Object& ancestor) {
  Transform place;
  for (const Object* at = &object; at != &ancestor; at = at->Parent()) {
    if (!at) return ancestor.WorldTransform().Inverse() * object.WorldTransform();  // it isn't above
    place = at->LocalTransform() * place;
  }
  return place;
}

// A disabled widget adds nothing itself, but its children still count; an inactive child drops out
// with all below it.
void JoinWidgets(const Object& object, const Transform& place, std::optional<Area>& all) {
  if (const Widget* widget = object.widget(); widget && widget->IsEnabled()) {
    Area area = Turned(place, widget->LocalArea());
    all = all ? all->Joined(area) : area;
  }
  for (const auto& child : object.RawChildren())
    if (child->IsActive()) JoinWidgets(*child, place * child->LocalTransform(), all);
}

/// Where a side is tied to, in the scene.
Vec2 TiedPlace(const Anchor& anchor) {
  // A target that is neither root, widget nor panel leaves the area at zero, so the side is tied
  // to its origin. `relative` is used on both axes, as the caller reads only one of them.
  const Object& target = *anchor.target;
  Area area;
  if (auto root = target.Get<UIRoot>()) area = root->ScreenArea();
  else if (const Widget* widget = target.widget()) area = widget->LocalArea();
  else if (const Panel* panel = target.panel()) area = panel->ClipArea();
  return target.ToWorld({Mix(area.left, area.right, anchor.relative), Mix(area.bottom, area.top, anchor.relative)});
}

// Parents go before their children, so that a child tied to its parent finds it already placed.
void FollowAnchorsBelow(const Object& object) {
  if (Widget* widget = object.widget(); widget && widget->anchors.IsSet()) widget->FollowAnchors();
  for (const auto& child : object.RawChildren())
    if (child->IsActive()) FollowAnchorsBelow(*child);
}

}  // namespace

// Relies on the order of the enum, three to a row from the top: Right is 5, so x = 2 / 2 = 1 and y
// = 1 - 1 / 2 = 0.5.
Vec2 PivotFactor(Pivot pivot) {
  int place = static_cast<int>(pivot);
  return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

Area Area::Joined(const Area& o) const {
  return {std::min(left, o.left), std::min(bottom, o.bottom), std::max(right, o.right), std::max(top, o.top)};
}

// Areas that lie apart give crossed sides, which `IsEmpty` reports.
Area Area::Cut(const Area& o) const {
  return {std::max(left, o.left), std::max(bottom, o.bottom), std::min(right, o.right), std::min(top, o.top)};
}

// `Resized` runs only on a real change, so setting the same size in each frame costs little.
void Widget::SetSize(int newWidth, int newHeight) {
  newWidth = std::max(0, newWidth);
  newHeight = std::max(0, newHeight);
  if (width == newWidth && height == newHeight) return;
  width = newWidth;
  height = newHeight;
  Resized();
}

// Asks `Size`, and so the virtual width and height. 100 by 40 hung at TopLeft spans 0..100 across
// and -40..0 upward.
Area Widget::LocalArea() const {
  Vec2 factor = PivotFactor(pivot), size = Size();
  return {-factor.x * size.x, -factor.y * size.y, (1 - factor.x) * size.x, (1 - factor.y) * size.y};
}

Area Widget::AreaIn(const Object& ancestor) const { return Turned(Between(object(), ancestor), LocalArea()); }

Area Widget::DrawnArea() const {
  Area area = LocalArea();
  return {area.left - kOverhang, area.bottom - kOverhang, area.right + kOverhang, area.top + kOverhang};
}

float Widget::FinalAlpha() const {
  float all = 1;
  for (const Object* at = &object(); at; at = at->Parent()) {
    if (const Widget* widget = at->widget()) all *= widget->alpha * widget->color.a / 255.0f;
    if (const Panel* panel = at->panel()) all *= panel->alpha;
  }
  return all;
}

// Works in the parent's units, where `position` counts; without a parent nothing moves.
void Widget::FollowAnchors() {
  const Object* parent = object().Parent();
  if (!parent) return;
  Transform toParent = parent->WorldTransform().Inverse();
  auto place = [&](const Anchor& anchor) { return toParent.Apply(TiedPlace(anchor)); };
  Area area = LocalArea();
  Vec2& position = object().position;
  area = {area.left + position.x, area.bottom + position.y, area.right + position.x, area.top + position.y};

  // One tied side pulls the free one along at the old size: 100 wide with the right side tied to
  // 310 starts at 210. Two tied sides stretch it, and two free ones leave it alone.
  auto follow = [&](const Anchor& low, const Anchor& high, float Vec2::* axis, float& lowSide, float& highSide) {
    float size = highSide - lowSide;
    if (low.target) lowSide = place(low).*axis + static_cast<float>(low.absolute);
    if (high.target) highSide = place(high).*axis + static_cast<float>(high.absolute);
    if (!high.target) highSide = lowSide + size;
    else if (!low.target) lowSide = highSide - size;
  };
  follow(anchors.left, anchors.right, &Vec2::x, area.left, area.right);
  follow(anchors.bottom, anchors.top, &Vec2::y, area.bottom, area.top);

  // The size changes only along an axis tied at both ends; elsewhere the stored one stays.
  bool isWide = anchors.left.target && anchors.right.target, isHigh = anchors.bottom.target && anchors.top.target;
  SetSize(isWide ? static_cast<int>(std::lround(area.Width())) : width,
          isHigh ? static_cast<int>(std::lround(area.Height())) : height);
  Vec2 factor = PivotFactor(pivot);
  position = {Mix(area.left, area.right, factor.x), Mix(area.bottom, area.top, factor.y)};
}

// Starts with no transform, so the object's own position, turn and scale don't count.
std::optional<Area> ContentBounds(Object& object) {
  std::optional<Area> all;
  JoinWidgets(object, {}, all);
  return all;
}

Area Panel::ClipArea() const {
  Vec2 half = clipSize * 0.5f;
  return {clipOffset.x - half.x, clipOffset.y - half.y, clipOffset.x + half.x, clipOffset.y + half.y};
}

// With both fits the larger height wins, so that the whole design has room. 640 wide on 1080 by
// 1920 pixels gives 640 * 1920 / 1080 = 1137.8. The lower limit of 1 keeps a window without pixels
// from dividing by zero.
float UIRoot::ActiveHeight() const {
  Vec2 pixels = Window::PixelSize();
  float byWidth = static_cast<float>(designWidth) * pixels.y / std::max(1.0f, pixels.x);
  float byHeight = static_cast<float>(designHeight);
  if (fitWidth && fitHeight) return std::max(byWidth, byHeight);
  return fitWidth ? byWidth : byHeight;
}

float UIRoot::ActiveWidth() const {
  Vec2 pixels = Window::PixelSize();
  return ActiveHeight() * pixels.x / std::max(1.0f, pixels.y);
}

Area UIRoot::ScreenArea() const {
  float halfWidth = ActiveWidth() / 2, halfHeight = ActiveHeight() / 2;
  return {-halfWidth, -halfHeight + barBelow, halfWidth, halfHeight - barAbove};
}

Ref<UIRoot> UIRoot::First() {
  static Ref<UIRoot> last;
  // Searches the scene only while the kept reference is empty.
  if (!last) last = Scene::FindComponent<UIRoot>();
  return last;
}

void UIRoot::Update() {
  float scale = 2 / std::max(1.0f, ActiveHeight());
  object().scale = {scale, scale};
}

void UIRoot::OnCreated() { Update(); }
void UIRoot::OnFrame() { Update(); }
void UIRoot::OnLateFrame() { FollowAnchorsBelow(object()); }
