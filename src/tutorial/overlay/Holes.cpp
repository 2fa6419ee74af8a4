/*
 * Dims the screen, leaves openings over chosen objects and passes taps in them to a handler. A
 * hole is placed by `Show` and then follows its target in each late frame; its collider works only
 * while the target is active in the scene. The veil reads the holes beside it whenever it draws,
 * and cuts itself into flat patches anew only if an opening or its own size has changed. The
 * shadow fades that veil in and out.
 */
#include "tutorial/overlay/Holes.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/drawing/Painter.h"
#include "shell/BackKey.h"

namespace {

// The soft edge of a hole is so many outlines, each a little wider than the one before.
constexpr int kShades = 8;
constexpr float kShadeWidth = 2, kRowHeight = 2, kSquareRadius = 22;

}  // namespace

TutorialTarget TutorialTarget::CloseButtonOf(TutorialTarget screen) {
  return screen.object ? screen.object->GetBelow<HardButtonsCloseButton>(false) : nullptr;
}

void TutorialTarget::Place(Object& follower, Vec2 offset) const {
  // Goes through world space, because the two objects may have different parents and a position
  // counts in the units of its own parent.
  if (object) follower.position = follower.Parent()->ToLocal(object->WorldPosition()) + offset;
}

float TutorialTarget::ScaleFor(const Object& follower) const {
  if (!object) return 1;
  Transform frame = follower.Parent()->WorldTransform().Inverse() * object->Parent()->WorldTransform();
  // The length of (a, b) is the scale even when the frame is turned. A table drawn at half size
  // gives 0.5, so a hole of 100 is drawn 50 wide.
  return std::hypot(frame.a, frame.b);
}

Hole MakeHole(UITutorialHighlightHole::Settings settings) {
  return std::make_shared<UITutorialHighlightHole::Settings>(std::move(settings));
}

void UITutorialHighlightHole::Show(Hole shown) {
  settings = std::move(shown);
  isOpened = true;
  if (Ref<Button> button = object().Get<Button>()) button->costs = settings->costs;
  // Done here without asking whether the target is active, which `Follow` does; otherwise a hole
  // could open at its former place.
  LieOnTarget();
  object().SetChildIndex(object().Parent()->ChildCount() - 1);  // the newest gets the tap
  SetActive(true);
  if (settings->showAnimation) Growth().Restart();
  else Growth().ToEnd();
  Follow();
}

void UITutorialHighlightHole::Hide() {
  // `Hide` may come before the first `Show`, when there are no settings yet.
  if (!settings || !settings->showAnimation) return Reset();
  isOpened = false;
  Growth().PlayReverse();
  // With `isOpened` false this turns the collider off at once, so a hole that is still shrinking
  // takes no taps.
  Follow();
}

void UITutorialHighlightHole::Reset() {
  isOpened = false;
  Growth().ToStart();
  SetActive(false);
}

void UITutorialHighlightHole::OnButton() {
  if (!TakesTaps()) return;
  ++timesTapped;
  std::function<void()> action = settings->action;  // it may end this lesson and begin the next
  action();
}

void UITutorialHighlightHole::OnLateFrame() { Follow(); }

void UITutorialHighlightHole::Follow() {
  // The collider stays on under `DontHandleClick`: the tap is caught here, and `OnButton` then
  // ignores it. `isOpened` is true only after a `Show`, so `settings` is there when it is read.
  object().GetOrAdd<Collider>().SetEnabled(IsOnTarget() && settings->action);
  if (IsOnTarget()) LieOnTarget();
}

void UITutorialHighlightHole::LieOnTarget() {
  settings->target.Place(object(), settings->offset);
  Vec2 drawn = settings->size * settings->target.ScaleFor(object());
  sprite().SetSize(static_cast<int>(drawn.x), static_cast<int>(drawn.y));
}

Area UITutorialHighlightHole::Opening() const {
  // The scale is that of the growth animation: a sprite of 100 at scale 0.5 reaches 25 to each
  // side. At scale 0 the area is empty and `Openings` leaves it out.
  Vec2 middle = object().position, half = sprite().Size() * (object().scale.x / 2);
  return {middle.x - half.x, middle.y - half.y, middle.x + half.x, middle.y + half.y};
}

