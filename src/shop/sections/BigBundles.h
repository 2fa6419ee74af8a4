#pragma once

#include <optional>

#include "cards/upgrades/views/InventoryViews.h"
#include "shop/data/ShopData.h"
#include "ui/text/VUILabel.h"

/// Up to six kinds of items, and how often they can still change hands. Its place is the middle of its upper edge.
class BigBundleView : public Component {
public:
  Ref<Widget> SizeWidget;
  Ref<Label> CounterLabel;
  Ref<Object> cells;
  std::vector<Ref<UIItem>> Items;
  FIELDS(BigBundleView, SizeWidget, CounterLabel, cells, Items)

protected:
  void Show(const BigBundleInfo& data, int fontSize);
  static void Purchase();

  BigBundleInfo _data;
};

/// A trader who pays gold for the player's items.
class UIShopItemTrader : public BigBundleView {
public:
  Ref<Label> RewardLabel;
  FIELDS(UIShopItemTrader, RewardLabel, OnTrade)

  void Set(const BigBundleInfo& data);
  void OnTrade();
};

/// A pile of items for gold.
class UIShopPileOfItems : public BigBundleView {
public:
  Ref<VUILabel> PriceLabel;
  std::vector<Ref<Object>> backgrounds;  // by the sale's id
  FIELDS(UIShopPileOfItems, PriceLabel, backgrounds, OnBuy)

  void Set(const BigBundleInfo& data);
  void OnBuy();
};

/// A tester's button on the place of an offer; it opens the table by which that offer is changed.
class UIShopAdminPanel : public Component {
public:
  Ref<Object> sale_table_root;
  FIELDS(UIShopAdminPanel, sale_table_root, OnSaleTable)

  /// Throws std::invalid_argument for a negative number.
  void Set(int tokenNum);
  std::optional<int> TokenNum() const { return _tokenNum; }
  void OnSaleTable() { sale_table_root->SetActive(!sale_table_root->IsActive()); }

private:
  std::optional<int> _tokenNum;
};
