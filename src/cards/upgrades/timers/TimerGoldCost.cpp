/*
 * Shows the gold price of finishing an upgrade now, and holds the checks that begin both ways to
 * hurry it. `Set` turns the remaining time into a price and redraws the button when needed;
 * `TimerTaps` plays the click, then allows the action or shows why it can't be done.
 */
#include "cards/upgrades/timers/TimerGoldCost.h"

#include "base/Format.h"
#include "base/Utf8.h"
#include "data/PanelData.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

void TimerGoldCost::Set(float time, bool force) {
  int price = UpgradeTimerHelper::GetGoldPrice(time);
  // The exchange stands first so that the new price is stored even on a forced call.
  if (std::exchange(value, price) != price || force) Redraw();
}

void TimerGoldCost::SetText(int gold_cost) {
  bool canPay = PanelData::current.gold >= gold_cost;
  MaterialsCollection::SetGrayScale({buttonSprite}, !canPay);

  std::string caption = Loc::Get("Завершить за");
  Label& label = *vuilabel_price->object().Get<Label>();
  int letters = static_cast<int>(utf8text::Length(Format("{0}    {1}", caption, gold_cost)));
  // A label 240 wide holds 20 letters at size 24; the 21st brings it down to 22.
  if (shrinksLongCaption) label.SetFontSize(letters > label.Width() / 12 ? 22 : 24);
  vuilabel_price->GenerateLabelObjects(
      Format("[center]{0}{1}[-] [img=28]#GOLD#[/img][img=5]#SPACE#[/img]{2}{3}[-][/center]",
             canPay ? "[C8F610]" : "[8C8C8C]", caption, canPay ? "[FFFFFF]" : "[8C8C8C]", gold_cost));
}

bool TimerTaps::CanPay(int gold, Bubble::Target button) {
  PlayClick();
  if (PanelData::current.gold >= gold) return true;
  Bubble::Set(button, Loc::Get("Вам не хватает золота"), 3, Bubble::UpRight);
  return false;
}

bool TimerTaps::CanBoost(const UpgradeTimerData& timer) {
  PlayClick();
  if (!timer.haveBoost) Bubble::Set(nullptr, Loc::Get("timer.noBoosts_warning"), 2, Bubble::Up_HorizontalAuto);
  return timer.haveBoost;
}
