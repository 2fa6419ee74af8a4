/*
 * Moves a single shaded sprite, held in static members, to just below the panel of the current
 * window. It remembers the current window and the one before, so AdjustToPrevious can go back one
 * step, not through a whole stack. The sprite's collider catches touches meant for what lies
 * behind.
 */
#include "ui/toolkit/dialogs/BackShadow.h"

#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {
constexpr Color kShade = Color::Hex(0x0c1022, 190);
constexpr float kFadeSeconds = 0.15f;
}  // namespace

void BackShadow::OnCreated() {
  my_panel = object().Add<Panel>();
  shadow = object().AddInactiveChild("shadow").Add<Sprite>();
  shadow->SetArt("frames/plain");
  shadow->color = kShade;
  shadow->SetSize(4000, 4000);
  shadow->object().Add<Collider>();
}

void BackShadow::AdjustToRoot(Ref<Object> screen) {
  if (!screen || !screen->IsActive() || !PanelOf<BackShadow>()) return;
  previous_screen = actual_screen;
  if (Ref<Panel> panel = Panel::Of(*screen)) my_panel->depth = panel->depth - 1;
  // Fades in only when it was hidden; passing from one window to another keeps the present shade.
  if (!shadow->object().IsActive()) {
    shadow->SetActive(true);
    shadow->alpha = 0;
    TweenAlpha::Begin(shadow->object(), kFadeSeconds, 1);
  }
  my_panel->object().SetWorldPosition({});
  my_panel->object().scale = {1, 1};
  actual_screen = screen;
}

void BackShadow::AdjustToLower(Ref<Object> screen) {
  if (!screen) return;
  Ref<Panel> lowest;
  for (const Ref<Panel>& panel : screen->GetAllBelow<Panel>(false))
    if (panel != my_panel && (!lowest || panel->depth < lowest->depth)) lowest = panel;
  if (lowest) AdjustToRoot(lowest->object());
}

void BackShadow::AdjustToPrevious() {
  // The argument is a copy, so AdjustToRoot can overwrite previous_screen first. The two windows
  // thereby change places.
  if (previous_screen) AdjustToRoot(previous_screen);
  else Hide();
}

void BackShadow::Hide() {
  actual_screen = previous_screen = nullptr;
  if (!my_panel) return;
  my_panel->depth = 0;
  // At the bottom it would still lie over other things of depth 0.
  GameTools::SetObjActive(shadow, false);
}
