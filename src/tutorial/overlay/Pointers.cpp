#include "tutorial/overlay/Pointers.h"

#include <cmath>

#include "data/Player.h"
#include "engine/scene/Clock.h"

void UITutorialHand::ShowInPos(Vec2 pos) {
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
  bool isLeft = flip == Mirror::Horizontal || flip == Mirror::Both;
  bool isAbove = flip == Mirror::Vertical || flip == Mirror::Both;
  sprite->mirror = flip;
  sprite->object().position = {isLeft ? -60.f : 60.f, isAbove ? 60.f : -60.f};
}

void UITutorialHand::OnLateFrame() {
  if (target.object && target.object->IsActiveInScene()) target.Place(object(), offset);
  // It draws back along its finger, and taps again.
  float back = 0.1f * (1 + static_cast<float>(std::sin(Clock::Now() * 6)));
  sprite->object().Parent()->position = sprite->object().position * back;
}

void UITutorialSkipButton::Show() {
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
  frame->object().position = offset;
  target.Place(frame->object(), offset);
  frame->SetActive(true);
}

void TutorialFakeFrame::OnClose() {
  if (std::function<void()> close = onClose) close();
}
