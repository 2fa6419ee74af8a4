#pragma once

#include <algorithm>
#include <chrono>
#include <functional>
#include <string>
#include <thread>

#include "World.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "net/ActionManager.h"
#include "net/wiring.h"
#include "platform/wiring.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

/// A world with a server: taps become real questions over HTTP, and the practice server says what was asked. The set
/// clock runs a few times faster than a real one, so that answers find their time.
class ServerWorld : public World {
public:
  practice::Server server;

  ServerWorld() {
    Files::UseScratchFolders();
    Loc::AddTables("assets/texts");
    Loc::SetLanguage("Russian");
    WirePlatform();
    WireNet();
    StateMachine::Create(root).object().GetOrAdd<ActionManager>();
    HttpStandIn::answer = nullptr;
    Conf::server_api = server.Start();
  }
  ~ServerWorld() { Scene::Reset(); }

  /// A new player, whose session this game has.
  practice::Player& LogIn() {
    practice::Player& player = server.World().NewPlayer();
    Player::token = player.token;
    Player::id = player.id;
    return player;
  }

  ServerWorld& Run(double seconds) {
    RunUntil([] { return false; }, seconds);
    return *this;
  }
  /// False when it doesn't come about within so many seconds of the game.
  bool RunUntil(const std::function<bool()>& condition, double seconds = 30) {
    for (double end = Clock::Real() + seconds; !condition();) {
      if (Clock::Real() >= end) return false;
      Frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return true;
  }
  /// Until everything that was queued is answered.
  bool RunUntilIdle(double seconds = 30) {
    return RunUntil([] { return ActionManager::RequestsInList() == 0 && !ActionManager::RC_current; }, seconds);
  }

  int TimesAsked(std::string_view path) const {
    return static_cast<int>(std::ranges::count(server.AskedPaths(), path));
  }
};
