#pragma once

#include "tutorial/TutorialBase.h"

/// From the main menu into a first fight in the arena. While it runs, the lobby asks for a bot.
class TutorSecondSquad : public TutorialBase {
public:
  explicit TutorSecondSquad(UITutorial& main);
  void Run() override;
  /// The lesson on league rewards goes with it.
  void Skip() override;

private:
  void ToArena();
};
