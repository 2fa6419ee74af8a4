#pragma once

#include <optional>

#include "engine/layout/Fields.h"
#include "engine/scene/Actions.h"

/// Runs a list of actions when its object is tapped, and has no looks of its own.
class VandrelButton : public Component {
public:
  Actions onClick;
  void OnClick() { onClick.Run(); }
  void OnTap() override { OnClick(); }
};

/// An area that tells a tap from a swipe, for pages that one leafs through.
class UIButtonAdvanced : public Component {
public:
  Actions onClick;
  Actions onSwipeLeft, onSwipeRight, onSwipeUp, onSwipeDown;
  float minSwipeDistance = 15;  // on a screen 1136 units high
  FIELDS(UIButtonAdvanced, minSwipeDistance)

  void OnCreated() override;
  void OnPress(bool pressed) override;
  void OnTap() override;
  /// A swipe waits for this: by then it is known whether it was a tap.
  void OnFrame() override;
  void ForgetSwipe() { swipe.reset(); }

private:
  static Vec2 Finger();
  void OnSwipe(Vec2 way);
  Vec2 pressStartPoint;
  std::optional<Vec2> swipe;
};

/// On a button inside such an area: a swipe that begins on the button counts for the area, a tap for the button alone.
class UIButtonAdvanced_AllowToSwipe : public Component {
public:
  Ref<UIButtonAdvanced> buttonAdvanced;  // the nearest one around it, unless set
  void OnStart() override;
  void OnPress(bool pressed) override;
  void OnTap() override;
};
