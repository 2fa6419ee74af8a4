#pragma once

#include "tutorial/TutorialBase.h"

/// From the map to the main menu, which the lesson on raids has just unlocked.
class TutorMainMenu : public TutorialBase {
public:
  explicit TutorMainMenu(UITutorial& main);
  void Run() override { FromExplorationToMain(); }

private:
  void OnStateChange(GameState state);
  void FromExplorationToMain();
};
