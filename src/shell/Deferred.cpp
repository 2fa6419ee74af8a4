/*
 * Runs callbacks on every frame or once after a delay, and gives static code an object to run
 * routines on.
 */
#include "shell/Deferred.h"

#include "engine/scene/Scene.h"
#include "shell/StateMachine.h"

int ExecuteUpdate::Set(Callback callback) {
  callbacks.emplace_back(++added, std::move(callback));
  return added;
}

void ExecuteUpdate::Remove(int number) {
  std::erase_if(callbacks, [number](const auto& entry) { return entry.first == number; });
}

void ExecuteUpdate::OnFrame() {
  // The loop runs over a copy, because a callback may add or remove entries and invalidate the
  // iterators. One removed during this frame may still be called in it; one added waits for the
  // next.
  auto present = callbacks;
  for (const auto& [number, callback] : present) callback();
}

void WaitAndExecute::Set(float delay, std::function<void()> callback) {
  if (callback) Wait(delay, std::move(callback));
}

Routine WaitAndExecute::Wait(float delay, std::function<void()> callback) {
  co_await Seconds{delay};
  callback();
}

StaticRoutineContainer& StaticRoutineContainer::Instance() {
  static Ref<StaticRoutineContainer> instance;
  if (!instance) {
    Ref<StateMachine> machine = StateMachine::Instance();
    Object& parent = machine ? machine->object() : Scene::Root();
    instance = parent.AddChild("StaticRoutineContainer").Add<StaticRoutineContainer>();
  }
  return *instance;
}
