#include "app/hud/BubbleBuyEnergyBtn.h"

#include "app/hud/Hooks.h"
#include "base/Format.h"
#include "data/PanelData.h"
#include "engine/layout/Layout.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

LAYOUT_COMPONENT(BubbleBuyEnergyBtn)

void BubbleBuyEnergyBtn::Set() {
  buy_energy_btn_lot->SetText(Format("{0} {1}", Loc::Get("Купить"), PanelData::current.energy_max));
  buy_energy_btn_price->SetText(Format("{0} {1}", Loc::Get("за"), PanelData::current.energy_price));
}

void BubbleBuyEnergyBtn::OnClickBuy() {
  PlayClick();
  Bubble::Close();
  const PanelData& data = PanelData::current;
  if (data.energy == data.energy_max) return;
  if (data.gold < data.energy_price) return HudHooks::screens.offerGold();
  Queue("energy_from_bubble", [] { HudHooks::screens.buyEnergy(); });
}
