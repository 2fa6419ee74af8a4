#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

/// Calls its subscribers every frame, in the order in which they were added.
class ExecuteUpdate : public Component {
public:
  using Callback = std::function<void()>;

  /// The number takes the callback off again.
  int Set(Callback callback);
  void Remove(int number);
  void Clear() { callbacks.clear(); }
  void OnFrame() override;

private:
  std::vector<std::pair<int, Callback>> callbacks;
  int added = 0;
};

/// Calls back once after a time of the game. Hiding its object drops what is pending.
class WaitAndExecute : public Component {
public:
  void Set(float delay, std::function<void()> callback);

private:
  Routine Wait(float delay, std::function<void()> callback);
};

/// Where static code runs its routines, so that they outlive the screen that began them.
class StaticRoutineContainer : public Component {
public:
  static StaticRoutineContainer& Instance();
};

/// Keeps objects that come and go often. `make` builds one under the pool's object.
template <class T>
class Pool : public Component {
public:
  std::function<T&(Object& parent)> make;

  static Ref<Pool> Instance() { return instance; }

  /// An idle object, the one that rested longest; it is still hidden.
  virtual Ref<T> Spawn() {
    while (!pooledObjects.empty() && !pooledObjects.front()) pooledObjects.pop_front();  // destroyed meanwhile
    if (pooledObjects.empty()) CreateObjects(1);
    Ref<T> next = pooledObjects.front();
    pooledObjects.pop_front();
    return next;
  }
  virtual void ReturnToPool(Ref<T> used) {
    if (!used) return;
    used->SetActive(false);
    pooledObjects.push_back(used);
  }
  void CreateObjects(int count) {
    for (int i = 0; i < count; ++i) ReturnToPool(Ref<T>(make(object())));
  }

  void OnCreated() override { instance = this; }

private:
  std::deque<Ref<T>> pooledObjects;
  static inline Ref<Pool> instance;
};
