#pragma once

#include "tutorial/TutorialBase.h"

/// After the second boss the new shooter gains a level. It hands the open card over to `TutorChangeCard`.
class TutorUpgradeCard2 : public TutorialBase {
public:
  explicit TutorUpgradeCard2(UITutorial& main);
  void Run() override;

private:
  enum Stages { Bought = 1 };

  void OnChangeState(GameState state);
  void OpenCollectionProcess();
  void StepUpgrade();
  void UpgradeFinished();
  void ClosingProcess();
};
