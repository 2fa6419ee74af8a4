#pragma once

#include <optional>

#include "data/PremiumInfo.h"
#include "engine/widgets/Controls.h"
#include "shell/StateMachine.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/dialogs/PopUp.h"
#include "ui/toolkit/labels/PriceLabel.h"

/// Offers a premium again that has run out: once, as soon as the player stands on the map or before a raid.
class UIPremiumEnd : public PopUp {
public:
  Ref<Object> obj_heroism, obj_brave;
  Ref<VUILabel> text;
  Ref<PriceLabel> price;
  FIELDS(UIPremiumEnd, obj_heroism, obj_brave, text, price, OnPremiumInfo, OnBuyPremium)

  static Ref<UIPremiumEnd> instance() { return PanelOf<UIPremiumEnd>(); }

  /// The premium that the server says has ended; without an offer there is nothing to show.
  static void Set(const JSONObject& premium);
  /// With every change of the screen.
  static void ShowLastPremium();
  void Show();

  void OnPremiumInfo();
  void OnBuyPremium();
  void OnClose() override;
  /// Without a sound.
  void Close() { Take(); }

private:
  /// Every way out ends the offer.
  PremiumInfo Take();
  static inline std::optional<PremiumInfo> lastPremium;
};
