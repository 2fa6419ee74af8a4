/*
 * Moves a panel's content by finger, wheel or spring, and lays out children in a grid. Drag
 * gathers a finger's way, OnFrame turns it into a speed, and Release lets that speed glide on
 * until friction and the pull of the ends bring it to rest. Correction tells how far the content
 * stands off its ends. The view and its Spring both move through MoveBy, which keeps object and
 * clip in step.
 */
#include "engine/widgets/Scroll.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Clock.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"

namespace {

constexpr float kFriction = 2.2f;   // how fast a glide dies
constexpr float kPullBack = 11;     // how firmly an end pulls back
constexpr float kBeyondEnd = 0.4f;  // how far a finger gets beyond an end
constexpr float kStandsStill = 12;  // units a second

float Length(Vec2 v) { return std::hypot(v.x, v.y); }
/// The part of the way that is covered in a time, whatever the frame rate.
float Share(float strength, double seconds) { return 1 - std::exp(-strength * static_cast<float>(seconds)); }

/// It belongs to no view, which may be about to be shown.
Routine ResetAtFrameEnd(Ref<ScrollView> view) {
  co_await FrameEnd();
  if (view) view->Reset();
}

}  // namespace

Panel& ScrollView::panel() { return object().GetOrAdd<Panel>(); }

void ScrollView::OnCreated() { object().GetOrAdd<Collider>(); }

Area ScrollView::Bounds() { return ContentBounds(object()).value_or(Area()); }

Vec2 ScrollView::ToBeginning() {
  Area content = Bounds(), clip = panel().ClipArea();
  switch (contentPivot) {
    case ContentPivot::Middle: return Along(clip.Middle() - content.Middle());
    case ContentPivot::Bottom:
    case ContentPivot::Right: return Along({clip.right - content.right, clip.bottom - content.bottom});
    default: return Along({clip.left - content.left, clip.top - content.top});
  }
}

Vec2 ScrollView::Correction() {
  Area content = Bounds(), clip = panel().ClipArea();
  bool fits = horizontal ? content.Width() <= clip.Width() : content.Height() <= clip.Height();
  if (fits) return ToBeginning();
  // Along the scrolled axis at most one term isn't 0, for the content is larger than the clip.
  // With a clip from 0 to 100 and content from -250 to 50, it moves 50 to the right.
  return Along({std::max(0.f, clip.right - content.right) + std::min(0.f, clip.left - content.left),
                std::max(0.f, clip.top - content.top) + std::min(0.f, clip.bottom - content.bottom)});
}

void ScrollView::MoveBy(Vec2 distance) {
  object().position += distance;
  panel().clipOffset -= distance;
}

void ScrollView::FollowClip(Vec2 growth) {
  if (contentPivot == ContentPivot::Middle) return;
  bool beginsAtEnd = contentPivot == ContentPivot::Bottom || contentPivot == ContentPivot::Right;
  // An edge moves by half the growth: 20 more in height lifts the top by 10, and content that
  // begins there goes up by 10.
  MoveBy(Along(Vec2{-growth.x, growth.y} * (beginsAtEnd ? -0.5f : 0.5f)));
}

void ScrollView::Reset() {
  // A spring left on would draw the content back to its old target.
  if (Ref<Spring> spring = object().Get<Spring>()) spring->SetEnabled(false);
  MoveBy(ToBeginning());
  speed = {};
  gliding = false;
}

void ScrollView::ResetSoon() { ResetAtFrameEnd(*this); }

void ScrollView::MoveWithin(Vec2 way) {
  MoveBy(Along(way));
  MoveBy(Correction());
}

void ScrollView::SpringBy(Vec2 way, float strength) {
  Vec2 before = object().position;
  // Tries the move to learn where the ends let it stop, then undoes it and leaves the way to the
  // spring.
  MoveWithin(way);
  Vec2 target = object().position;
  MoveBy(before - target);
  Spring::Begin(object(), target, strength);
}

