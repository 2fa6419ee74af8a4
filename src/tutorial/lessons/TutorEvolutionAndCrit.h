#pragma once

#include "tutorial/TutorialBase.h"

class UIFightCard;

/// The last lesson: one card evolves, then the squad; in the next arena fight a critical hit is explained.
class TutorEvolutionAndCrit : public TutorialBase {
public:
  explicit TutorEvolutionAndCrit(UITutorial& main);
  void Run() override;

private:
  struct Stages {
    enum {
      ChestGot = 1,
      StartEvolutionUpCard,
      FinishEvolutionUpCard,
      FinishEvolutionSquad,
      IntroCritInFight,
      AfterCrit,
    };
  };

  bool IsDue() const;
  void OnStateChange(GameState state);

  // In the collection.
  void GoToCollection();
  void OpenCollectionProcess();
  void SelectCardFromSquadToUpgradeEvolution();
  void CardDetailed();
  void StepUpgrade();
  void UpgradeFinished();
  void ClosingProcess();
  void UpgradeSquadEvolution();

  // In the arena.
  void ToArena();
  void InFight();
  void IntroduceCritInFight();
  Task<> WaitCrit();
  void AfterCrit();
  void WaitEndOfFight();
  void FinishTutorial();

  Ref<UIFightCard> critCard;  // the first of the own side to make one
};
