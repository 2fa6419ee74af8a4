#pragma once

#include "engine/widgets/Tween.h"

/// Lets its object grow and fade in whenever it is shown, and shrink away again.
class VandrelShowEffect : public Component {
public:
  bool isDeactivateOnClose = true;
  float animationSpeed = 0.15f;  // seconds

  /// With the sound of a window, unless it was open already.
  void Show();
  void Hide();
  void HideWithSound();
  /// Fully there.
  bool isOpenedStat();

  TweenScale& scaleTween();
  TweenAlpha& alphaTween();

  void OnEnabled() override { Show(); }

private:
  Ref<TweenScale> scale;
  Ref<TweenAlpha> alpha;
};

/// Turns its object step by step: something is being waited for.
class VandrelLoaderSpiner : public Component {
public:
  bool spinForward = true;
  int spinPositions = 12;
  float speed = 10;  // steps a second
  void OnFrame() override;

private:
  float timer = 0;
  int step = 0;
};
