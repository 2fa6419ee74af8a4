#include "gallery/Exhibit.h"
#include "platform/Billing.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shop/store/IAPModule_v02.h"

namespace gallery {
namespace {

auto SafeWith(int value) {
  return [value] {
    UIMainMenuSafe::inst->panel_data.value = value;
    UIMainMenuSafe::inst->OnSafe();
  };
}

void AskSilentStore() {
  DesktopStore::SetOutcome(DesktopStore::Outcome::Silent);
  IAPModule_v02::PurchaseProduct("gold_1", "");
}

const Room room{
    Exhibit("store-connecting", "veteran", {AskSilentStore}),
    Exhibit("safe", "veteran", {"SafeMenuElement"}),
    Exhibit("safe-locked", "veteran", {SafeWith(120), "UISafe/buy"}),
    Exhibit("safe-full", "veteran", {SafeWith(900)}),
    Exhibit("starter-pack", "starter-pack", {}),
};

}  // namespace
}  // namespace gallery
