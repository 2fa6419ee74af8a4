#pragma once

#include <algorithm>
#include <string>

#include "World.h"
#include "app/services/SocialPlatforms.h"
#include "app/startup/MainScene.h"
#include "app/startup/SceneLoader.h"
#include "app/wiring.h"
#include "engine/widgets/Controls.h"
#include "platform/StandIn.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "screens/menu/hub/wiring.h"
#include "screens/menu/login/wiring.h"
#include "screens/menu/settings/wiring.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/wiring.h"
#include "text/VUI_Localization.h"

/// A device on which the game is started, with a server that knows nobody yet.
struct Phone : World {
  practice::Game& game = server.Practice().World();

  Phone() {
    WireApp();
    WireLogin();
    WireSettings();
    WireMenu();
    WireShop();
    VUI_Localization::calls.storedLanguage = [] { return 1; };  // Russian
    root.AddChild("Audio").Add<AudioManager>();
    root.AddChild("Scenes").Add<SceneLoader>();
    root.AddChild("Accounts").Add<SocialPlatformsController>();
  }
  void StartGame() { StateMachine::Instance()->object().Add<MainScene>(GameOptions{.server = "http://game.test"}); }
  bool IsInTheGameWithin(double seconds) {
    for (; seconds > 0 && StateMachine::State() != GameState::MainMenu; seconds -= 0.5) Run(0.5);
    return StateMachine::State() == GameState::MainMenu;
  }
  /// In the game, at the settings.
  void OpenSettings() {
    StartGame();
    IsInTheGameWithin(20);
    StateMachine::SetState(GameState::MainMenuSettings);
    Run(1);
  }
  /// In place of what is written there.
  Phone& Write(std::string_view path, std::string_view text) {
    Find(path)->Get<TextInput>()->SetText("");
    Type(path, text);
    return *this;
  }
  practice::Player& player() { return game.Hero(); }
  long Asked(const std::string& path) { return std::ranges::count(server.asked, path); }
  std::string Hint() { return Text("help_text/label"); }
  bool IsDialogOpen() { return IsShown("UICommonDialog/panel_root"); }
  /// One that the player has to answer.
  void WaitForQuestion() {
    for (int i = 0; i < 60 && !IsShown("UICommonDialog/button_1"); ++i) Run(0.5);
  }

  /// A character that was saved with the phone's game account on another device.
  practice::Player& SavedCharacter() {
    StandIn::SetOutcome("game_services", StandIn::Outcome::Success);
    practice::Player& saved = game.NewPlayer();
    saved.name = "Кирион";
    saved.level = 7;
    saved.language = "RU";
    saved.saved = true;
    saved.accounts["googleId"] = "desktop-player";
    return saved;
  }
};
