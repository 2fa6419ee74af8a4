/*
 * Logs each choice made in the combo box once OnStart has run, and fills the box from the current
 * sale data, sorted by name, when SetComboBox is called.
 */
#include "shop/admin/TestController.h"

#include "base/Format.h"
#include "engine/system/Console.h"
#include "shop/admin/PromoData.h"

void TestController::OnStart() {
  Hear(ComboBoxSale1->OnChange, [](UIComboBox& box, const ComboBoxItem& sale) {
    // An empty item has nothing to dereference below.
    if (!sale) return;
    Console::Log(Format("CB {0} notify: selected item {1}; Data: Name = {2}, SaleId: {3}", box.object().name,
                        sale->SortName(), sale->SortName(), sale->SortId()));
  });
}

void TestController::SetComboBox() {
  UIComboBoxExtensions::SetDataByView(*ComboBoxSale1, PromoData::Current().SaleData, ComboBoxView::Shared(),
                                      SortBy::Name);
}
