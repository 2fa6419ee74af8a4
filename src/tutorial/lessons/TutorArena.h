#pragma once

#include "tutorial/TutorialBase.h"

/// After the first fight in the arena: the reward of a league.
class TutorArena : public TutorialBase {
public:
  explicit TutorArena(UITutorial& main);
  void Run() override;

private:
  void OpenLeagueReward();
};
