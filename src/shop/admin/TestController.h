#pragma once

#include "base/Event.h"
#include "ui/toolkit/controls/UIComboBox.h"

/// For developers: fills a combo box with the kinds of offer and writes each choice to the console.
class TestController : public Component {
public:
  explicit TestController(UIComboBox& comboBox) : ComboBoxSale1(comboBox) {}

  void OnStart() override;
  void SetComboBox();

private:
  Ref<UIComboBox> ComboBoxSale1;
};
