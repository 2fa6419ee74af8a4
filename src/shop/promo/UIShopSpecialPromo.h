#pragma once

#include <optional>
#include <vector>

#include "base/Event.h"
#include "cards/collection/views/SmallCard.h"
#include "data/Sales.h"
#include "shop/promo/UIShopPromoInfo.h"
#include "shop/promo/UISpecialPromoAdmin.h"

/// What the special offer's block and its window both have: the goods before a backdrop, and the button that buys.
/// They begin empty, and the offer's presenter (PromoSpecialSettings.h) shows and places what it needs.
class SpecialPromoView : public Component {
public:
  Ref<Sprite> background, sprite_gold, sprite_silver, sprite_keys, sprite_chest, sprite_profit_tag;
  Ref<Label> label_gold, label_silver, label_keys, label_chest, label_chest_desc, label_cards;
  std::vector<Ref<Object>> object_card_frame;
  std::vector<Ref<Sprite>> sprite_card_frame;
  std::vector<Ref<Label>> items;  // each on the picture of its quality
  Ref<Button> button_buy;
  Ref<Label> label_price, label_price_old, label_profit_tag;
  Ref<Object> object_price_wait;
  FIELDS(SpecialPromoView, background, sprite_gold, sprite_silver, sprite_keys, sprite_chest, sprite_profit_tag,
         label_gold, label_silver, label_keys, label_chest, label_chest_desc, label_cards, object_card_frame,
         sprite_card_frame, items, button_buy, label_price, label_price_old, label_profit_tag, object_price_wait)

  std::optional<SaleSpecialInfo> panel_data;

  void OnCreated() override;
  virtual void Set(const std::optional<SaleSpecialInfo>& data) = 0;
  /// Waits for as long as the store hasn't told the price.
  void SetPriceButton(const SaleSpecialInfo& data, bool showOldPrice);
  void SetProfitTag(float profit);
  void DrawAnew();

protected:
  void ClearGoods();
};

/// The one large offer at the top of the shop. Its place is the middle of its upper edge.
class UIShopSpecialPromo : public SpecialPromoView {
public:
  Ref<Widget> sizeWidget;
  Ref<Label> headerLabel, subheaderLabel, bonusLabel;
  Ref<Object> timer;
  Ref<CountdownLabel> label_timer;
  Ref<Button> infoButton;
  std::vector<Ref<SmallCard>> new_cards;
  Ref<UISpecialPromoAdmin> admin;
  FIELDS(UIShopSpecialPromo, sizeWidget, headerLabel, subheaderLabel, bonusLabel, timer, label_timer, infoButton,
         new_cards, admin, OnInfo)

  void Set(const std::optional<SaleSpecialInfo>& data) override;
  void UpdateTimer(int seconds) { label_timer->Show(seconds); }
  void OnInfo();

private:
  void Clear();
};

/// The window that explains the special offer: its goods, and a line for each thing in it.
class UIShopSpecialPromoInfo : public SpecialPromoView, public UIRootNode {
public:
  Ref<Sprite> frame;
  Ref<Label> title;
  Ref<Object> line, bonuses;
  FIELDS(UIShopSpecialPromoInfo, frame, title, line, bonuses, OnClose)

  void OnEnabled() override { ShopWindow::ShowShopsClose(false); }
  void OnDisabled() override { ShopWindow::ShowShopsClose(true); }
  void Set(const std::optional<SaleSpecialInfo>& data) override;
  void OnClose();

  // Each adds a line below the others.
  void AddSilverBonus(int silver);
  void AddKeysBonus(int keys);
  void AddGoldBonus(int gold);
  void AddGoldBonus(const std::string& text);
  void AddNCardExpBonus(int count, int exp);
  void Add3CardExpBonus(int exp, bool no_luck);
  void Add3CardsPairsBonus(int exp);
  void Add3CardsReplaceBonus(int exp);
  void Add3Cards2From4Bonus(int exp);
  void AddItemsBonus(const std::map<int, int>& itemsPerChapter);

private:
  void UpdateFrameSize();

  std::vector<PromoBonusLine::Data> bonusLines;
  Rows<PromoBonusLine> rows{bonuses, "UIShopPromoInfo", "bonus"};
};
