#include "ui/toolkit/effects/VandrelColorMixer.h"

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(VandrelColorMixer)

void VandrelColorMixer::OnFrame() {
  if (!target || !object().widget()) return;
  auto mix = [](auto a, auto b) { return static_cast<decltype(a)>(a * b / 255); };
  const Color &a = defaultColor, &b = target->color;
  object().widget()->color = {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}
