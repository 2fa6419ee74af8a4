/*
 * Runs a component's switching on and off. SetEnabled and the owning object both end in SwitchOn
 * and SwitchOff, where `on` pairs OnEnabled with OnDisabled and keeps the scene's registration in
 * step.
 */
#include "engine/scene/Component.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"

std::string TypeName(const std::type_info& type) {
  int status = 0;
  std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
  return text ? text.get() : type.name();
}

Component::~Component() { StopRoutines(); }

void Component::SetActive(bool active) { owner->SetActive(active); }

void Component::SetEnabled(bool value) {
  if (enabled == value) return;
  enabled = value;
  if (!owner || !owner->IsActiveInScene()) return;
  if (value) SwitchOn();
  else SwitchOff();
}

bool Component::IsActive() const { return enabled && owner && owner->IsActiveInScene(); }

void Component::StopRoutines() {
  // Stopping one may stop or end others.
  auto present = routines;
  // Holding them all before the first Stop keeps each pointer usable until its Release, even if
  // stopping one routine ends another.
  for (RoutineState* state : present) ++state->holders;
  for (RoutineState* state : present) state->Stop();
  for (RoutineState* state : present) state->Release();
}

void Component::SwitchOn() {
  if (creating) return;  // it adds to its own object, and is enabled when it is done
  if (!created) {
    created = creating = true;
    Guarded(this, "created", [this] { OnCreated(); });
    creating = false;
  }
  // Asked again after OnCreated, which may have disabled the component or hidden or destroyed its
  // object.
  if (on || !IsActive() || !IsAlive()) return;
  on = true;
  Scene::Register(*this);
  Guarded(this, "enabled", [this] { OnEnabled(); });
}

void Component::SwitchOff() {
  if (!on) return;
  // Cleared before the callback, so a SwitchOff from inside OnDisabled returns at once.
  on = false;
  Scene::Unregister(*this);
  if (heard) heard->whileShown.clear();
  Guarded(this, "disabled", [this] { OnDisabled(); });
}
