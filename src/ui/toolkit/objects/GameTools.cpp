/*
 * Helpers that switch objects, drive groups of tweens and limit numbers. The Play functions
 * without a time or curve fill in the shared defaults and pass on to the fullest overload, which
 * writes both into the tweens and restarts them. They hold no state of their own; what they set
 * stays in the tweens.
 */
#include "ui/toolkit/objects/GameTools.h"

namespace {

// Overwrites each tween's own settings for good, so a later JustPlay call runs with these values.
void Set(const Curve& curve, float seconds, const GameTools::Tweens& tweens) {
  for (const Ref<Tween>& tween : tweens) {
    tween->duration = seconds;
    tween->curve = curve;
  }
}

}  // namespace

float GameTools::GetAnimationSpeed(AnimationSpeed speed) {
  switch (speed) {
    case AnimationSpeed::slow: return anim_duration_const_slow;
    case AnimationSpeed::medium: return anim_duration_const_medium;
    case AnimationSpeed::immediate: return 0.01f;
    // Covers fast as well, which thus takes 0.25 seconds.
    default: return anim_duration_const;
  }
}

void GameTools::SetObjActive(Object* object, bool active) {
  if (object && object->IsActive() != active) object->SetActive(active);
}

void GameTools::PlayTweenAnimationForward(const Curve& curve, float seconds, const Tweens& tweens) {
  Set(curve, seconds, tweens);
  JustPlayTweenAnimationForward(tweens);
}
void GameTools::PlayTweenAnimationForward(float seconds, const Tweens& tweens) {
  PlayTweenAnimationForward(Curves::Get("Normal"), seconds, tweens);
}
void GameTools::PlayTweenAnimationForward(const Tweens& tweens) {
  PlayTweenAnimationForward(anim_duration_const, tweens);
}

void GameTools::PlayTweenAnimationReverse(const Curve& curve, float seconds, const Tweens& tweens) {
  Set(curve, seconds, tweens);
  JustPlayTweenAnimationReverse(tweens);
}
void GameTools::PlayTweenAnimationReverse(float seconds, const Tweens& tweens) {
  PlayTweenAnimationReverse(Curves::Get("Normal"), seconds, tweens);
}
void GameTools::PlayTweenAnimationReverse(const Tweens& tweens) {
  PlayTweenAnimationReverse(anim_duration_const, tweens);
}

void GameTools::JustPlayTweenAnimationForward(const Tweens& tweens) {
  for (const Ref<Tween>& tween : tweens) tween->Restart(true);
}
void GameTools::JustPlayTweenAnimationReverse(const Tweens& tweens) {
  for (const Ref<Tween>& tween : tweens) tween->Restart(false);
}
void GameTools::ProgressTweenAnimationForward(const Tweens& tweens) {
  for (const Ref<Tween>& tween : tweens) tween->PlayForward();
}
void GameTools::ProgressTweenAnimationReverse(const Tweens& tweens) {
  for (const Ref<Tween>& tween : tweens) tween->PlayReverse();
}

void GameTools::SetTweensToNull(bool is_to_start, const Tweens& tweens) {
  SetTweensToFactor(is_to_start ? 0 : 1, tweens);
}
void GameTools::SetTweensToFactor(float factor, const Tweens& tweens) {
  for (const Ref<Tween>& tween : tweens) {
    // Sets the position, shows it, then disables the tween so that it doesn't run on from there.
    tween->SetFactor(factor);
    tween->Sample(factor, true);
    tween->SetEnabled(false);
  }
}

float GameTools::GetValueBetween(float value, float min, float max) {
  // Checking the bounds first also avoids a division by zero: with both at 5, a value of 5 gives 0
  // and 6 gives 1. Between 2 and 6, a value of 3 gives 0.25.
  if (value <= min) return 0;
  return value >= max ? 1 : (value - min) / (max - min);
}

float GameTools::ValueLimits(float value, float min, float max) {
  // Stays in the value's own units: 12 within 0 and 10 gives 10.
  if (value <= min) return min;
  return value >= max ? max : value;
}
