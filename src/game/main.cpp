/*
 * Reads the command line, wires the game, opens the window and runs the scene until the window's
 * loop returns. The exit code is 0 after a normal run, 1 without a display and 2 when the usage
 * was printed.
 */
#include <cstdio>
#include <iostream>
#include <string>
#include <string_view>

#include "app/startup/MainScene.h"
#include "engine/scene/Scene.h"
#include "engine/system/Console.h"
#include "engine/system/Memory.h"
#include "engine/system/Sound.h"
#include "engine/system/Window.h"
#include "game/wiring.h"

namespace {

constexpr const char* kUsage =
    "dornvale [--server ADDRESS] [--language ru|en] [--size WIDTHxHEIGHT]\n"
    "  --verbose  prints the game's log and warnings, not only errors\n";

struct CommandLine {
  GameOptions game;
  Window::Options window;
  bool verbose = false, help = false;

  CommandLine(int count, char** words) {
    for (int i = 1; i < count; ++i) {
      std::string_view word = words[i];
      // Takes the following word and steps over it, so the loop doesn't read it as an option; at
      // the end of the line it gives an empty text.
      auto next = [&]() -> std::string { return i + 1 < count ? words[++i] : ""; };
      if (word == "--server") game.server = next();
      else if (word == "--language") game.language = next();
      else if (word == "--size") std::sscanf(next().c_str(), "%dx%d", &window.width, &window.height);
      else if (word == "--verbose") verbose = true;
      else help = true;
    }
  }
};

}  // namespace

int main(int count, char** words) {
  CommandLine line(count, words);
  if (line.help) {
    std::cout << kUsage;
    return 2;
  }
  // Set before the wiring, so that its messages are already filtered.
  if (!line.verbose) Console::PrintFrom(Console::Kind::Error);

  Memory::KeepAtHand();
  // The hooks must be in place before the scene is built.
  WireGame();
  if (!Window::Open(line.window)) {
    std::cerr << "There is no display to play on (--verbose says why). ./play --shot draws a screen into a file.\n";
    return 1;
  }
  Sound::Open();
  MainScene::Build(line.game);
  Window::Run();
  // The scene goes while the window is still open.
  Scene::Reset();
  Window::Close();
  return 0;
}
