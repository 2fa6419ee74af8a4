/*
 * Shows or hides the sale button for the offer it is given and counts the offer's time down,
 * taking the button away when the seconds run out.
 */
#include "screens/menu/hub/UIMainMenuSale.h"

#include "data/ArtCollection.h"
#include "engine/layout/Layout.h"
#include "text/Times.h"

LAYOUT_COMPONENT(UIMainMenuSale)

void UIMainMenuSale::Set(const std::optional<UISale::PanelData>& sale) {
  sale_btn->SetActive(sale.has_value());
  // Leaves before the empty optional is read; the other widgets and the seconds keep their old
  // state.
  if (!sale) return;
  sale_btn->SetArt(ArtCollection::GetSaleIcon(sale->isStarterPack));
  saleLabel->object().position = {0, sale->isStarterPack ? -35.f : -6.6f};
  blink->SetActive(!sale->isStarterPack);
  // With isDone set, the aura stands in for the timer.
  saleAura->SetActive(sale->isDone);
  label_sale_timer->SetActive(!sale->isDone);
  if (SetSeconds(sale->end)) ShowTime();
}

void UIMainMenuSale::ShowTime() {
  label_sale_timer->SetText(secondsLeft < 1 ? "" : StringTools::SecondsToCooldownTwoShortWord(secondsLeft));
}

void UIMainMenuSale::OnFrame() {
  if (!CountDown()) return;
  if (secondsLeft < 1) sale_btn->SetActive(false);
  else ShowTime();
}

void UIMainMenuSale::OnDisabled() {
  label_sale_timer->SetText("");
  secondsLeft = 0;
}
