#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "screens/menu/hub/OfferCountdown.h"
#include "shop/sections/UISale.h"

/// The sale button of the main menu with its countdown. Sits on the main menu.
class UIMainMenuSale : public Component, public OfferCountdown {
public:
  Ref<Button> sale_btn;
  Ref<Object> saleAura, blink;
  Ref<Label> saleLabel, label_sale_timer;
  FIELDS(UIMainMenuSale, sale_btn, saleAura, blink, saleLabel, label_sale_timer)

  /// None: there is no offer.
  void Set(const std::optional<UISale::PanelData>& sale);

  void OnFrame() override;
  void OnDisabled() override;

private:
  void ShowTime();
};
