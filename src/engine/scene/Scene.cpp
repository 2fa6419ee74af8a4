/*
 * Runs a frame in a fixed order and keeps the lists of components that take part in it. Register
 * queues a component for its start and enters it in the frame lists; Unregister empties its places
 * there. Step delivers reports and input, then runs starts, frames, routines and late frames.
 * Errors from component hooks are caught one call at a time, so the rest of the frame still runs.
 */
#include "engine/scene/Scene.h"

#include <exception>
#include <optional>

#include "engine/scene/Clock.h"
#include "engine/scene/Routine.h"
#include "engine/system/Console.h"
#include "engine/widgets/Touch.h"

void FreeTheDestroyed();

namespace {

/// Components that take part in a step of the frame. A place is emptied when its component leaves, and closed up after
/// the step, so that leaving and joining in the middle of it is safe.
struct StepList {
  std::vector<Component*> members;
  int gaps = 0;

  void Add(Component& component, int& index) {
    index = static_cast<int>(members.size());
    members.push_back(&component);
  }
  void Remove(int& index) {
    // A negative index means that the component isn't in this list, so Unregister can call this
    // for both lists.
    if (index < 0) return;
    members[index] = nullptr;
    index = -1;
    ++gaps;
  }
  void Close(int Component::* index) {
    if (gaps == 0) return;
    std::erase(members, nullptr);
    // After A, null, C the list is A, C and C's index goes from 2 to 1; otherwise a later Remove
    // would miss its place.
    for (std::size_t i = 0; i < members.size(); ++i) members[i]->*index = static_cast<int>(i);
    gaps = 0;
  }
};

struct {
  std::unique_ptr<Object> root;
  std::vector<std::function<void()>> everyFrame;
  std::vector<Ref<Component>> starting;
  StepList framing, lateFraming;
  std::optional<bool> pause, focus;
} scene;

void Tell(bool value, void (Component::*hook)(bool), std::string_view what) {
  // Each reference is checked just before its call, since an earlier hook may have destroyed or
  // switched off a later component.
  for (Ref<Component>& component : Scene::Root().GetAllBelow<Component>(false))
    if (component && component->IsActive()) Guarded(component.get(), what, [&] { ((*component).*hook)(value); });
}

}  // namespace

Object& Scene::Root() {
  if (!scene.root) {
    scene.root = std::make_unique<Object>("");
    scene.root->activeInScene = true;
  }
  return *scene.root;
}

Ref<Object> Scene::Find(std::string_view name) {
  if (name.starts_with('/')) return Root().Find(name.substr(1));
  return Root().FindBelow(name);
}

void Scene::Register(Component& component) {
  if (!component.started) {
    // The frame loops skip whatever isn't started, so a component without a start step is marked
    // at once.
    if (component.steps & Component::kStart) scene.starting.emplace_back(component);
    else component.started = true;
  }
  if (component.steps & Component::kFrame) scene.framing.Add(component, component.frameIndex);
  if (component.steps & Component::kLateFrame) scene.lateFraming.Add(component, component.lateFrameIndex);
}

void Scene::Unregister(Component& component) {
  scene.framing.Remove(component.frameIndex);
  scene.lateFraming.Remove(component.lateFrameIndex);
}

void Scene::Step() {
  Clock::Tick();
  // The report is taken out before the hooks run, so one that a pause hook makes is kept for the
  // next frame. Of several reports between two frames only the last is told.
  if (scene.pause) Tell(*std::exchange(scene.pause, std::nullopt), &Component::OnPause, "pause");
  if (scene.focus) Tell(*std::exchange(scene.focus, std::nullopt), &Component::OnFocus, "focus");
  for (std::size_t i = 0; i < scene.everyFrame.size(); ++i) Guarded(nullptr, "the frame's begin", scene.everyFrame[i]);

  Touch::Deliver();

  // One that starts may create others: they start in the same go, before anything has its first frame.
  for (std::size_t i = 0; i < scene.starting.size(); ++i) {
    Component* component = scene.starting[i].get();
    // A component that is off is dropped by the clear below; its started flag stays false, so the
    // next Register queues it again. The flag also skips one that was queued twice.
    if (!component || component->started || !component->on) continue;
    component->started = true;
    Guarded(component, "start", [component] { component->OnStart(); });
  }
  scene.starting.clear();

  // Components that join during the pass lie beyond count and wait for the next frame; those that
  // leave turn null.
  for (std::size_t i = 0, count = scene.framing.members.size(); i < count; ++i)
    if (Component* component = scene.framing.members[i]; component && component->started) {
      try {
        component->OnFrame();
      } catch (...) {
        ReportError(component->ClassName() + "'s frame on " + component->object().Path());
      }
    }
  scene.framing.Close(&Component::frameIndex);

  Routines::Step();

  for (std::size_t i = 0, count = scene.lateFraming.members.size(); i < count; ++i)
    if (Component* component = scene.lateFraming.members[i]; component && component->started)
      Guarded(component, "late frame", [component] { component->OnLateFrame(); });
  scene.lateFraming.Close(&Component::lateFrameIndex);

  Routines::EndFrame();
}

void Scene::Clean() {
  // Coroutines go first: their end still writes to the owner's list of routines, so the owner must
  // exist.
  Routines::Clean();
  FreeTheDestroyed();
}

void Scene::ReportPause(bool paused) { scene.pause = paused; }
void Scene::ReportFocus(bool focused) { scene.focus = focused; }
void Scene::EveryFrame(std::function<void()> step) { scene.everyFrame.push_back(std::move(step)); }

void Scene::Reset() {
  for (Ref<Object>& child : Root().Children())
    if (child) child->Destroy();
  Clean();
  Routines::StopAll();
  scene.starting.clear();
}

void Guarded(const Component* component, std::string_view where, const std::function<void()>& call) {
  try {
    call();
  } catch (...) {
    ReportError(component ? component->ClassName() + " (" + std::string(where) + ") on " + component->object().Path()
                          : std::string(where));
  }
}

// Call it only while an exception is being handled: the bare throw rethrows that one to learn its
// type, and without one it ends the program.
void ReportError(const std::string& where) {
  try {
    throw;
  } catch (const std::exception& error) {
    Console::Exception(error.what(), where);
  } catch (...) {
    Console::Exception("an unknown error", where);
  }
}
