#pragma once

#include <optional>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "ui/toolkit/controls/UIComboBox.h"

struct ComboBoxPromoData;

/// On the box of the special offer's price tiers: keeps it to those that the chosen kind has.
class NominalSSController : public Component {
public:
  void Follow(UIComboBox& cbSpecialSale);

private:
  void CbSpecialSale_OnChange(const ComboBoxItem& sale);
};

/// The testers' table on the shop: it shows what the server offers this player, and a choice in a box changes that.
class ShopAdminController : public Component {
public:
  static inline Ref<ShopAdminController> Instance;

  Ref<Object> SaleTableRoot;
  std::vector<Ref<UIComboBox>> ComboBoxSales;
  Ref<UIComboBox> ComboBoxSpecialSale, ComboBoxBandle;
  std::vector<Ref<UIComboBox>> ComboBoxNominals;  // of the three regular offers, then of the special one
  FIELDS(ShopAdminController, SaleTableRoot, ComboBoxSales, ComboBoxSpecialSale, ComboBoxBandle, ComboBoxNominals,
         SaleTableToggle, NewbiePromoClick, PoorMultiplyClick, RichMultiplyClick, AdminResetSafe, AdminUpdateNominal)

  /// After each answer of the shop: in admin mode the table lies on it and is up to date.
  static void Attach(Object& shop);
  /// Lets the boxes follow the shop's data, without sending anything.
  void PanelUpdate();
  /// Makes a box of the gacha screen force jackpots.
  static void SetUpJackpotBox(UIComboBox& box);
  static void JackpotCB_OnChange(UIComboBox& sender, const ComboBoxItem& item);

  bool PanelUpdated() const { return panelUpdated; }

  void SaleTableToggle();
  void NewbiePromoClick();
  void PoorMultiplyClick() { ChangeMultiply(1); }
  void RichMultiplyClick() { ChangeMultiply(2); }
  void AdminResetSafe();
  void AdminUpdateNominal();

  void OnCreated() override;
  void OnEnabled() override { SaleTableRoot->SetActive(false); }

private:
  /// A new value for one of the regular offers.
  struct Change {
    int slot = -1, value = 0;
  };

  void ComboBoxPromo_OnChange(int slot, const ComboBoxPromoData& promo);
  void ComboBoxNominal_OnChange(int index, int saleId);
  void ChangeSale(int slot, int typeId);
  void ChangeMultiply(int multiply);
  /// Those of the regular offers that have a value.
  static std::vector<int> SlotValues(const std::vector<Ref<UIComboBox>>& boxes, Change change);

  bool panelUpdated = false;  // the boxes are being set from the data
};
