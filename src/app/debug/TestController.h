#pragma once

#include <vector>

#include "base/Event.h"
#include "ui/toolkit/controls/UIComboBox.h"

/// For developers: fills a combo box with sales and writes each choice to the console.
class TestController : public Component {
public:
  explicit TestController(UIComboBox& comboBox) : ComboBoxSale1(comboBox) {}

  void OnStart() override;
  void SetComboBox(const std::vector<ComboBoxItem>& sales, IComboBoxView& comboBoxView);

private:
  Ref<UIComboBox> ComboBoxSale1;
  Subscription changed;
};
