/*
 * Shows one hint balloon with a tail beside a target object. The static calls fetch the panel and
 * pass it a callback that fills or builds the content. Show then closes the previous hint, sizes
 * the balloon around the new content, places it, fades it in and starts the timer. Placement is
 * worked out afresh when the balloon grows or the screen is resized, so it starts from the stored
 * target, direction and offset. A timer, a touch, the back key and a change of screen all end in
 * CloseBubble.
 */
#include "ui/toolkit/hints/Bubble.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/widgets/Touch.h"
#include "engine/widgets/Tween.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "text/StringTools.h"
#include "ui/toolkit/hints/BubblePhrases.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

LAYOUT_COMPONENT(BubblePhrases)

namespace {

constexpr int kTextMargin = 60, kContentMargin = 30;
constexpr int kLongestLine = 540;
constexpr float kScreenSide = 312;

// The automatic directions count as below here, so Place has to turn them into real ones before it
// calls PutOn.
bool IsAbove(Bubble::BubbleDir dir) { return dir == Bubble::UpRight || dir == Bubble::UpLeft || dir == Bubble::Up; }

// Flips up and down but keeps the side: UpLeft becomes DownLeft. Whatever has no case of its own,
// such as Down, gives Up.
Bubble::BubbleDir Opposite(Bubble::BubbleDir dir) {
  switch (dir) {
    case Bubble::UpRight: return Bubble::DownRight;
    case Bubble::UpLeft: return Bubble::DownLeft;
    case Bubble::DownRight: return Bubble::UpRight;
    case Bubble::DownLeft: return Bubble::UpLeft;
    case Bubble::Up: return Bubble::Down;
    default: return Bubble::Up;
  }
}

}  // namespace

Bubble::Target::Target(std::nullptr_t) : object(Touch::LastTouched()) {}

void Bubble::Set(Target target, const std::string& text, float time, BubbleDir dir, Vec2 offset) {
  Ref<Bubble> bubble = PanelOf<Bubble>();
  // The lambda may hold references because Show calls it before it returns.
  if (bubble) bubble->Show(target, [&](Object&) -> Widget& { return bubble->ShowText(text); }, time, dir, offset);
}

void Bubble::Set(Target target, const Content& createContent, float time, BubbleDir dir, Vec2 offset) {
  if (Ref<Bubble> bubble = PanelOf<Bubble>()) bubble->Show(target, createContent, time, dir, offset);
}

void Bubble::SetWidthBB(int width) {
  if (Ref<Bubble> bubble = PanelOf<Bubble>()) bubble->RichLabel().SetWidth(width);
}

void Bubble::WithBuyEnergyBtn() {
  // The balloon grows by 84 and the content moves up by half of that, which leaves the free room
  // below it.
  constexpr int kRoom = 84, kWidth = 460;
  Ref<Bubble> bubble = PanelOf<Bubble>();
  if (!bubble || !isActive) return;
  Sprite& balloon = *bubble->bubble_sprite;
  balloon.SetSize(std::max(balloon.Width(), kWidth), balloon.Height() + kRoom);
  bubble->currentContent->object().position.y += kRoom / 2;
  bubble->Place();

  Object& button = *bubble->buy_energy_btn;
  // Place may have shifted the balloon sideways, so the button is put down after it. The button's
  // middle comes 60 above the lower edge: a balloon grown to 244 gives (84 - 244) / 2 + 18 = -62,
  // with the edge at -122.
  button.position = balloon.object().position + Vec2{0, static_cast<float>(kRoom - balloon.Height()) / 2 + 18};
  button.SetActive(true);
  if (Ref<Extra> extra = button.Get<Extra>()) extra->Set();
}

void Bubble::Close() {
  if (Ref<Bubble> bubble = BuiltPanelOf<Bubble>()) bubble->CloseBubble();
}

void Bubble::OnCreated() {
  CloseBubble();
  // A hint goes with the screen that it speaks of; a tap may show one and lead there.
  Hear(EventList::ChangeState, [this](GameState) {
    // `opener` is set in Show, so isActive is tested before it is read.
    if (isActive && Cause::Current() != *opener) CloseBubble();
  });
  Hear(ScreenResizer::OnScreenResize, [this] {
    if (isActive) FollowTarget();
  });
}

