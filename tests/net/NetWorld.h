#pragma once

#include <string>
#include <vector>

#include <gmock/gmock.h>

#include "ServerWorld.h"
#include "net/Hooks.h"

/// The game without its screens, and a note of what the player would see.
struct NetWorld : ServerWorld {
  std::vector<std::string> told;  // dialogs that showed, and "-" where one went
  Dialog dialog;
  bool isDialogOpen = false;
  int blocked = 0;

  NetWorld() {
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
};
