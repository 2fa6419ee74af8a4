#pragma once

#include <functional>

#include "tutorial/overlay/Holes.h"

/// Points at what is to be tapped; the place of its object is that of the fingertip.
class UITutorialHand : public Component {
public:
  Ref<Sprite> sprite;
  FIELDS(UITutorialHand, sprite)

  void ShowInPos(Vec2 pos);
  /// It stays on the target, as a hole does.
  void ShowAt(TutorialTarget pointedAt, Vec2 aside);
  void SetFlip(Mirror flip);
  void Hide() { SetActive(false); }
  void OnLateFrame() override;

private:
  /// It comes from the other side where the screen's edge would cut it off.
  void Turn();

  Mirror wantedFlip = Mirror::None;
  TutorialTarget target;
  Vec2 offset;
};

/// Shows only in builds in which lessons may be skipped.
class UITutorialSkipButton : public Component {
public:
  bool isShow = false;

  void Show();
  void Hide();
  void Clear();

private:
  TweenScale& Growth() const { return *object().Get<TweenScale>(); }
};

/// A window's frame with a close button, around something that has none.
class TutorialFakeFrame : public Component {
public:
  Ref<Sprite> frame;
  FIELDS(TutorialFakeFrame, frame, OnClose)

  /// Without a target the offset is its place.
  void Show(TutorialTarget target, Vec2 size, Vec2 offset, std::function<void()> close);
  void Hide() { frame->SetActive(false); }
  void OnClose();

private:
  std::function<void()> onClose;
};
