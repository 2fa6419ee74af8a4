#pragma once

#include <chrono>
#include <string>
#include <string_view>

#include "engine/Scene.h"
#include "engine/Widget.h"

/// The game as a test plays it: frames with a set clock, and touches that take the same road as a finger's.
/// Widgets are named by path: "UIMainMenu/chat" is the nearest "chat" below "UIMainMenu".
class World {
public:
  World();
  ~World();

  /// Frames of a 60th of a second.
  World& Run(std::chrono::duration<double> time);
  World& Run(double seconds) { return Run(std::chrono::duration<double>(seconds)); }
  World& Frames(int count);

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

  /// What a player does. The test fails, with the reason, when a player could not do it: the widget isn't there, is
  /// hidden, lies under something else, or nothing on it can be touched.
  World& Tap(std::string_view path);
  World& Press(std::string_view path);  // and holds
  World& Release();
  /// Moves a finger from the widget's middle, in UI units.
  World& Drag(std::string_view path, Vec2 way, double seconds = 0.1);
  World& Type(std::string_view path, std::string_view text);
  World& Back();

  /// What a player reads: the text of a label, of a button, or what was written into an input.
  std::string Text(std::string_view path);
  bool IsShown(std::string_view path);
  Ref<Object> Find(std::string_view path);

  Object& root;  // of the UI

private:
  /// Where a finger has to go for a widget, in pixels; fails the test when it would reach something else.
  Vec2 PlaceOf(std::string_view path);
  Vec2 finger;
};
