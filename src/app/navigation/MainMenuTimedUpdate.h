#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Countdown.h"

/// Keeps the main menu, its events and sales fresh, and the prices of raids and energy: asks for them every minute,
/// when a sale ends, and whenever the player comes back to the game, except where an answer would disturb the screen.
class MainMenuTimedUpdate : public Component {
public:
  void EveryTimeAction();

  void OnFrame() override;
  void OnPause(bool paused) override;

private:
  static constexpr float main_request_time = 60;  // seconds
  float main_request_timer = main_request_time;
  Countdown nextQuestion;  // for new prices, as the answer may not come
};
