#pragma once

#include <typeindex>
#include <unordered_map>

#include "engine/scene/Object.h"

/// Keeps one request component of each class, on the object "StateMachine" and for as long as the game runs.
class RequestPool : public Component {
public:
  template <class T>
  Ref<T> GetRequest() {
    Ref<Component>& known = request_pool[typeid(T)];
    if (!known) known = object().Add<T>();
    return static_cast<T*>(known.get());
  }

private:
  std::unordered_map<std::type_index, Ref<Component>> request_pool;
};
