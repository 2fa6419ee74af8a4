/*
 * Shows a text for a moment: it spawns the template, sets up its label, and lets one coroutine
 * spring it up to size, then drift and fade it. The object lives for the delay and the duration
 * together, just as long as the coroutine needs.
 */
#include "fight/animation/effects/AnimationFloatingText.h"

#include <algorithm>

#include "fight/animation/Motion.h"
#include "fight/animation/effects/FightEffect.h"

void AnimationFloatingText::Play(Object& target, float time, const std::string& text, std::string_view tag,
                                 float delay) {
  // A quarter of the time goes to the spring: 1 second gives 0.25 of growing and 0.75 of drifting.
  Play(target, tag, text, {.time = time, .scaleTime = time / 4, .delay = delay});
}

void AnimationFloatingText::Play(Object& target, std::string_view tag, const std::string& text, const Look& look) {
  if (!FightEffect::Exists(FightEffect::kTexts, tag)) return;
  Object& object = FightEffect::Spawn(target, FightEffect::kTexts, tag, look.delay + look.time);
  object.position = look.startPos;
  Ref<Label> label = object.Get<Label>();
  if (look.fontSize > 0) label->SetFontSize(look.fontSize);
  label->SetFont(look.fontStyle);
  if (!look.withShadow) label->SetOutline(2);
  label->alpha = 0;
  label->SetText(text);
  object.Add<AnimationFloatingText>().Float(label, look);
}

// The look is a copy in the coroutine's frame, so the lambdas may refer to it after the caller has
// returned.
Routine AnimationFloatingText::Float(Ref<Label> label, Look look) {
  if (look.delay > 0) co_await Seconds{look.delay};
  label->alpha = 1;
  co_await Motion::Play(look.scaleTime, [this, &look](float part) {
    float size = Mix(look.startScale, look.endScale, Motion::Overshoot(part));
    object().scale = {size, size};
  });
  co_await Motion::Play(look.time - look.scaleTime, [this, label, &look](float part) {
    object().position = Mix(look.startPos, look.endPos, Motion::Settle(part));
    // Full until part 0.6, then falling: 0.5 at part 0.8 and 0 at the end.
    label->alpha = std::min(1.f, (1 - part) * 2.5f);
  });
  label->alpha = 0;
}
