#pragma once

#include <string>
#include <vector>

#include <gmock/gmock.h>

#include "World.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

/// The game without its screens, and a note of what the player would see.
struct NetWorld : World {
  std::vector<std::string> told;  // dialogs that showed, and "-" where one went
  Dialog dialog;
  bool isDialogOpen = false;
  int blocked = 0;

  NetWorld() {
    server.Practice();
    server.delay = 0.01;
    NetHooks::windows.showDialog.Replace([this](const Dialog& next) {
      dialog = next;
      isDialogOpen = true;
      told.push_back(next.text);
    });
    NetHooks::windows.hideDialog.Replace([this] {
      if (isDialogOpen) told.push_back("-");
      isDialogOpen = false;
    });
    NetHooks::windows.openDialog.Replace([this] { return isDialogOpen ? dialog.type : ""; });
    NetHooks::windows.blockScreen.Replace([this](bool on) { blocked += on ? 1 : -1; });
    NetHooks::answers.player.Replace([](const JSONObject& user) {
      if (user.ContainsKey("id")) Player::id = user.GetLong("id");
    });
  }
  ~NetWorld() { Scene::Reset(); }

  /// A new player, whose session this game has.
  practice::Player& LogIn() {
    practice::Player& player = server.Practice().World().NewPlayer();
    Player::token = player.token;
    Player::id = player.id;
    return player;
  }
};
