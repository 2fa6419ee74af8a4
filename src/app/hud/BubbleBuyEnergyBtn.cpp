/*
 * Writes the lot and the price as two labels that meet in the middle, and turns a tap into a
 * purchase, an offer of gold or nothing.
 */
#include "app/hud/BubbleBuyEnergyBtn.h"

#include "app/hud/Hooks.h"
#include "base/Format.h"
#include "base/Utf8.h"
#include "data/PanelData.h"
#include "engine/layout/Layout.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

LAYOUT_COMPONENT(BubbleBuyEnergyBtn)

void BubbleBuyEnergyBtn::Set() {
  const PanelData& data = PanelData::current;
  std::string buy = Loc::Get("Купить"), at = Loc::Get("за");
  buy_energy_btn_lot->GenerateLabelObjects(
      Format("[right]{0} [img=28]#ENERGY#[/img][img=4]#SPACE#[/img]{1}[/right]", buy, data.energy_max));
  buy_energy_btn_price->GenerateLabelObjects(
      Format("[left]{0} [img=28]#GOLD#[/img][img=4]#SPACE#[/img]{1}[/left]", at, data.energy_price));

  // The two meet further right where the first word is long.
  float shift = utf8text::Length(buy + at) <= 6 ? 0 : utf8text::Length(at) < 4 ? 20 : 12;
  // Both move by the same shift, so their distance stays 208. A first word of 6 letters and a
  // second of 2 give 20: the places are -178 and 30.
  buy_energy_btn_lot->object().position.x = -198 + shift;
  buy_energy_btn_price->object().position.x = 10 + shift;
}

void BubbleBuyEnergyBtn::OnClickBuy() {
  PlayClick();
  Bubble::Close();
  const PanelData& data = PanelData::current;
  // Comes before the look at the gold, so a player at the maximum is not offered any.
  if (data.energy == data.energy_max) return;
  if (data.gold < data.energy_price) return HudHooks::screens.offerGold();
  Queue("energy_from_bubble", [] { HudHooks::screens.buyEnergy(); });
}
