#include <unistd.h>

#include <cstdio>
#include <ctime>
#include <fstream>
#include <iterator>
#include <sstream>
#include <string>

#include "app/startup/MainScene.h"
#include "engine/scene/Scene.h"
#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "engine/system/Memory.h"
#include "engine/system/Sound.h"
#include "engine/system/Window.h"
#include "game/wiring.h"

// How long after the start of the process the game's first picture is there, and what memory it took.
// bench-start FILE.png keeps that picture.

namespace {

/// Seconds since the system began this process.
double Age() {
  std::ifstream file("/proc/self/stat");
  std::string all(std::istreambuf_iterator<char>(file), {});
  std::istringstream rest(all.substr(all.rfind(')') + 2));
  std::string word;
  for (int i = 0; i < 20; ++i) rest >> word;
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9 -
         std::stod(word) / static_cast<double>(sysconf(_SC_CLK_TCK));
}

std::string MostMemory() {
  std::ifstream file("/proc/self/status");
  for (std::string line; std::getline(file, line);)
    if (line.starts_with("VmHWM")) return line;
  return "";
}

}  // namespace

int main(int count, char** words) {
  Files::UseScratchFolders();
  Console::PrintFrom(Console::Kind::Error);
  Memory::KeepAtHand();
  WireGame();
  if (!Window::Open({640, 1136})) Window::Open({640, 1136, true});
  Sound::Open();
  MainScene::Build({.server = "http://127.0.0.1:9"});  // the first picture waits for no answer
  Scene::Step();
  Window::Draw();
  std::printf("first picture after %.2f s, %.2f s of them at work\n%s\n", Age(),
              static_cast<double>(std::clock()) / CLOCKS_PER_SEC, MostMemory().c_str());
  if (count > 1) Window::Save(words[1]);
  Scene::Reset();
  Window::Close();
}