Label& Bubble::RichLabel() { return bubble_text_VUI->object().GetOrAdd<Label>(); }

Widget& Bubble::ShowText(std::string text) {
  text = StringTools::ReplaceBR(text);
  bool isRich = text.find("[bb]") != std::string::npos;
  bubble_text->SetActive(!isRich);
  bubble_text_VUI->SetActive(isRich);
  if (isRich) {
    for (std::size_t at; (at = text.find("[bb]")) != std::string::npos;) text.erase(at, 4);
    bubble_text_VUI->GenerateLabelObjects(text);
    return RichLabel();
  }
  Label& label = *bubble_text;
  // The label keeps its settings from the last hint, so it is freed first to measure the natural
  // width. A text 300 wide stays so; one of 700 is wrapped at 540.
  label.SetFit(Label::Fit::Free);
  label.SetText("[000000]" + text);
  if (label.Width() > kLongestLine) {
    label.SetFit(Label::Fit::Height);
    label.SetWidth(kLongestLine);
  }
  return label;
}

void Bubble::Show(const Target& newTarget, const Content& createContent, float time, BubbleDir dir, Vec2 newOffset) {
  // A refused call returns before CloseBubble, so the hint that is up stays.
  if (!newTarget.object || StateMachine::HasScreenChanged()) return;
  // Must come before the fields are overwritten: CloseBubble reads the old content and `_showText`
  // to know what to destroy.
  CloseBubble();
  opener = Cause::Share();
  target = newTarget;
  offset = newOffset;
  mDir = dir;
  Object& balloon = bubble_sprite->object();

  currentContent = createContent(balloon);
  // Only the bubble's own two labels count as text. Any other widget is moved under the balloon
  // and destroyed when the bubble closes.
  _showText = currentContent.get() == bubble_text.get() || currentContent.get() == &RichLabel();
  margin = _showText ? kTextMargin : kContentMargin;
  if (!_showText) {
    bubble_text->SetActive(false);
    bubble_text_VUI->SetActive(false);
    currentContent->object().SetParent(balloon, false);
  }
  currentContent->object().position = {0, _showText ? 0.f : 3.f};
  // The margin covers both sides together: a text of 200 by 40 gets a balloon of 260 by 100.
  bubble_sprite->SetSize(currentContent->Width() + margin, currentContent->Height() + margin);

  Place();
  balloon.SetActive(true);
  bubble_tail->SetActive(true);
  // Shrunk only after Place, which sets the scale to 1 and measures the balloon at full size.
  object().scale = {0.8f, 0.8f};
  TweenScale::Begin(object(), 0.12f, {1, 1});
  object().panel()->alpha = 0;
  TweenAlpha::Begin(object(), 0.12f, 1);
  // Without a timer a touch still closes it, as does the back key.
  if (time != UntilBackKey) speach_routine = CloseAfter(time);
  isActive = true;
}

/// The screen has changed; in this frame the target moves too.
Routine Bubble::FollowTarget() {
  co_await FrameEnd();
  Place();
}

/// Beside the target, so that the tail points at it: on the side that was asked for, if there is room.
void Bubble::Place() {
  if (!target.object) return;
  object().scale = {1, 1};
  // Takes back the sideways shift that an earlier KeepOnScreen left.
  bubble_sprite->object().position = {};
  bool isRightHalf = target.object->WorldPosition().x > 0;
  // The choice is written into mDir, so a later Place keeps to the same side. A target at x 120 is
  // in the right half and gets UpLeft.
  if (mDir == Up_HorizontalAuto) mDir = isRightHalf ? UpLeft : UpRight;
  if (mDir == Down_HorizontalAuto) mDir = isRightHalf ? DownLeft : DownRight;

  PutOn(mDir);
  if (!FitsInHeight()) PutOn(Opposite(mDir));
  // If neither side has room, the one asked for wins.
  if (!FitsInHeight()) PutOn(mDir);
  KeepOnScreen();
}

