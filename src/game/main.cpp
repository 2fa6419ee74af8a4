#include <cstdio>
#include <cstring>
#include <iostream>
#include <string>
#include <string_view>

#include "app/startup/MainScene.h"
#include "app/startup/ScreenShots.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Sound.h"
#include "engine/system/Window.h"
#include "fight/screen/FightFilm.h"
#include "game/wiring.h"
#include "shell/PanelPool.h"
#include "shell/StateMachine.h"

namespace {

constexpr const char* kUsage =
    "dornvale [--server ADDRESS] [--language ru|en] [--size WIDTHxHEIGHT]\n"
    "  --shot SCREEN FILE  draws one screen into a PNG file, without a window\n"
    "  --gallery FOLDER    draws them all\n"
    "  --states            lists the screens\n"
    "  --screens           lists what the layouts don't place yet\n"
    "  --film FOLDER       plays a fight and draws it once a second\n";

struct CommandLine {
  GameOptions game;
  Window::Options window;
  std::string shot, file, gallery, film;
  bool states = false, screens = false, help = false;

  CommandLine(int count, char** words) {
    for (int i = 1; i < count; ++i) {
      std::string_view word = words[i];
      auto next = [&]() -> std::string { return i + 1 < count ? words[++i] : ""; };
      if (word == "--server") game.server = next();
      else if (word == "--language") game.language = next();
      else if (word == "--size") std::sscanf(next().c_str(), "%dx%d", &window.width, &window.height);
      else if (word == "--shot") shot = next(), file = next();
      else if (word == "--gallery") gallery = next();
      else if (word == "--film") film = next();
      else if (word == "--states") states = true;
      else if (word == "--screens") screens = true;
      else help = true;
    }
  }
  bool IsPlayed() const { return shot.empty() && gallery.empty() && film.empty() && !screens; }
};

int ListStates() {
  for (int state = 0; state < kGameStateCount; ++state) std::cout << NameOf(static_cast<GameState>(state)) << '\n';
  for (const Gallery::Exhibit& exhibit : Gallery::All()) std::cout << exhibit.name << '\n';
  return 0;
}

/// Builds every panel once, so that each layout is read.
int ListUnplaced() {
  for (const std::string& name : PanelPool::AnnouncedNames()) StateMachine::PanelPool()->GetByName(name);
  for (const std::string& mistake : Layout::Mistakes()) std::cout << mistake << '\n';
  for (const std::string& field : Layout::Unplaced()) std::cout << field << '\n';
  return 0;
}

int Shoot(const CommandLine& line) {
  if (!line.film.empty()) return FightFilm::Shoot(line.film) ? 0 : 1;
  if (!line.gallery.empty()) return ScreenShots::SaveAll(line.gallery) == 0 ? 0 : 1;
  for (const Gallery::Exhibit& exhibit : Gallery::All())
    if (exhibit.name == line.shot) return ScreenShots::Save(exhibit, line.file) ? 0 : 1;
  GameState state = GameStateByName(line.shot);
  if (state == GameState::Error && line.shot != "Error") {
    std::cerr << "There is no state \"" << line.shot << "\"; --states lists them.\n";
    return 2;
  }
  return ScreenShots::Save(state, line.file) ? 0 : 1;
}

}  // namespace

int main(int count, char** words) {
  CommandLine line(count, words);
  if (line.help) {
    std::cout << kUsage;
    return 2;
  }

  if (!line.IsPlayed()) {
    Files::UseScratchFolders();
    Clock::SetManual();
    line.window.hidden = true;
  }
  WireGame();
  if (line.states) return ListStates();
  if (!Window::Open(line.window) && !line.window.hidden) {
    std::cerr << "There is no display to play on. --shot draws a screen into a file.\n";
    return 1;
  }
  if (line.IsPlayed()) Sound::Open();
  MainScene::Build(line.game);

  int result = 0;
  if (line.screens) result = ListUnplaced();
  else if (!line.IsPlayed()) result = Shoot(line);
  else Window::Run();
  Scene::Reset();
  Window::Close();
  return result;
}
