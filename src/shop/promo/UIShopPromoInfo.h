#pragma once

#include "engine/layout/Layout.h"
#include "shop/promo/UIShopPromo_Card.h"
#include "shop/sections/ShopTools.h"

/// One line of an offer's window: a picture and what the buyer gets.
class PromoBonusLine : public Component {
public:
  Ref<Sprite> icon;
  Ref<Label> text;
  FIELDS(PromoBonusLine, icon, text)

  struct Data {
    std::string icon, text;
  };
  static constexpr int kHeight = 65;
  /// One below the other, from the holder's place on.
  static void Show(Rows<PromoBonusLine>& rows, const std::vector<Data>& lines);
};

/// The window that explains one regular offer: its card, and a line for each thing in it.
class UIShopPromoInfo : public ShopWindow {
public:
  Ref<Sprite> widget_frame, stage;
  Ref<Label> label_title, label_footer;
  Ref<UIShopPromo_Card> promo_card;
  Ref<Object> layout;
  FIELDS(UIShopPromoInfo, widget_frame, stage, label_title, label_footer, promo_card, layout, OnClose)

  SaleToken panel_data;

  void Set(const SaleToken& data);
  void OnClose();

private:
  Rows<PromoBonusLine> lines{layout, "UIShopPromoInfo", "bonus"};
};
