#pragma once

#include "data/UpgradeTimerData.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/hints/Bubble.h"

/// The button that finishes the running upgrade at once, with its price; grey while the player can't pay that. A tap
/// calls `OnCompleteByGold` of the screen around it.
class TimerGoldCost : public Component {
public:
  Ref<Button> buttonSprite;
  Ref<VUILabel> vuilabel_price;
  FIELDS(TimerGoldCost, buttonSprite, vuilabel_price)

  bool shrinksLongCaption = true;

  /// Unless forced, it is drawn only when the price has changed.
  void Set(float time, bool force);
  void SetText(int gold_cost);
  void Redraw() { SetText(value); }
  int GetValue() const { return value; }

private:
  int value = -1;
};

/// How the two ways to hurry an upgrade begin: a click, and a hint when it can't be done.
namespace TimerTaps {
bool CanPay(int gold, Bubble::Target button);
bool CanBoost(const UpgradeTimerData& timer);
}  // namespace TimerTaps
