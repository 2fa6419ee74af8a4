/*
 * Throws the parts of a shield outwards from their recorded places while they turn and fade. Stop
 * puts the parts back, hidden, for the next Play; the sparks are hidden by OnFrame once they have
 * no life left.
 */
#include "ui/toolkit/effects/once/ShieldExplosionEffect.h"

#include "base/Random.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Tween.h"

LAYOUT_COMPONENT(ShieldExplosionEffect)

void ShieldExplosionEffect::OnCreated() {
  particlesPanel->SetActive(false);
  for (const Ref<Object>& one : part) {
    shieldParts.push_back({one, one->position});
    one->SetActive(false);
  }
}

void ShieldExplosionEffect::OnFrame() {
  if (!particleSystem->HasLife()) particlesPanel->SetActive(false);
}

void ShieldExplosionEffect::Play() {
  Stop();
  Burst();
}

Routine ShieldExplosionEffect::Burst() {
  shieldBase->SetActive(false);
  particlesPanel->SetActive(true);
  particleSystem->Play();
  for (const auto& [one, place] : shieldParts) {
    one->SetActive(true);
    // The place counts from the middle, so it also gives the direction: a part at (10, 0) with
    // factor 3 flies to (30, 0).
    TweenPosition::Begin(*one, duration, place * static_cast<float>(Random::Between(minDistance, maxDistance)));
    TweenRotation::Begin(*one, duration, {0, 0, static_cast<float>(Random::Between(minRotation, maxRotation))});
    TweenAlpha::Begin(*one, duration, 0);
  }
  co_await Seconds{duration};
  Stop();
}

void ShieldExplosionEffect::Stop() {
  StopRoutines();
  for (const auto& [one, place] : shieldParts) {
    // Rewinds turn and alpha too, or the next burst would start with faded parts.
    for (const Ref<Tween>& tween : one->GetAll<Tween>()) tween->ToStart();
    one->position = place;
    one->SetActive(false);
  }
}
