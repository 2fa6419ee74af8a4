#pragma once

#include "tutorial/TutorialBase.h"

/// After the first boss the knight gains a level. In the next fight: the three moves of round 1, and the auto fight.
class TutorUpgradeCard : public TutorialBase {
public:
  explicit TutorUpgradeCard(UITutorial& main);
  void Run() override;

private:
  enum Stages { Bought = 1, CollectionDone = 3 };

  void OnChangeState(GameState state);
  void OnMap(GameState state);
  void OnFight();

  void GoToCollection();
  void OpenCollectionProcess();
  void StepUpgrade();
  void UpgradeFinished();
  void ClosingProcess();
  void InFight();
  void CardsBubble();
  void Round2();
};
