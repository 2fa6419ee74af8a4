#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Object.h"

/// Asks the player whether to leave the game. The back key opens it over the main menu, and closes it too.
class UIMainMenuExitGame : public Component {
public:
  FIELDS(UIMainMenuExitGame, OnOk, OnClose)

  void OnOk();
  void OnClose();
};
