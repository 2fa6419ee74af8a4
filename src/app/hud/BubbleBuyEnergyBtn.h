#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/hints/Bubble.h"

/// The button in the hint bubble that refills the player's energy for gold.
class BubbleBuyEnergyBtn : public Component, public Bubble::Extra {
public:
  Ref<VUILabel> buy_energy_btn_lot, buy_energy_btn_price;
  FIELDS(BubbleBuyEnergyBtn, buy_energy_btn_lot, buy_energy_btn_price, OnClickBuy)

  void Set() override;
  void OnClickBuy();
};
