/*
 * Lists the views of the store, the safe and the moderator's offers as a name, a situation to
 * start from and ordered steps, where state such as the store's outcome or the admin flag is set
 * ahead of the navigation that depends on it.
 */
#include "gallery/Ways.h"
#include "platform/Billing.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "shop/admin/ModerSpecialContainer.h"

namespace gallery {
namespace {

// Captures the value and writes it when the step runs, not while the table is being built, so it
// has to stand before the step that opens the safe.
auto SafeWith(int value) {
  return [value] { UIMainMenuSafe::inst->panel_data.value = value; };
}

constexpr const char* kShop = "CommonPanelFooter_v05/sectors0";

void LetStoreAsk() { DesktopStore::SetOutcome(DesktopStore::Outcome::Asks); }
void SilenceStore() { DesktopStore::SetOutcome(DesktopStore::Outcome::Silent); }
void AdminModeOn() { SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1); }

/// From a player's profile to the offers that they can be granted.
Steps ToGrants(Step last) {
  // The last step comes after the special offers are opened, so both moderator views share this
  // path and differ only in Wait(1) or the scroll.
  return ToOffender() + Steps{"UIProfile/blockButton", ScrollTo("UIBanUser/special"),
                              Type("giveSpecialReason_input", "Sorry"), "UIBanUser/special", last};
}

void ScrollToLastOffers() { PanelOf<ModerSpecialContainer>()->scrollView->MoveBy({0, 2700}); }

const Room room{
    Exhibit("store-connecting", "veteran", {SilenceStore, kShop, "promo_spec_section/button_buy"}),
    Exhibit("store-sheet", "veteran", {LetStoreAsk, kShop, "promo_spec_section/button_buy", Wait(1)}),
    Exhibit("safe", "veteran", {"SafeMenuElement"}),
    Exhibit("safe-locked", "veteran", {SafeWith(120), "SafeMenuElement", "UISafe/buy"}),
    Exhibit("safe-full", "veteran", {SafeWith(900), "SafeMenuElement"}),
    Exhibit("starter-pack", "starter-pack", {}),
    // The testers' names of the offers aren't translated.
    Exhibit("shop-sale-table", "admin", {AdminModeOn, kShop, "admin/toggle"}).Allowing("SaleTableRoot"),
    Exhibit("casket-jackpots", "admin",
            {AdminModeOn, kShop, ScrollTo("gacha_section/info"), "gacha_section/info", "JackpotAdminCB"})
        .Allowing("DropList"),
    Exhibit("moderator-offers", "admin", ToGrants(Wait(1))),
    Exhibit("moderator-special-offers", "admin", ToGrants(ScrollToLastOffers)),
};

}  // namespace
}  // namespace gallery
