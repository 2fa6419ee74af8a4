/*
 * Plays effects built from templates, and destroys objects after a set time.
 */
#include "ui/toolkit/effects/once/IAnimation.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/timers/HideAfter.h"

LAYOUT_COMPONENT(EffectInitializer)
LAYOUT_COMPONENT(DestroyThisTimed)

void EffectInitializer::Play() {
  Object& copy = Layout::Make(object(), layout, effect);
  copy.position = {};
  copy.SetActive(true);
  // A copy without an IAnimation on its own object is only shown.
  if (Ref<IAnimation> animation = copy.Get<IAnimation>()) animation->Play();
}

void DestroyThisTimed::OnStart() { DestroyAfter(object(), time); }
