#pragma once

#include <chrono>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Scene.h"
#include "engine/widgets/Widget.h"
#include "practice/Options.h"
#include "practice/Question.h"

namespace practice {
class Server;
}

/// What the game asks its server, and what it is told. Nothing goes over a network.
class TestServer {
public:
  std::vector<std::string> asked;             // "/api/chat", the oldest first
  std::vector<practice::Question> questions;  // the same with all that was sent
  double delay = 0;                           // seconds that each answer takes

  /// Says this to every question to a path from now on; `Next` only to the next one, and several wait in a row.
  /// What no test has an answer for gets "{}" or, once a player is logged in, the practice server's answer.
  void Answer(const std::string& path, std::string json) { standing[path] = std::move(json); }
  void Next(const std::string& path, std::string json) { waiting[path].push_back(std::move(json)); }
  /// The next question breaks off on its way.
  void NextIsLost(const std::string& path) { Next(path, ""); }

  /// A whole game behind the answers: its players may be changed.
  practice::Server& Practice(practice::Options options = {});

  TestServer();
  ~TestServer();

private:
  std::map<std::string, std::string> standing;
  std::map<std::string, std::deque<std::string>> waiting;
  std::unique_ptr<practice::Server> practice;
};

/// The game as a test plays it: frames with a set clock, touches that take the same road as a finger's, texts in
/// Russian. The lower rooms are wired, up to the toolkit; a test wires the feature that it is about. Widgets are named
/// by path: "UIMainMenu/chat" is the nearest "chat" below "UIMainMenu".
class World {
public:
  World();
  ~World();

  /// Frames of a 60th of a second.
  World& Run(std::chrono::duration<double> time);
  World& Run(double seconds) { return Run(std::chrono::duration<double>(seconds)); }
  World& Frames(int count);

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
  TestServer server;

private:
  /// Where a finger has to go for a widget, in pixels; fails the test when it would reach something else.
  Vec2 PlaceOf(std::string_view path);
  Vec2 finger;
};
