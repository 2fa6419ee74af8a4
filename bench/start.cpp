#include <unistd.h>

#include <cstdio>
#include <ctime>
#include <fstream>
#include <iterator>
#include <sstream>
#include <string>

#include "engine/scene/Scene.h"
#include "engine/system/Window.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

// How long after the start of the process the first picture is there, and what memory it took.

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

std::string Memory() {
  std::ifstream file("/proc/self/status");
  for (std::string line; std::getline(file, line);)
    if (line.starts_with("VmHWM")) return line;
  return "";
}

void Add(Object& parent, const char* art, const char* text, float y, int width, int height) {
  Object& object = parent.AddChild(art);
  object.position.y = y;
  auto& sprite = object.Add<Sprite>();
  sprite.SetArt(art);
  sprite.SetSize(width, height);
  auto& label = object.AddChild("text").Add<Label>();
  label.SetSize(width - 40, height);
  label.SetOutline(2);
  label.SetText(text);
}

}  // namespace

int main() {
  if (!Window::Open({640, 1136})) Window::Open({640, 1136, true});
  Object& root = Scene::Root().AddChild("UI Root");
  root.Add<UIRoot>();
  Add(root, "backgrounds/menu", "", 0, 640, 1136);
  Add(root, "frames/window", "Добро пожаловать!", 0, 520, 440);
  Add(root, "frames/title", "Вход в игру", 220, 340, 60);
  Add(root, "frames/button-green", "Играть", -120, 240, 74);
  Add(root, "frames/button-grey", "Язык", -220, 240, 74);
  Scene::Step();
  Window::Draw();
  std::printf("first picture after %.2f s, %.2f s of them at work\n%s\n", Age(),
              static_cast<double>(std::clock()) / CLOCKS_PER_SEC, Memory().c_str());
}
