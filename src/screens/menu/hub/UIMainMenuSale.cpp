#include "screens/menu/hub/UIMainMenuSale.h"

#include <cstdlib>

#include "data/ArtCollection.h"
#include "engine/Clock.h"
#include "engine/Layout.h"
#include "text/Times.h"

LAYOUT_COMPONENT(UIMainMenuSale)

void UIMainMenuSale::Set(const SaleOffer* sale) {
  sale_btn->object().SetActive(sale != nullptr);
  if (!sale) return;
  sale_btn->SetArt(ArtCollection::GetSaleIcon(sale->isStarterPack));
  saleLabel->object().position = {0, sale->isStarterPack ? -35.f : -6.6f};
  blink->SetActive(!sale->isStarterPack);
  saleAura->SetActive(sale->isDone);
  label_sale_timer->object().SetActive(!sale->isDone);
  if (sale->end > deltaSeconds && std::abs(sale->end - secondsLeft) <= deltaSeconds) return;
  secondsLeft = sale->end;
  ShowTime();
}

void UIMainMenuSale::ShowTime() {
  label_sale_timer->SetText(secondsLeft < 1 ? "" : StringTools::SecondsToCooldownTwoShortWord(secondsLeft));
}

void UIMainMenuSale::OnFrame() {
  if (secondsLeft < 1) return;
  timer += static_cast<float>(Clock::Delta());
  if (timer < 1) return;
  timer = 0;
  --secondsLeft;
  if (secondsLeft < 1) sale_btn->object().SetActive(false);
  else ShowTime();
}

void UIMainMenuSale::OnDisabled() {
  label_sale_timer->SetText("");
  secondsLeft = 0;
  timer = 0;
}
