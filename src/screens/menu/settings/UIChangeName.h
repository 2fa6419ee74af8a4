#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "screens/menu/settings/SettingsPage.h"

/// Lets the player take another name. The first time may be free.
class UIChangeName : public SettingsPage {
public:
  static constexpr int PRICE = 100;  // gold

  Ref<TextInput> inputField;
  Ref<Label> error_label, freeLabel, priceLabel;
  Ref<Object> priceLabelHolder;
  FIELDS(UIChangeName, inputField, error_label, freeLabel, priceLabel, priceLabelHolder, OnBuy, OnClose)

  void Open() { SetWindowActive(true); }
  void Close() { SetWindowActive(false); }
  void OnBuy();
  /// The server's word on it. A name that is being written meanwhile stays.
  void Success(const std::string& name);
  void SetError(const std::string& error);

  void OnEnabled() override;

  std::string askedFree;  // the name that is on its way for nothing

private:
  void SetButton(bool isFree);
};
