#pragma once

#include <functional>

#include "engine/layout/Fields.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Controls.h"
#include "platform/Billing.h"

/// The desktop store's question before it sells: the product, its price, "Buy" and "Cancel", over the whole game. Until
/// the finger has rested for a second, "Buy" is grey and a tap beside the sheet doesn't close it: who taps on where the
/// price was hasn't read it yet.
class DesktopStoreSheet : public Component {
public:
  Ref<Label> title, price;
  Ref<Button> buy;
  FIELDS(DesktopStoreSheet, title, price, buy, OnBuy, OnCancel, OnTapBeside)

  static void Ask(const StoreProduct& product, std::function<void(bool buys)> answer);

  void OnBuy() { Answer(true); }
  void OnCancel() { Answer(false); }
  void OnTapBeside();
  void OnFrame() override;

private:
  void Answer(bool buys);

  Countdown rest = 1;
  std::function<void(bool buys)> answer;
};
