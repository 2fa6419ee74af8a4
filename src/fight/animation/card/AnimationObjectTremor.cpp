/*
 * Shakes an object about a remembered place in two ways. One picks a random spot whenever its
 * timer runs out and lets a position tween carry the object there; the other prepares repeating
 * tweens once, then starts and stops them. Both set themselves up on first use, so they may be
 * called before creation has run.
 */
#include "fight/animation/card/AnimationObjectTremor.h"

#include <cmath>
#include <numbers>

#include "base/Random.h"
#include "engine/scene/Clock.h"
#include "fight/screen/cards/UIFightCard.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"

void AnimationObjectTremor::Init() {
  // Only the first call records the place: a later one could catch the object in mid-hop and shift
  // its home.
  if (tween) return;
  tween = object().GetOrAdd<TweenPosition>();
  tween->from = start_pos = object().position;
  tween->curve = AnimationCurvesCollection::Normal();
}

void AnimationObjectTremor::Play() {
  Init();
  isPlaying = true;
  timer = 0;
}

void AnimationObjectTremor::Stop() {
  Init();
  isPlaying = false;
  tween->SetEnabled(false);
  object().position = start_pos;
}

void AnimationObjectTremor::OnFrame() {
  timer -= static_cast<float>(Clock::SmoothDelta());
  if (timer > 0 || !isPlaying) return;
  auto angle = static_cast<float>(Random::Between(0, 2 * std::numbers::pi));
  // The square root spreads the spots evenly over a disc of radius power; without it they would
  // crowd the middle.
  auto reach = static_cast<float>(power * std::sqrt(Random::Value()));
  tween->to = start_pos + Vec2{std::cos(angle), std::sin(angle)} * reach;
  tween->duration = timer = delta;
  tween->Restart();
}

void AnimationObjectTremor_v02::Init() {
  if (tween) return;
  fight_card = object().Get<UIFightCard>();
  tween = object().GetOrAdd<TweenPosition>();
  tween->curve = AnimationCurvesCollection::Tremor_v02();
  tween->style = Tween::Style::Loop;
  tween->from = object().position;
  tween_rotation = object().GetOrAdd<TweenRotation>();
  tween_rotation->style = Tween::Style::PingPong;
  tween->duration = tween_rotation->duration = delta;
  // This calls Init again, which returns at once because tween is set, so it must stay below the
  // assignments.
  SetTweenRotation(-3, 3);
}

void AnimationObjectTremor_v02::Rebase() {
  Init();
  // A card may have been given a new place since Init; an object without a card keeps the position
  // it had then.
  if (fight_card) tween->from = fight_card->DefaultPosition();
  tween->to = tween->from + Vec2{0, 2};
}

void AnimationObjectTremor_v02::Play() {
  Rebase();
  tween->PlayForward();
  tween_rotation->PlayForward();
}

void AnimationObjectTremor_v02::Stop() {
  Rebase();
  tween->SetEnabled(false);
  tween_rotation->SetEnabled(false);
  object().position = tween->from;
  object().rotation = {};
}

Routine AnimationObjectTremor_v02::PlayTimeDelta(float time) {
  Play();
  co_await Seconds{time};
  Stop();
}

void AnimationObjectTremor_v02::SetTweenRotation(float from, float to) {
  Init();
  tween_rotation->from = {0, 0, from};
  tween_rotation->to = {0, 0, to};
}
