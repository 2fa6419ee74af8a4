#pragma once

#include <optional>

#include "engine/widgets/Controls.h"
#include "shell/Timers.h"
#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"

struct IAPProduct;

/// A pack of gold for money. Until the store has named its price it is grey, and asks for it every second.
class UIShopGold_Item : public Component {
public:
  Ref<Sprite> art, button_sprite;
  Ref<Label> gold_label, bonus_label, price_label, markLabel;
  Ref<Object> mark, wait_price_anim, buttonGlow;
  FIELDS(UIShopGold_Item, art, button_sprite, gold_label, bonus_label, price_label, markLabel, mark, wait_price_anim,
         buttonGlow, Buy)

  std::optional<GoldInfo> panel_data;

  void Set(const GoldInfo& data);
  /// The pack that a tutorial gives away.
  void SetTutorialFreeGold(const GoldInfo& data);
  /// An empty text takes the ribbon away.
  void SetMark(const std::string& text);
  void UpdatePriceLabel();
  void Buy();
  static void TestPurchase(const std::string& productId);
  void OnFrame() override;

private:
  void ShowPrice(const std::string& price);

  bool need_update_price = true;
  float try_timer = 0;
};

/// Six packs of gold. The smallest of the seven is only for players who get the cheap offers.
class UIShopGold : public ShopSection {
public:
  std::vector<Ref<UIShopGold_Item>> items;
  Ref<Object> contentPosition, packsMiddle, saleButton;
  Ref<Label> saleButtonLabel;
  FIELDS(UIShopGold, items, contentPosition, packsMiddle, saleButton, saleButtonLabel, OnSale)

  void Set(const std::vector<GoldInfo>& data);
  Ref<UIShopGold_Item> GetItem(int index) const { return items.at(cheap() ? index : index + 1); }
  int GetItemsCount() const { return static_cast<int>(items.size()) - 1; }
  static bool cheap();
  static void DrawPurchaseList(const std::vector<IAPProduct>& list);
  void OnSale();
};

/// Says for how long gold packs hold twice as much.
class UIShopGold_Bonus : public ShopSection {
public:
  Ref<Label> label;
  Ref<TimerObject> timerObject;
  FIELDS(UIShopGold_Bonus, label, timerObject)

  void Set(const ShopData& data);
  void UpdateTimer(float time);
  void OnEnabled() override { timerObject->Ping(); }
};
