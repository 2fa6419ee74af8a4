#pragma once

#include <chrono>
#include <concepts>
#include <functional>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/scene/Scene.h"
#include "engine/widgets/Widget.h"
#include "harness/Problems.h"
#include "harness/TestServer.h"

/// A player's eyes and fingers for a program: frames on a set clock, and touches that take the same road as real ones.
/// Widgets are named by path: "UIMainMenu/chat" is the nearest "chat" below "UIMainMenu". What a player could not do is
/// reported to `Problems` with the reason: the widget isn't there, is hidden, or lies under something else.
class Driver {
public:
  using Condition = std::function<bool()>;
  using Where = std::source_location;
  static constexpr double kFrame = 1.0 / 60;

  /// A widget, and the line that wants it: a problem with it is told for that line.
  struct Path : std::string_view {
    template <std::convertible_to<std::string_view> Text>
    Path(const Text& text, Where where = Where::current()) : std::string_view(text), where(where) {}
    Where where;
  };

  Driver();
  ~Driver();

  Driver& Frames(int count, double secondsEach = kFrame);
  Driver& Run(double seconds);
  Driver& Run(std::chrono::duration<double> time) { return Run(time.count()); }
  /// It is a problem when the condition doesn't come true within so many seconds of the game.
  bool RunUntil(const Condition& condition, double seconds = 60, Where where = Where::current());
  bool RunUntilShown(Path path, double seconds = 30);
  /// Until every queued request is answered.
  bool RunUntilIdle(double seconds = 30, Where where = Where::current());
  /// The same as `RunUntil` for what need not happen.
  [[nodiscard]] bool HappensWithin(double seconds, const Condition& condition);

  Driver& Tap(Path path);
  Driver& Press(Path path);  // and holds
  Driver& Release();
  /// Moves a finger from the widget's middle, in UI units.
  Driver& Drag(Path path, Vec2 way, double seconds = 0.1);
  /// Onto the middle of another widget.
  Driver& DragTo(Path path, Path target, double seconds = 0.3);
  /// `Type` adds to what is written there, `Write` takes its place.
  Driver& Type(Path path, std::string_view text);
  Driver& Write(Path path, std::string_view text);
  Driver& Back();
  /// The same by places on the screen, in pixels.
  Driver& PressAt(Vec2 pixel);
  Driver& MoveTo(Vec2 pixel, double seconds);

  /// What a player reads: the text of a label, of a button, or what was written into an input.
  std::string Text(Path path);
  bool IsShown(std::string_view path);
  Ref<Object> Find(std::string_view path);

  /// Of the UI.
  Object& Root() { return UIRoot::First()->object(); }
  /// Puts a screen, or any component, on an object of its class's name below the UI root.
  template <class T>
  T& Open() {
    Object& object = Root().AddInactiveChild("");
    T& screen = object.Add<T>();
    object.name = screen.ClassName();
    object.name.erase(0, object.name.rfind(':') + 1);
    object.SetActive(true);
    return screen;
  }

  TestServer server;
  std::function<void()> afterFrame;

private:
  /// Where a finger has to go for a widget, in pixels.
  Vec2 PlaceOf(Path path);
  Ref<Object> Require(Path path);

  Vec2 finger;
};
