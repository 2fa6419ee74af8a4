/*
 * Runs two overlapping sequences of appearing, rising and fading. Play resets everything, starts
 * both glows and then the two routines; the second one ends the whole effect through Stop. With
 * the default times the second line starts at 0.3 seconds, is full at 0.9 and is hidden at 1.9.
 */
#include "ui/toolkit/effects/once/LevelUpEffect.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"

LAYOUT_COMPONENT(LevelUpEffect)

namespace {

constexpr Vec2 kRise{0, 60};

void Appear(Object& part, float seconds) { TweenAlpha::Begin(part, seconds, 1); }
// Plays back the tween that Appear began, so it needs Appear first and takes just as long.
void Fade(Object& part) { part.Get<TweenAlpha>()->PlayReverse(); }
void Rise(Object& part, float seconds) {
  TweenPosition::Begin(part, seconds, part.position + kRise).curve = AnimationCurvesCollection::FastToSlow();
}

}  // namespace

void LevelUpEffect::OnCreated() {
  for (const Ref<Object>& part : {line0, line1, backdrop0, backdrop1}) {
    initPositions.emplace_back(part, part->position);
    part->SetActive(false);
  }
}

void LevelUpEffect::Play() {
  // Rise counts from the present position, so without this reset each Play would start 60 higher.
  Stop();
  for (const auto& [part, place] : initPositions) part->SetActive(true);
  particles->Play();
  for (const Ref<Object>& backdrop : {backdrop0, backdrop1}) {
    Appear(*backdrop, duration0);
    // Twice the time, so that the part keeps rising while it fades.
    Rise(*backdrop, 2 * duration0);
    backdrop->scale = {0.5f, 0.5f};
    TweenScale::Begin(*backdrop, duration0, {1, 1});
  }
  PlayFirst();
  PlaySecond();
}

Routine LevelUpEffect::PlayFirst() {
  Appear(*line0, duration0);
  Rise(*line0, 2 * duration0);
  co_await Seconds{duration0};
  PlayBackFirst();
}

void LevelUpEffect::PlayBackFirst() {
  Fade(*line0);
  Fade(*backdrop0);
}

Routine LevelUpEffect::PlaySecond() {
  co_await Seconds{pause};
  Appear(*line1, duration1);
  Rise(*line1, 2 * duration1);
  co_await Seconds{duration1};
  PlayBackSecond();
}

Routine LevelUpEffect::PlayBackSecond() {
  Fade(*line1);
  Fade(*backdrop1);
  // Has to outlast the fades of the line and its glow, or Stop would cut them off.
  co_await Seconds{1};
  Stop();
}

void LevelUpEffect::Stop() {
  StopRoutines();
  for (const auto& [part, place] : initPositions) {
    TweenPosition::Begin(*part, 0, place);
    TweenAlpha::Begin(*part, 0, 0);
    part->SetActive(false);
  }
}
