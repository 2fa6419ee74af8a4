#pragma once

#include "tutorial/TutorialBase.h"

/// The shooter takes the mage's place in the squad, and meets his like in the next fight.
class TutorChangeCard : public TutorialBase {
public:
  explicit TutorChangeCard(UITutorial& main);
  void Run() override;

private:
  enum Stages { CardChanged = 1, NoShooters };

  void OnChangeState(GameState state);
  void OnEndFight();

  void CardInfo();
  void InCollection();
  void ChooseAgain();
  void Praise();
  void FightTutorial();
};
