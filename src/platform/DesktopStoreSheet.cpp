/*
 * Shows the purchase question under the first UI root and passes the player's choice to the stored
 * callback, holding back the buy button at first.
 */
#include "platform/DesktopStoreSheet.h"

#include <utility>

#include "engine/widgets/Touch.h"

void DesktopStoreSheet::Ask(const StoreProduct& product, std::function<void(bool buys)> answer) {
  DesktopStoreSheet& sheet = UIRoot::First()->object().AddChild("DesktopStoreSheet").Add<DesktopStoreSheet>();
  sheet.title->SetText(product.title);
  sheet.price->SetText(product.price);
  sheet.answer = std::move(answer);
  sheet.buy->SetUsable(false);
}

void DesktopStoreSheet::OnTapBeside() {
  if (buy->IsUsable()) OnCancel();
}

void DesktopStoreSheet::OnFrame() {
  if (buy->IsUsable()) return;
  // Each new touch starts the wait over; once the button is usable, touches no longer matter.
  if (Touch::WentDown()) rest = 1;
  buy->SetUsable(rest <= 0);
}

void DesktopStoreSheet::Answer(bool buys) {
  object().Destroy();
  answer(buys);
}
