#pragma once

#include "tutorial/TutorialBase.h"

class UIShopPromo_Card;

/// After the seventh boss: the day's offers, among which a chest is free.
class TutorBuyDaily : public TutorialBase {
public:
  explicit TutorBuyDaily(UITutorial& main);
  void Run() override;
  void Skip() override;

private:
  void RunSecond(bool areAllOffered);
  /// None when the server offers none.
  static Ref<UIShopPromo_Card> FindFreeCard();
  void RunFreeReward();

  bool isChestTaken = false;
};
