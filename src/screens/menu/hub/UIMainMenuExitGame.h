#pragma once

#include "engine/layout/Fields.h"
#include "shell/BackKey.h"

/// Asks the player whether to leave the game. The back key opens it over the main menu, and closes it too.
class UIMainMenuExitGame : public Component {
public:
  FIELDS(UIMainMenuExitGame, OnOk, OnClose)

  void OnOk();
  void OnClose();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

private:
  HardButtonsController::BackAction backAction;
};
