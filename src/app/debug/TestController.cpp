/*
 * Writes each choice to the console once OnStart has subscribed; SetComboBox hands over the sales
 * to be sorted by name.
 */
#include "app/debug/TestController.h"

#include "base/Format.h"
#include "engine/system/Console.h"

void TestController::OnStart() {
  changed = ComboBoxSale1->OnChange.Subscribe([](UIComboBox& box, const ComboBoxItem& sale) {
    // The change can come with no item, and the text below reads from it.
    if (!sale) return;
    Console::Log(Format("CB {0} notify: selected item {1}; Data: Name = {2}, SaleId: {3}", box.object().name,
                        sale->SortName(), sale->SortName(), sale->SortId()));
  });
}

void TestController::SetComboBox(const std::vector<ComboBoxItem>& sales, IComboBoxView& comboBoxView) {
  UIComboBoxExtensions::SetDataByView(*ComboBoxSale1, sales, comboBoxView, SortBy::Name);
}
