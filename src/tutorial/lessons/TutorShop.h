#pragma once

#include "tutorial/TutorialBase.h"

/// After the third boss: the shop's daily gift, two caskets, and the rules to agree to.
class TutorShop : public TutorialBase {
public:
  explicit TutorShop(UITutorial& main);
  void Run() override;

private:
  enum Stages { Begun = 1, GiftTaken, FirstCasketOpened, SecondCasketOpened };

  void OnStateChange(GameState state);
  void InShop(int stage);
  void GetDailyPresent();
  void OpenCaskets(int stage);
  void BuyGacha(int index);
  /// The screen is the player's for as long as the reward plays.
  void PauseForReward(int stage);
  void ShowPolicy();

  bool policy_accepted = false;
};
