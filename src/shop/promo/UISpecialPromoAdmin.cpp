#include "shop/promo/UISpecialPromoAdmin.h"

#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shop/admin/ShopAdminRequest.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/CustomForm.h"

void UISpecialPromoAdmin::OnEnabled() { button->SetActive(IsAdminMode()); }

void UISpecialPromoAdmin::ShowSelectNominalDialog() {
  auto nominal = std::make_shared<IntegerInputFieldData>("nominal");
  nominal->Label = Loc::Get("Номинал:");
  nominal->DefaultValue = 1;
  nominal->MinValue = 0;
  nominal->Inc3Value = 10;
  CustomForm::Show(Loc::Get("Установить номинал акции"), {nominal}, [](const CustomForm::Values& values) {
    Queue("AdminSetSpecialPromoId", &ShopAdminRequest::SendChangeSpecialSaleId, values.at("nominal").GetValue<int>());
  });
}
