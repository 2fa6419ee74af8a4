/*
 * Swells and tints a label for half a second, then restores its colour and a scale of 1. A pulse
 * during another restarts the time on the same component.
 */
#include "fight/animation/AnimationText.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Clock.h"
#include "fight/animation/Motion.h"

void AnimationText::Pulse(Label& label, Color color, float factor) {
  auto& pulse = label.object().GetOrAdd<AnimationText>();
  // Only an idle pulse saves the colour, or a repeated one would keep the half-glowing colour for
  // good.
  if (pulse.left <= 0) pulse.rest = label.color;
  pulse.label = label;
  pulse.glow = color;
  pulse.factor = factor;
  pulse.left = kTime;
}

void AnimationText::OnFrame() {
  if (left <= 0) return;
  left -= static_cast<float>(Clock::SmoothDelta());
  if (left <= 0) return Reset();
  float strength = Motion::ThereAndBack(1 - left / kTime);
  // The full glow is reached at two thirds of the strength, before the full size.
  label->color = Motion::Between(rest, glow, std::min(1.f, strength * 1.5f));
  float size = Mix(1.f, factor, strength);
  object().scale = {size, size};
}

void AnimationText::Reset() {
  if (!label) return;
  left = 0;
  label->color = rest;
  object().scale = {1, 1};
}
