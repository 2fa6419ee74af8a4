/*
 * Swings a hammer forward and back with two tweens of equal length. The end of the forward turn
 * calls OnImpact, which shows the sparks and starts PlayReverse; that waits, swings back and hides
 * everything through Stop.
 */
#include "ui/toolkit/effects/once/HammerEffect.h"

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(HammerEffect)

void HammerEffect::OnCreated() {
  particlesPanel->SetActive(false);
  tweenPos = mainPanel->GetOrAdd<TweenPosition>();
  tweenPos->from = mainPanel->position;
  tweenPos->to = mainPanel->position + Vec2{-20, -30};
  tweenRot = mainPanel->GetOrAdd<TweenRotation>();
  tweenRot->from = mainPanel->rotation;
  tweenRot->to = {0, 0, 90};
  tweenPos->curve = tweenRot->curve = Curve({{0, 0, 0, 0}, {1, 1, 3, 0}});
  tweenRot->onFinish.Set([this] { OnImpact(); });
  ShowBlurred(true);
}

void HammerEffect::Play() {
  // A back swing left from an earlier Play would otherwise hide the hammer in the middle of this
  // one.
  StopRoutines();
  isReverse = false;
  mainPanel->SetActive(true);
  particlesPanel->SetActive(false);
  tweenPos->duration = tweenRot->duration = duration;
  tweenPos->PlayForward();
  tweenRot->PlayForward();
}

void HammerEffect::OnImpact() {
  ShowBlurred(isReverse);
  isReverse = !isReverse;
  // The turn finishes twice. After the forward swing the flag has just become true and the sparks
  // follow; after the back swing it is false again and nothing more is started.
  if (!isReverse) return;
  particlesPanel->SetActive(true);
  particles->Play();
  PlayReverse();
}

Routine HammerEffect::PlayReverse() {
  co_await Seconds{impactDuration};
  tweenPos->PlayReverse();
  tweenRot->PlayReverse();
  co_await Seconds{duration};
  Stop();
}

void HammerEffect::Stop() {
  ShowBlurred(true);
  mainPanel->SetActive(false);
  particlesPanel->SetActive(false);
}

void HammerEffect::ShowBlurred(bool isBlurred) {
  blurredHammer->SetActive(isBlurred);
  normalHammer->SetActive(!isBlurred);
}
