#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/PanelPool.h"
#include "shop/safe/SafeBubble.h"

/// The safe: what the player has won lies in it a second time, multiplied, and can be bought from a certain amount on.
class UISafe : public Component, public UIPopUpWindow, private OfferCountdown {
public:
  static constexpr int kGoldSafe = 1;

  Ref<Object> GoldSafe, ButtonAnimation, admin, clock;
  Ref<SafeBubble> bubble;
  Ref<ProgressBar> ProgressBar1, ProgressBar2;  // up to the minimum, and from there to the maximum
  Ref<Label> minimum, maximum, SafeSmallInfo, timer, price;
  Ref<Button> buy;
  FIELDS(UISafe, GoldSafe, ButtonAnimation, admin, clock, bubble, ProgressBar1, ProgressBar2, minimum, maximum,
         SafeSmallInfo, timer, price, buy, OnBuy, OnInfo, OnClose, AdminReset, AdminNominal)

  void Set(const UIMainMenuSafe::PanelData& data);

  void OnBuy();
  void OnInfo();
  void OnClose();
  void AdminReset();
  void AdminNominal(int nominal);
  /// After the safe has changed on the server: the menu asks for it anew.
  static void BackToMenu();

  void OnFrame() override;

private:
  void ProgressBarCustomization();
  void ShowGold();
  void ShowTime();
  void Close();
  void UpdatePriceLabel();
  void OnBuyLock();

  UIMainMenuSafe::PanelData panel_data;
  bool need_update_price = true;
};
