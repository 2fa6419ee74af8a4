#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"

/// A ribbon that unrolls to the width that its layout gives it; its text follows. A screen needs only
/// `<sprite name="tape" size="480 96"/>` and a field of this class.
class SplashTapeAnimation : public Component {
public:
  Ref<Label> label;
  FIELDS(SplashTapeAnimation, label)

  /// Rolled up and unseen, or fully drawn.
  void Reset(bool toFinish = false);
  void Play(bool reverse = false);

private:
  void Init();
  Ref<TweenWidth> tweenWidth;
  Ref<TweenAlpha> tweenAlpha, labelTweenAlpha;
};
