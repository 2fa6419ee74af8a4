/*
 * Zooms the main menu and its background towards a gate while a white light fades in. Both are
 * moved under this object, so that moving and scaling it carries them along frame by frame. A
 * routine waits for the game state to change, then returns them to their parents and fades the
 * light out.
 */
#include "ui/toolkit/effects/UIFlash.h"

#include <algorithm>

#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Sprite.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

/// Light over the whole screen, as yet unseen.
TweenAlpha& MakeFlash(Object& parent) {
  constexpr int kAboveScreens = 6000, kWiderThanAnyScreen = 6000;
  Object& light = parent.AddChild("flash");
  light.Add<Panel>().depth = kAboveScreens;
  Sprite& sprite = light.AddChild("light").Add<Sprite>();
  sprite.SetArt("effects/glow-white");
  sprite.SetSize(kWiderThanAnyScreen, kWiderThanAnyScreen);
  sprite.alpha = 0;
  auto& fade = sprite.object().Add<TweenAlpha>();
  fade.from = 0;
  fade.duration = 0.4f;
  return fade;
}

}  // namespace

void UIFlash::Play(GameState newstate) {
  if (!instance || !instance->InitFlash(newstate)) return;
  instance->StopRoutines();
  instance->Process();
}

bool UIFlash::InitFlash(GameState state) {
  if (state != GameState::Exploration && state != GameState::FightPvP) return false;
  Ref<Object> main_menu = Scene::Find("UIMainMenu"), main_background = Scene::Find("UIMainBackground");
  if (!main_menu || !main_background) return false;
  Ref<Object> target = main_menu->FindBelow(state == GameState::FightPvP ? "arena_btn" : "exploration");
  if (!target) return false;

  // Anything still borrowed from an earlier run must go home first, or this object would be noted
  // as its parent.
  PutBack();
  if (!flash) flash = MakeFlash(object());
  position_difference = target->WorldPosition() * -1;
  for (const Ref<Object>& one : {main_background, main_menu}) {
    objects_for_tunnel.emplace_back(one, one->Parent());
    one->SetParent(object(), true);
  }
  return true;
}

Routine UIFlash::Process() {
  // Read before the wait, so that a change of state during the flash itself is noticed too.
  GameState start_state = StateMachine::State();
  GameTools::PlayTweenAnimationForward(flash->duration, {flash});
  co_await Seconds{flash->duration};
  while (StateMachine::State() == start_state) co_await NextFrame();
  PutBack();
  GameTools::PlayTweenAnimationReverse(flash->duration, {flash});
}

void UIFlash::PutBack() {
  // Scale and place are reset before the children leave, since they keep their world placement and
  // would take the zoom with them. Emptying the list also ends the movement in `OnFrame`.
  object().scale = {1, 1};
  object().position = {};
  for (const auto& [one, parent] : std::exchange(objects_for_tunnel, {}))
    if (one && parent) one->SetParent(*parent, true);
}

void UIFlash::OnFrame() {
  if (!objects_for_tunnel.empty()) TunnelAnimation();
}

void UIFlash::TunnelAnimation() {
  constexpr float kNearer = 4, kSpeed = 5;
  // The cap keeps a slow frame from overshooting: 0.3 seconds would give 1.5.
  float part = std::min(kSpeed * static_cast<float>(Clock::Delta()), 1.f);
  // The move is scaled like the zoom, which brings the gate to the centre: one at x = 100 ends at
  // 4 * 100 - 400 = 0.
  object().SetWorldPosition(Mix(object().WorldPosition(), position_difference * kNearer, part));
  object().scale = Mix(object().scale, Vec2{kNearer, kNearer}, part);
}
