#include "ui/toolkit/effects/UIFlash.h"

#include <algorithm>

#include "engine/scene/Clock.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

void UIFlash::OnCreated() {
  instance = this;
  GameTools::SetTweensToNull(true, {exploration.flash, arena.flash});
}

void UIFlash::Play(GameState newstate) {
  if (!instance) return;
  const Gate& gate = newstate == GameState::FightPvP ? instance->arena : instance->exploration;
  if ((newstate != GameState::FightPvP && newstate != GameState::Exploration) || !gate.target || !gate.flash) return;
  instance->PutBack();
  instance->StopRoutines();
  instance->Process(gate);
}

Routine UIFlash::Process(Gate gate) {
  GameState before = StateMachine::State();
  position_difference = gate.target->WorldPosition() * -1;
  Gather();
  GameTools::PlayTweenAnimationForward(gate.flash->duration, {gate.flash});
  co_await Seconds{gate.flash->duration};
  while (StateMachine::State() == before) co_await NextFrame();
  PutBack();
  GameTools::PlayTweenAnimationReverse(gate.flash->duration, {gate.flash});
}

void UIFlash::Gather() {
  for (const Ref<Object>& one : objects_for_tunnel) {
    old_parents.push_back(one->Parent());
    one->SetParent(object(), true);
  }
}

void UIFlash::PutBack() {
  object().scale = {1, 1};
  object().position = {};
  for (std::size_t i = 0; i < old_parents.size(); ++i)
    if (objects_for_tunnel[i] && old_parents[i]) objects_for_tunnel[i]->SetParent(*old_parents[i], true);
  old_parents.clear();
}

void UIFlash::OnFrame() {
  constexpr float kNearer = 4, kSpeed = 5;
  if (old_parents.empty()) return;
  float part = std::min(kSpeed * static_cast<float>(Clock::Delta()), 1.f);
  object().SetWorldPosition(Mix(object().WorldPosition(), position_difference * kNearer, part));
  object().scale = Mix(object().scale, Vec2{kNearer, kNearer}, part);
}