void Bubble::PutOn(BubbleDir dir) {
  int halfHeight = bubble_sprite->Height() / 2;
  // From middle to middle: a target 60 high and a balloon 100 high give 30 + 50 + 20 = 100.
  float away = static_cast<float>((target.widget ? target.widget->Height() / 2 : 0) + halfHeight + 20);
  float aside = static_cast<float>(bubble_sprite->Width() / 2 - margin);
  bool isAbove = IsAbove(dir), isLeft = dir == UpLeft || dir == DownLeft;
  // Up, Down and the values after them are centred on the target.
  if (dir >= Up) aside = 0;

  object().SetWorldPosition(target.object->ToWorld({isLeft ? -aside : aside, isAbove ? away : -away}));
  // On the opposite side the vertical offset is mirrored: {10, 15} becomes {10, -15}.
  object().position += isAbove == IsAbove(mDir) ? offset : Vec2{offset.x, -offset.y};
  UncoverTarget(isAbove);

  if (isAbove) bubble_tail->mirror = isLeft ? Mirror::Both : Mirror::Vertical;
  else bubble_tail->mirror = isLeft ? Mirror::Horizontal : Mirror::None;
  float edge = static_cast<float>(halfHeight);
  // Above, the tail takes the target's own x. Below, it goes back by about what the bubble stands
  // aside: with `aside` 70 it is at 59 when extending left and at -62 when extending right.
  if (isAbove) bubble_tail->object().position = {object().ToLocal(target.object->WorldPosition()).x, 3 - edge};
  else bubble_tail->object().position = {isLeft ? aside - 11 : 8 - aside, edge + 1};
}

/// What it speaks of stays to be seen, unless that is a whole part of the screen.
void Bubble::UncoverTarget(bool isAbove) {
  constexpr float kTail = 10, kPartOfScreen = 220;
  Ref<Widget> spokenOf = target.object->Get<Widget>();
  if (!spokenOf) return;
  const Object& root = ScreenTool::Root()->object();
  Area seen = spokenOf->AreaIn(root), balloon = bubble_sprite->AreaIn(root);
  if (seen.Height() > kPartOfScreen) return;
  // Moves the bubble away from the target, never nearer. With the target's top at 50 and the
  // balloon's bottom at 45, it rises by 50 + 10 - 45 = 15.
  if (isAbove) object().position.y += std::max(seen.top + kTail - balloon.bottom, 0.f);
  else object().position.y -= std::max(balloon.top - seen.bottom + kTail, 0.f);
}

// Only the height is tested, since KeepOnScreen deals with the width afterwards.
bool Bubble::FitsInHeight() const {
  Area balloon = bubble_sprite->AreaIn(ScreenTool::Root()->object());
  return balloon.top <= ScreenTool::ScreenSafeAreaTopPosition() &&
         balloon.bottom >= ScreenTool::ScreenSafeAreaBottomPosition();
}

/// Only the balloon moves; the tail goes on pointing at the target.
void Bubble::KeepOnScreen() {
  float half = static_cast<float>(bubble_sprite->Width() / 2), middle = object().position.x;
  float& x = bubble_sprite->object().position.x;
  // With half 130 and middle 220 the right edge would be at 350, so x becomes 312 - 130 - 220 =
  // -38. A balloon wider than the screen ends up aligned to the right edge, as that test comes
  // last.
  if (middle + x - half < -kScreenSide) x = half - kScreenSide - middle;
  if (middle + x + half > kScreenSide) x = kScreenSide - half - middle;
}

Routine Bubble::CloseAfter(float seconds) {
  co_await Seconds{seconds};
  CloseBubble();
}

void Bubble::CloseBubble() {
  if (currentContent && !_showText) currentContent->object().Destroy();
  currentContent = nullptr;
  bubble_sprite->SetActive(false);
  bubble_tail->SetActive(false);
  buy_energy_btn->SetActive(false);
  speach_routine.Stop();
  touched.Stop();
  isActive = false;
}

void Bubble::OnFrame() {
  if (isActive && Touch::BackKey()) CloseBubble();
}

/// A touch anywhere closes it, after whatever was touched has had its turn.
void Bubble::OnLateFrame() {
  // A finger is held for many frames; while the delay runs it must not be started again.
  if (!isActive || !Touch::IsHeld() || !touched.IsDone()) return;
  Ref<Object> under = Touch::LastTouched();
  if (!under || under->tag != "BubbleButton") touched = CloseAfter(0.1f);
}
