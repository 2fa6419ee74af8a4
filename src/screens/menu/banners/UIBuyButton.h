#pragma once

#include <functional>
#include <string>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// Buys an offer for real money. From the press to the end of the purchase it is grey and waits.
class UIBuyButton : public Component {
public:
  struct ButtonData {
    std::string PurchaseId;  // the store's product
    int PurchaseType = 0;    // what kind of offer it is
    float Price = 0;
    float Profit = 0;
    bool IsSpecial = false;
  };
  using Action = std::function<void()>;

  Ref<Button> Button;
  Ref<::Label> Label;
  Ref<Object> WaitAnimation, Glow;
  Ref<::Label> profitTagLabel;
  Ref<Sprite> profitTagSprite;
  FIELDS(UIBuyButton, Button, Label, WaitAnimation, Glow, profitTagLabel, profitTagSprite, OnPressed)

  void Set(ButtonData buttonData, bool enableGlow, Action customBuyAction, Action afterBuyAction);
  /// 2 shows as -50%; 1 and less hides the tag.
  void SetProfitTag(float profit);
  void OnPressed();

private:
  void ShowReady();
  void ShowWaitAnimation();

  ButtonData _buttonData;
  Action _customBuyAction, _afterBuyAction;
  Subscription cancelled;
};
