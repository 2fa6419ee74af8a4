/*
 * Every frame it multiplies the widget's starting colour by the current colour of the one it
 * follows.
 */
#include "ui/toolkit/effects/VandrelColorMixer.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/objects/Neighbours.h"

LAYOUT_COMPONENT(VandrelColorMixer)

void VandrelColorMixer::OnStart() {
  if (follows.empty() || !object().widget()) return;
  target = Neighbours::Find(object(), follows).widget();
  defaultColor = object().widget()->color;
}

void VandrelColorMixer::OnFrame() {
  if (!target || !object().widget()) return;
  auto mix = [](auto a, auto b) { return static_cast<decltype(a)>(a * b / 255); };
  // Mixing starts from the stored colour, since using the widget's present one would darken it
  // further each frame.
  const Color &a = defaultColor, &b = target->color;
  object().widget()->color = {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}
