#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// The tree of all objects and the order of a frame: clocks, pause and focus, touches and keys, each component's
/// frame, waiting routines, late frames; then the picture is drawn and what was destroyed is freed.
class Scene {
public:
  /// The top of the tree; always active.
  static Object& Root();

  /// An object by its name anywhere in the scene, inactive ones included; "/a/b" starts at the top.
  static Ref<Object> Find(std::string_view name);
  /// The first component of a class, inactive ones included.
  template <class T>
  static Ref<T> FindComponent() {
    return Root().GetBelow<T>();
  }

  /// One frame of the game's logic.
  static void Step();
  /// After drawing: frees what was destroyed since.
  static void Clean();

  /// The device went to sleep or woke; the game lost or got the focus. Told at the next frame.
  static void ReportPause(bool paused);
  static void ReportFocus(bool focused);

  /// Work of the engine's own that belongs to the start of each frame, after the clocks: input, transfers.
  static void EveryFrame(std::function<void()> step);

  /// Destroys everything; for tests and the end of the game.
  static void Reset();

private:
  friend class Object;
  friend class Component;

  static void Register(Component& component);
  static void Unregister(Component& component);
};

/// Runs one call of the game's code: an error ends it, is reported with where it happened, and the loop goes on.
void Guarded(const Component* component, std::string_view where, const std::function<void()>& call);
/// Reports the error that is being handled, with where it happened.
void ReportError(const std::string& where);