void TutorialVeil::Draw(Painter& painter) {
  if (std::vector<Opening> now = Openings(); now != openings || Size() != cutSize) {
    openings = std::move(now);
    cutSize = Size();
    Cut();
  }
  for (const Patch& patch : patches) {
    Color shade = color;
    shade.a = static_cast<std::uint8_t>(color.a * patch.shade / kShades);
    painter.FillArea(patch.area, shade);
  }
}

std::vector<TutorialVeil::Opening> TutorialVeil::Openings() const {
  std::vector<Opening> found;
  for (const auto& hole : object().Parent()->GetAllBelow<UITutorialHighlightHole>(false)) {
    Area area = hole->Opening();
    if (hole->form == HoleForm::Hidden || area.IsEmpty()) continue;
    // An area of 100 by 60 gets a radius of 30, which makes its short sides half circles; the
    // square form stops at 22.
    float radius = std::min(area.Width(), area.Height()) / 2;
    if (hole->form == HoleForm::Square) radius = std::min(radius, kSquareRadius);
    found.push_back({area.left, area.bottom, area.right, area.top, radius});
  }
  return found;
}

/// From left to right: a patch is as dark as the number of outlines that it lies outside of.
std::vector<TutorialVeil::Patch> TutorialVeil::Row(float bottom, float top) const {
  struct Edge {
    float x;
    int outline, enters;
  };
  const Area whole = DrawnArea();
  const float y = (bottom + top) / 2;
  // The right border is an edge that enters nothing. It closes the last patch of the row.
  std::vector<Edge> edges{{whole.right, 0, 0}};
  for (const Opening& hole : openings)
    for (int outline = 0; outline < kShades; ++outline) {
      // The outlines run from 8 inside the hole's own edge to 6 outside it. In a small hole the
      // inner ones have no radius left, and the check below skips them.
      float radius = hole.radius + (outline - kShades / 2) * kShadeWidth;
      float intoCorner = std::max({hole.bottom + hole.radius - y, y - (hole.top - hole.radius), 0.f});
      if (intoCorner >= radius) continue;
      // How far the outline passes the hole's side at this height, negative within a corner. With
      // both radii 30 and the row 18 into the corner, the root is 24, so the edge lies 6 inside
      // the side.
      float reach = std::sqrt(radius * radius - intoCorner * intoCorner) - hole.radius;
      edges.push_back({std::clamp(hole.left - reach, whole.left, whole.right), outline, 1});
      edges.push_back({std::clamp(hole.right + reach, whole.left, whole.right), outline, -1});
    }
  std::ranges::sort(edges, {}, &Edge::x);

  std::vector<Patch> row;
  // Counts rather than flags, since holes may overlap: leaving one of two still leaves 1. Edges at
  // the same x may come in any order, as no patch is made between them.
  std::array<int, kShades> inside{};
  float left = whole.left;
  for (const Edge& edge : edges) {
    int shade = static_cast<int>(std::ranges::count(inside, 0));
    if (shade > 0 && edge.x > left) row.push_back({{left, bottom, edge.x, top}, shade});
    left = edge.x;
    inside[edge.outline] += edge.enters;
  }
  return row;
}

/// A row that looks like the one below it only makes that one higher.
void TutorialVeil::Cut() {
  auto isAlike = [](const Patch& a, const Patch& b) {
    return a.area.left == b.area.left && a.area.right == b.area.right && a.shade == b.shade;
  };
  const Area whole = DrawnArea();
  patches.clear();
  // The row that may still grow upwards. It joins `patches` only when a different row follows, and
  // the last one after the loop.
  std::vector<Patch> below;
  for (float y = whole.bottom; y < whole.top; y += kRowHeight) {
    std::vector<Patch> row = Row(y, y + kRowHeight);
    if (std::ranges::equal(row, below, isAlike)) {
      for (Patch& patch : below) patch.area.top = y + kRowHeight;
      continue;
    }
    patches.insert(patches.end(), below.begin(), below.end());
    below = std::move(row);
  }
  patches.insert(patches.end(), below.begin(), below.end());
}

void UITutorialShadow::Blur() {
  if (!std::exchange(isBlured, true)) shadow->PlayForward();
}

void UITutorialShadow::BlurOff() {
  if (std::exchange(isBlured, false)) shadow->PlayReverse();
}

void UITutorialShadow::Clear() {
  isBlured = false;
  // `Blur` and `BlurOff` use the tween found here, so `Clear` has to come before them.
  shadow = veil->object().Get<TweenAlpha>();
  shadow->ToStart();
}
