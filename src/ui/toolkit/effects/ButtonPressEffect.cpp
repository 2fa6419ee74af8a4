/*
 * Tints a button through a colour tween as it is pressed, released or dragged.
 */
#include "ui/toolkit/effects/ButtonPressEffect.h"

#include "engine/layout/Layout.h"
#include "engine/widgets/Tween.h"

LAYOUT_COMPONENT(ButtonPressEffect)

void ButtonPressEffect::OnEnabled() {
  if (!button) {
    button = object().Get<Button>();
    if (!button) return object().Remove(*this);
    // Taken only once, so a later enabling can't mistake the pressed colour for the default.
    defaultColor = button->color;
  }
  UpdateColor(true, defaultColor);
}

void ButtonPressEffect::UpdateColor(bool instant, Color color) {
  if (button) TweenColor::Begin(object(), instant ? 0 : duration, color);
}
