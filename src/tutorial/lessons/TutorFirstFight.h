#pragma once

#include "tutorial/TutorialBase.h"

class UIFightCard;

/// In the first fight: a name, a card's numbers, and four moves. The player finishes the fight alone.
class TutorFirstFight : public TutorialBase {
public:
  explicit TutorFirstFight(UITutorial& main);
  void Run() override;

private:
  void OnChangeState(GameState state);
  void OnEndFight();

  void PlayerNotSaved();
  void OnScrollOk();
  void Step1();
  void SelectKnight();
  void SelectWarior();
  void WaitStep2();
  void Step2();
  void WaitStep3();
  void Step3();
  void WaitStep4();
  void Step4();
  void WaitStep5();

  /// The lesson fails for this reason when the card is not on the table.
  Ref<UIFightCard> Need(int id, bool my, const char* reason);
  void WaitForOwnMove();
};