void ScrollView::CentreOn(const Widget& widget) {
  SpringBy(panel().ClipArea().Middle() - widget.AreaIn(object()).Middle(), 8);
}

float ScrollView::Part() {
  Area content = Bounds(), clip = panel().ClipArea();
  float hidden = horizontal ? content.Width() - clip.Width() : content.Height() - clip.Height();
  float passed = horizontal ? clip.left - content.left : content.top - clip.top;
  return hidden > 0 ? std::clamp(passed / hidden, 0.f, 1.f) : 0;
}

void ScrollView::Drag(Vec2 moved) {
  if (!IsActive()) return;
  if (Ref<Spring> spring = object().Get<Spring>()) spring->SetEnabled(false);
  dragged = true;
  moved = Along(moved);
  Vec2 back = Correction();
  // A negative product means that the finger pulls further off the end: 10 units then count as 4.
  if (moved.x * back.x + moved.y * back.y < 0) moved = moved * kBeyondEnd;
  MoveBy(moved);
  pulled += moved;
}

void ScrollView::Release() {
  if (!dragged) return;
  dragged = false;
  gliding = true;
}

void ScrollView::Push(Vec2 change) {
  if (!IsActive()) return;
  speed += Along(change);
  gliding = true;
}

bool ScrollView::Catch() {
  bool wasFast = gliding && Length(speed) > 10 * kStandsStill;
  // `gliding` stays on, so that OnFrame still brings content back from beyond an end.
  speed = {};
  return wasFast;
}

void ScrollView::OnFrame() {
  double delta = Clock::Delta();
  if (delta <= 0) return;
  if (dragged) {
    // 12 units in 0.02 seconds, from rest, give 360 units a second. A finger that rests adds 0, so
    // the speed falls to 0.4 of itself a frame and a late release doesn't fling.
    speed = Mix(speed, pulled * static_cast<float>(1 / delta), 0.6f);
    pulled = {};
    return;
  }
  if (!gliding) return;

  MoveBy(speed * static_cast<float>(delta));
  speed = speed * (1 - Share(kFriction, delta));
  Vec2 back = Correction();
  if (Length(back) > 0) {
    speed = speed * (1 - Share(2 * kPullBack, delta));
    MoveBy(back * Share(kPullBack, delta));
  }
  // Being slow isn't enough: beyond an end it goes on until half a unit or less is left, which is
  // then covered at once.
  if (Length(speed) > kStandsStill || Length(back) > 0.5f) return;
  MoveBy(back);
  speed = {};
  gliding = false;
}

Spring& Spring::Begin(Object& scrollView, Vec2 target, float strength) {
  Spring& spring = scrollView.GetOrAdd<Spring>();
  spring.target = target;
  spring.strength = strength;
  spring.SetEnabled(true);
  return spring;
}

void Spring::OnFrame() {
  Vec2 way = target - object().position;
  // Easing covers a share of what is left and would never quite arrive, so the last bit is one
  // step.
  bool arrives = Length(way) < 0.5f;
  Vec2 step = arrives ? way : way * Share(strength, Clock::Delta());
  if (Ref<ScrollView> view = object().Get<ScrollView>()) view->MoveBy(step);
  else object().position += step;
  if (arrives) SetEnabled(false);
}

void Grid::OnStart() { Reposition(); }

void Grid::Reposition() {
  std::vector<Object*> shown;
  for (const auto& child : object().RawChildren())
    if (child->IsActive()) shown.push_back(child.get());
  int count = static_cast<int>(shown.size());
  int across = columns > 0 ? columns : std::max(count, 1);
  // Three columns of 100 begin at -100, so that the middle one stands at 0.
  float left = centred ? -cellWidth * static_cast<float>(std::min(across, count) - 1) / 2 : 0;
  for (int i = 0; i < count; ++i)
    shown[i]->position = {left + cellWidth * static_cast<float>(i % across),
                          -cellHeight * static_cast<float>(i / across)};
}
