#pragma once

#include <functional>
#include <stdexcept>
#include <string>

#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"

/// What lives over all screens and outlasts them: the common dialog, the hint bubble, offers, the shadow. A feature
/// announces its own in its `wiring.cpp`; each is built below the UI root when it is first asked for.
class Overlays {
public:
  template <class T>
  static void Announce() {
    AnnounceByName(TypeName(typeid(T)), [](Object& object) -> Component& { return object.Add<T>(); });
  }

  /// None when nobody announced it or there is no UI yet.
  template <class T>
  static Ref<T> Get() {
    Ref<Component> found = GetByName(TypeName(typeid(T)));
    return found ? Ref<T>(dynamic_cast<T*>(found.get()), found.get()) : nullptr;
  }
  /// Without building it.
  template <class T>
  static Ref<T> GetBuilt() {
    return IsBuilt(TypeName(typeid(T))) ? Get<T>() : nullptr;
  }
  static Ref<Component> GetByName(const std::string& name);
  static bool IsBuilt(const std::string& name);

private:
  static void AnnounceByName(const std::string& name, std::function<Component&(Object&)> build);
};

/// The one component of its class in the scene, hidden ones included; an announced overlay is built for it.
template <class T>
class Singleton : public Component {
public:
  static T& Instance() {
    if (!_instance) _instance = Scene::FindComponent<T>();
    if (!_instance) _instance = Overlays::Get<T>();
    if (!_instance) {
      std::string name = TypeName(typeid(T));
      throw std::logic_error("Singleton " + name.substr(name.rfind(':') + 1) + " not found on the scene");
    }
    return *_instance;
  }

private:
  static inline Ref<T> _instance;
};
