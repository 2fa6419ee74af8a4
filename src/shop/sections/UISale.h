#pragma once

#include <optional>

#include "base/Json.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"
#include "shop/screen/ShopSection.h"
#include "ui/toolkit/dialogs/UIInformation.h"

/// The running sale in words, with a button to the shop's gold, or to its reward once that is earned.
class UISale : public Component, public UIPopUpWindow {
public:
  struct PanelData {
    std::string tag, name, about;
    int start = 0;
    int end = 0;  // seconds left
    bool isDone = false;
    int SaleId = 0, iconId = 0;
    std::string shortAbout1, shortAbout2;
    bool isStarterPack = false;
    float cardLevelUpDiscount = 0;
  };

  /// What the main state said last; none while there is no sale.
  static std::optional<PanelData> panel_data;
  static void SetSaleExist(const JSONObject& data) { panel_data = CookSaleData(data); }
  /// The starter pack; else only the end of the first offer that is still open.
  static std::optional<PanelData> CookSaleData(const JSONObject& data);

  Ref<Label> title, buttonLabel;
  Ref<VUILabel> text;
  Ref<Sprite> background;
  Ref<ScrollView> scroll;
  FIELDS(UISale, title, buttonLabel, text, background, scroll, ToShop, OnClose)

  void Set();
  void ToShop();
  void OnClose();
  void OnEnabled() override { scroll->Reset(); }
  void OnFrame() override { reset.Step(scroll); }

private:
  ScrollToTop reset;
};

/// A button that leads to the running sale.
class UIShopSales : public ShopSection {
public:
  Ref<Label> saleButtonLabel;
  FIELDS(UIShopSales, saleButtonLabel, OnSale)

  void Set();
  void OnSale();
};
