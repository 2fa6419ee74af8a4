/*
 * Rolls a ribbon out or up by its width, together with its alpha and that of its label. Reset and
 * Play both call Init first, which sets up the three tweens once, so either may come first.
 */
#include "ui/toolkit/effects/once/SplashTapeAnimation.h"

#include "ui/toolkit/effects/AnimationCurvesCollection.h"
#include "ui/toolkit/objects/GameTools.h"

void SplashTapeAnimation::Reset(bool toFinish) {
  Init();
  GameTools::SetTweensToNull(!toFinish, {tweenWidth, tweenAlpha, labelTweenAlpha});
}

void SplashTapeAnimation::Play(bool reverse) {
  Init();
  object().SetActive(true);
  if (reverse) GameTools::JustPlayTweenAnimationReverse({tweenWidth, tweenAlpha, labelTweenAlpha});
  else GameTools::JustPlayTweenAnimationForward({tweenWidth, tweenAlpha, labelTweenAlpha});
}

void SplashTapeAnimation::Init() {
  if (tweenWidth) return;
  constexpr int kRolledUp = 150;
  constexpr float kSeconds = 0.4f;
  tweenWidth = object().GetOrAdd<TweenWidth>();
  // The width at the first call becomes the full one, so the layout's size must be in place by
  // then.
  tweenWidth->to = tweenWidth->Value();
  // A ribbon 480 wide starts at 150; one of 120 starts at 120 and only fades in.
  tweenWidth->from = std::min(kRolledUp, tweenWidth->to);
  tweenWidth->curve = AnimationCurvesCollection::Jumping();
  tweenAlpha = object().GetOrAdd<TweenAlpha>();
  tweenAlpha->curve = AnimationCurvesCollection::FastToSlow();
  labelTweenAlpha = label->object().GetOrAdd<TweenAlpha>();
  // The label starts to show at 0.4 of 0.4 seconds, which is 0.16.
  labelTweenAlpha->curve = Curve({{0.4f, 0}, {1, 1}});  // not before there is room for it
  tweenAlpha->from = labelTweenAlpha->from = 0;
  tweenWidth->duration = tweenAlpha->duration = labelTweenAlpha->duration = kSeconds;
}
