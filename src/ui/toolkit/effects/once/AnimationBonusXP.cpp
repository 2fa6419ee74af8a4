/*
 * Shows a badge made from a template, which pops up, fades and is destroyed.
 */
#include "ui/toolkit/effects/once/AnimationBonusXP.h"

#include "engine/layout/Layout.h"
#include "engine/widgets/Particles.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"
#include "ui/toolkit/timers/HideAfter.h"

void AnimationBonusXP::ShowTripleXP(Object& target, Vec2 position, float size) {
  Object& copy = Layout::Make(target, "EffectTemplates", "triple_xp");
  copy.position = position;
  copy.scale = {size, size};
  copy.GetBelow<ParticleEffect>()->Play();
  TweenScale::Begin(*copy.Find("badge"), 0.3f, {1, 1}).curve = AnimationCurvesCollection::Jumping();
  // The fade ends at 0.75 + 0.25 = 1 second, just when the copy is destroyed, so these times
  // belong together.
  TweenAlpha::Begin(copy, 0.25f, 0).delay = 0.75f;
  DestroyAfter(copy, 1);
}
