#pragma once

#include "reward/widgets/UICardBase.h"
#include "shop/data/ShopData.h"
#include "shop/sections/ShopTools.h"
#include "ui/text/VUILabel.h"

/// The card in the window of a training; a cap can hide its experience.
class UICardBase_ShopCardInfo : public UICardBase {
public:
  Ref<Object> expCap;  // the window's

  void Clear() override;
  void ShowExp(bool state);
};

/// One card's training: what it costs and gives, and what the card's next level would add.
class UIShopCardInfo : public ShopWindow {
public:
  Ref<VUILabel> price_label;
  Ref<Label> timer_label, level_bonus;
  Ref<Sprite> buy_btn;
  Ref<UICardBase_ShopCardInfo> card;
  Ref<Object> levelFrame, levelDescription, expCap;
  Ref<CardInfoFooterDescription> footerDescription;
  FIELDS(UIShopCardInfo, price_label, timer_label, level_bonus, buy_btn, card, levelFrame, levelDescription, expCap,
         footerDescription, OnBuy, OnDetails, OnInfo, OnExpirienceHint, OnClose)

  /// False for a card that the player doesn't own.
  bool Set(TrainingInfo data, int card_number);
  void UpdateFooter(int id, int exp, int level);
  void Upgrade(int oldExp, int newExp, bool isBonusXP);
  Routine RefreshInfo();
  void UpdateTimer(int timer);
  int SalePrice() const { return panel_data.price_old; }

  void OnBuy();
  void OnDetails();
  void OnInfo();
  void OnExpirienceHint();
  void OnClose();

  void OnEnabled() override;
  void OnFrame() override;

  /// Closes the window when the card is no longer offered, as on a new day.
  void ShowPresentOffer();

private:
  TrainingInfo panel_data;
  int card_num = 0;
};
