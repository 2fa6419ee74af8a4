#pragma once

#include <string>

#include "engine/scene/Component.h"

struct GameOptions {
  std::string server;    // an address that goes before all others
  std::string language;  // "ru", "en"; empty: as the player left it
};

/// The start of the game, on the object of the state machine: settings, services, and the login screen.
class MainScene : public Component {
public:
  explicit MainScene(GameOptions options) : options(std::move(options)) {}

  /// Builds the scene in the order in which its parts need one another, and enters the login screen.
  static void Build(const GameOptions& options);

  void InitMainScene();
  /// The only button of the message for devices that are too weak.
  void RequirementsErrorAndroid();

  void OnCreated() override;
  void OnStart() override;
  void OnPause(bool paused) override;
  void OnDestroyed() override;

private:
  GameOptions options;
};
