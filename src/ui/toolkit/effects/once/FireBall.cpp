/*
 * Moves a ball along a tween, then puts its flames out and sets off the explosion. Init gives the
 * path and has to come before Play; the end of the tween leads to OnMoveComplete.
 */
#include "ui/toolkit/effects/once/FireBall.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/timers/HideAfter.h"

LAYOUT_COMPONENT(FireBall)

void FireBall::OnCreated() {
  tween = object().GetOrAdd<TweenPosition>();
  tween->onFinish.Set([this] { OnMoveComplete(); });
  PutOut();
}

void FireBall::Init(Vec2 from, Vec2 to, float duration) {
  tween = object().GetOrAdd<TweenPosition>();
  tween->from = from;
  tween->to = to;
  tween->duration = duration;
  PutOut();
}

void FireBall::Play() {
  tween->Restart();
  for (const Ref<ParticleEffect>& flames : {fire, fireLocal}) {
    flames->object().SetActive(true);
    flames->Play();
  }
}

void FireBall::PutOut() {
  for (const Ref<ParticleEffect>& effect : {explosion, fire, fireLocal}) {
    effect->Stop();
    effect->object().SetActive(false);
  }
}

void FireBall::OnMoveComplete() {
  icon->SetActive(false);
  fire->Stop();
  fireLocal->Stop();
  explosion->object().SetActive(true);
  explosion->Play();
  // The explosion has this half second to be seen. The ball can't be played again after it.
  DestroyAfter(object(), 0.5);
}
