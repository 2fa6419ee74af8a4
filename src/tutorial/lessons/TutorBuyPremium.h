#pragma once

#include "tutorial/TutorialBase.h"

/// After the fifth boss: Heroism, by way of the gold packs when the gold is short, and a chest.
class TutorBuyPremium : public TutorialBase {
public:
  explicit TutorBuyPremium(UITutorial& main);
  void Run() override;

private:
  enum Stages { Begun = 1, Bought };
  enum class Screen { None, Details, GoldPacks, NeedGold };

  void RunPremiumScreen();
  void RunNotEnoughGold();
  void RunGoldScreen();
  void OnGoldScreenClose();
  /// Its reward has closed the window that the player had gone on to.
  void AfterLateGold();
  /// After any purchase of a premium, also outside the lesson.
  void FinishTutorial();

  Screen tutorialStage = Screen::None;
};
