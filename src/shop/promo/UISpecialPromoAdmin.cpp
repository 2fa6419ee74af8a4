/*
 * Shows a button in admin mode whose dialog sends the chosen tier to the server and hands the
 * request a step that opens the shop and asks for its contents anew.
 */
#include "shop/promo/UISpecialPromoAdmin.h"

#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "staff/ModerAddDialog.h"
#include "staff/admin/AdminRequest.h"
#include "text/Loc.h"

void UISpecialPromoAdmin::OnEnabled() { button->SetActive(IsAdminMode()); }

void UISpecialPromoAdmin::ShowSelectNominalDialog() {
  auto showShop = [] {
    StateMachine::SetState(GameState::Shop);
    Queue("test_sale_change", [] { RequestOf<ShopMainRequest>()->Send(); });
  };
  // showShop is captured by copy, because the dialog may call this after the method's own
  // variables are gone.
  auto set = [showShop](int tier) {
    Queue("AdminSetSpecialPromoId", &AdminRequest::SendSetSpecialPromoSaleId, tier, showShop);
  };
  ModerAddDialog::Show({.header = Loc::Get("Установить номинал акции"),
                        .amountLabel = Loc::Get("Номинал:"),
                        .defaultAmount = 1,
                        .allowNegative = false,
                        .inc3 = 10,
                        .onApply = set});
}
