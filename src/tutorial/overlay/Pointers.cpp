/*
 * Points the player to things: a tapping hand, a button to skip the tutorial and a frame with its
 * own close handler. The hand follows its target and chooses its side anew in each late frame, so
 * it keeps within the screen while things move.
 */
#include "tutorial/overlay/Pointers.h"

#include <cmath>

#include "data/Player.h"
#include "engine/scene/Clock.h"

void UITutorialHand::ShowInPos(Vec2 pos) {
  // Without this `OnLateFrame` would pull the hand back to its former target.
  target = nullptr;
  object().position = pos;
  SetActive(true);
}

void UITutorialHand::ShowAt(TutorialTarget pointedAt, Vec2 aside) {
  target = std::move(pointedAt);
  offset = aside;
  target.Place(object(), offset);
  SetActive(true);
}

void UITutorialHand::SetFlip(Mirror flip) {
  wantedFlip = flip;
  Turn();
}

void UITutorialHand::Turn() {
  constexpr float kReach = 110;
  const Area screen = UIRoot::First()->ScreenArea();
  const Vec2 tip = object().position;
  bool isLeft = wantedFlip == Mirror::Horizontal || wantedFlip == Mirror::Both;
  bool isAbove = wantedFlip == Mirror::Vertical || wantedFlip == Mirror::Both;
  // The wanted side holds only if 110 units fit there. With the right border at 320 and the tip at
  // 250, 360 is too far, so the hand turns left.
  isLeft = isLeft ? tip.x - kReach >= screen.left : tip.x + kReach > screen.right;
  isAbove = isAbove ? tip.y + kReach <= screen.top : tip.y - kReach < screen.bottom;
  sprite->mirror = isLeft ? (isAbove ? Mirror::Both : Mirror::Horizontal) : isAbove ? Mirror::Vertical : Mirror::None;
  sprite->object().position = {isLeft ? -60.f : 60.f, isAbove ? 60.f : -60.f};
}

void UITutorialHand::OnLateFrame() {
  if (target.object && target.object->IsActiveInScene()) target.Place(object(), offset);
  Turn();
  // It draws back along its finger, and taps again.
  float back = 0.1f * (1 + static_cast<float>(std::sin(Clock::Now() * 6)));
  // `back` swings between 0 and 0.2, so the 60 units aside become a shift of at most 12 each way.
  sprite->object().Parent()->position = sprite->object().position * back;
}

void UITutorialSkipButton::Show() {
  // The permission is asked first, so a refused `Show` doesn't set `isShow`.
  if (!Player::CanSkipTutorial() || std::exchange(isShow, true)) return;
  SetActive(true);
  Growth().PlayForward();
}

void UITutorialSkipButton::Hide() {
  if (std::exchange(isShow, false)) Growth().PlayReverse();
}

void UITutorialSkipButton::Clear() {
  isShow = false;
  Growth().ToStart();
  SetActive(false);
}

void TutorialFakeFrame::Show(TutorialTarget target, Vec2 size, Vec2 offset, std::function<void()> close) {
  onClose = std::move(close);
  frame->SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
  // Holds when there is no target, as `Place` then changes nothing.
  frame->object().position = offset;
  target.Place(frame->object(), offset);
  frame->SetActive(true);
}

void TutorialFakeFrame::OnClose() {
  // Runs a copy, since the handler may call `Show` and replace `onClose` meanwhile.
  if (std::function<void()> close = onClose) close();
}
