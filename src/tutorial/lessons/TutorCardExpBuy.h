#pragma once

#include "tutorial/TutorialBase.h"

/// After the sixth boss: three trainings of one card, which the narrator pays for.
class TutorCardExpBuy : public TutorialBase {
public:
  explicit TutorCardExpBuy(UITutorial& main);
  void Run() override;

private:
  enum Stages { Begun = 1, ShopOpened, SilverGiven, Trained };

  void RunToTrainingSection();
  void RunSecond();
  void TrainThreeTimes();
  void RunReturnToExploration();
  void RunGiveFinalReward();
};
