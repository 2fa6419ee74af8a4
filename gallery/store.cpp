#include "gallery/Exhibit.h"
#include "net/Queue.h"
#include "platform/Billing.h"
#include "practice/shop/Orders.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/admin/ModerSpecialContainer.h"
#include "shop/sections/Gacha.h"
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

void OpenShopAsAdmin() {
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Send(); });
}

void OpenShopWithDoubleGold(HeadlessGame& game) {
  practice::OfferDoubleGold(game.Me(), 3 * 3600);
  Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Send(); });
}

void OpenJackpotBox() {
  PanelOf<UIShopGachaChest>()->Set(false);
  StateMachine::SetState(GameState::ShopGachaChest);
}

void AskForOffers(HeadlessGame& game) {
  std::int64_t player = game.NewPlayer().id;
  Queue("GET_SPECIALOFEER_MESSAGES", &ModerSpecialRequest::SendGetSales, player, "an apology");
  Queue("GET_SPECIALPROMO_MESSAGES", &ModerSpecialRequest::SendGetSpecialPromo, player, "an apology");
}

void ScrollToLastOffers() { PanelOf<ModerSpecialContainer>()->scrollView->MoveBy({0, 2700}); }

const Room room{
    Exhibit("store-connecting", "veteran", {AskSilentStore}),
    Exhibit("double-gold", "veteran", {OpenShopWithDoubleGold, "UIShop_v02/menu/buttons2"}),
    Exhibit("safe", "veteran", {"SafeMenuElement"}),
    Exhibit("safe-locked", "veteran", {SafeWith(120), "UISafe/buy"}),
    Exhibit("safe-full", "veteran", {SafeWith(900)}),
    Exhibit("starter-pack", "starter-pack", {}),
    // The testers' names of the offers aren't translated.
    Exhibit("shop-sale-table", "admin", {OpenShopAsAdmin, "admin/toggle"}).Allowing("SaleTableRoot"),
    Exhibit("casket-jackpots", "admin", {OpenShopAsAdmin, OpenJackpotBox, "JackpotAdminCB"}).Allowing("DropList"),
    Exhibit("moderator-offers", "admin", {AskForOffers}),
    Exhibit("moderator-special-offers", "admin", {AskForOffers, ScrollToLastOffers}),
};

}  // namespace
}  // namespace gallery
