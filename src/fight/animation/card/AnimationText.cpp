/*
 * Blends a label's colour and size towards a glow and back, with a strength read from a curve by
 * the time passed. It remembers the colour it last wrote; a different one found on the label was
 * set from outside and becomes the colour to return to.
 */
#include "fight/animation/card/AnimationText.h"

#include "engine/scene/Clock.h"
#include "fight/animation/Motion.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"

void AnimationText::Pulse(Label& label, Color color, float factor, bool fromWhite) {
  auto& pulse = label.object().GetOrAdd<AnimationText>();
  pulse.scale_factor = factor;
  pulse.time = 0.5f;
  pulse.fromWhite = fromWhite;
  pulse.Play(color);
}

void AnimationText::Play(Color color) {
  Widget& label = *object().widget();
  // A pulse begun during another keeps the old resting colour, or the half-glowing one would stay
  // for good.
  if (fromWhite) rest = Color{};
  else if (left <= 0 || label.color != shown) rest = label.color;
  label.color = shown = rest;
  glow = color;
  left = time;
}

void AnimationText::OnFrame() {
  if (left <= 0) return;
  Widget& label = *object().widget();
  if (label.color != shown) rest = label.color;
  left -= static_cast<float>(Clock::SmoothDelta());
  float strength = left > 0 ? std::abs(AnimationCurvesCollection::Tremor().At(1 - left / time)) : 0;
  label.color = shown = Motion::Between(rest, glow, strength);
  float size = Mix(1.f, scale_factor, strength);
  object().scale = {size, size};
}

void AnimationText::Reset() {
  left = 0;
  object().widget()->color = rest = Color{};
  object().scale = {1, 1};
}
