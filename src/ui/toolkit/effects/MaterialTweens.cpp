/*
 * Feeds a tweened number into a sprite's material while it is prepared for drawing. Each step of
 * the tween only stores the mixed value; a hook on the sprite later passes it to the subclass,
 * which writes it under its own key.
 */
#include "ui/toolkit/effects/MaterialTweens.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/widgets/Sprite.h"

LAYOUT_COMPONENT(TweenEmission)
LAYOUT_COMPONENT(TweenHeat)
LAYOUT_COMPONENT(TweenHighlight)

void MaterialTween::OnCreated() {
  Ref<Sprite> sprite = object().Get<Sprite>();
  if (!sprite) return;
  Ref<MaterialTween> self = *this;
  // The earlier hook is kept and runs first, so several of these tweens can share a sprite.
  sprite->onPrepareMaterial = [self, before = sprite->onPrepareMaterial](Material& material) {
    if (before) before(material);
    if (self) self->OnRenderCallback(material);
  };
}

void MaterialTween::Show(float eased, bool) { cur_val = Mix(from, to, std::clamp(eased, 0.f, 1.f)); }

void TweenEmission::OnRenderCallback(Material& material) {
  float light = 255 * Value();
  material.vectors["_EmissionColor"] = {light, light, light, light};
}

void TweenHighlight::OnRenderCallback(Material& material) { material.numbers["_highlight"] = Value(); }

void TweenHeat::OnRenderCallback(Material& material) { material.numbers["_heat"] = Value(); }
