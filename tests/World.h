#pragma once

#include "harness/Driver.h"

/// A stage for the tests of the lower rooms: engine, network and toolkit are wired, there are no screens, and the texts
/// are Russian. A feature is tested in a `GameWorld`.
class World : public Driver {
public:
  World();

  /// A new player of the practice server begins to play.
  void LogIn();

  /// Puts a screen, or any component, on an object of its class's name below the UI root.
  template <class T>
  T& Open() {
    Object& object = root.AddInactiveChild("");
    T& screen = object.Add<T>();
    object.name = screen.ClassName();
    object.name.erase(0, object.name.rfind(':') + 1);
    object.SetActive(true);
    return screen;
  }

  Object& root;  // of the UI
};
