#pragma once

#include <string>

#include "GameWorld.h"
#include "app/hud/Hooks.h"
#include "engine/widgets/Controls.h"
#include "platform/StandIn.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"
#include "text/VUI_Localization.h"
#include "tutorial/TutorialHistory.h"

/// A game that has not been started, with a server that knows nobody yet.
struct Phone : GameWorld {
  Phone() : GameWorld("new", {.start = false}) {
    // Whoever plays here has won the first fight and had all lessons, and so begins in the menu.
    server.Answer("/api/pvp/bosses", R"({"bosses": [{"bossId": 3, "stars": 3, "chapter": 1}]})");
    HudHooks::tutorial.setProgress.Replace([](int, int) { TutorialHistory::LoadTutorialStage(16, 99, false); });
  }

  /// In the game, at the settings.
  void OpenSettings() {
    Start().Tap("CommonPanelHeader/button_settings");
    RunUntilState(GameState::MainMenuSettings);
    Settle();
  }
  practice::Player& player() { return Practice().Hero(); }
  std::string Hint() { return Text("help_text/label"); }
  bool IsDialogOpen() { return IsShown("UICommonDialog/panel_root"); }
  /// One that the player has to answer.
  void WaitForQuestion() { RunUntilShown("UICommonDialog/button_1"); }

  /// A character that was saved with the phone's game account on another device.
  practice::Player& SavedCharacter() {
    StandIn::SetOutcome("game_services", StandIn::Outcome::Success);
    practice::Player& saved = Practice().NewPlayer();
    saved.name = "Кирион";
    saved.level = 7;
    saved.language = "RU";
    saved.saved = true;
    saved.accounts["googleId"] = StandIn::AccountAt("player");
    return saved;
  }
};
