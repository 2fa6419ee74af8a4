/*
 * Makes a burst of arrows and clouds, at once or after a delay that OnFrame counts down. The burst
 * is its own object, which starts its tweens in OnStart and is destroyed as they end.
 */
#include "ui/toolkit/effects/once/UpgradeAnima.h"

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"
#include "ui/toolkit/effects/MaterialTweens.h"
#include "ui/toolkit/timers/HideAfter.h"

LAYOUT_COMPONENT(UpgradeAnima)

void UpgradeAnima::Play(float delay) {
  // There is one countdown, so another delayed call before it ends replaces the time left.
  if (delay != 0) curDelay = delay;
  else Layout::Make<UpgradeAnimProcess>(object(), "EffectTemplates", "upgrade_arrows");
}

void UpgradeAnima::OnFrame() {
  if (curDelay <= 0) return;
  curDelay -= static_cast<float>(Clock::Delta());
  if (curDelay <= 0) Play(0);
}

void UpgradeAnimProcess::OnStart() {
  const float seconds = 0.9f * time_scale;
  // Full from a quarter of the time to 0.6 of it, and gone at the end.
  const Curve comesAndGoes({{0, 0}, {0.25f, 1}, {0.6f, 1}, {1, 0}});
  float rise = 130;
  for (const Ref<Object>& one : arrow) {
    TweenPosition::Begin(*one, seconds, one->position + Vec2{0, rise}).curve = AnimationCurvesCollection::FastToSlow();
    TweenAlpha::Begin(*one, seconds, 1).curve = comesAndGoes;
    TweenHighlight::Begin(*one, seconds, 0.7f).curve = AnimationCurvesCollection::Evade();
    // Each arrow rises less than the one before: 130, 110, 90 and so on, which spreads them out.
    rise -= 20;
  }
  for (const Ref<Object>& one : cloud) TweenAlpha::Begin(*one, seconds, 0.6f).curve = comesAndGoes;
  DestroyAfter(object(), seconds);
}
