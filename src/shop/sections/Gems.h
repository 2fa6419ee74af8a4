#pragma once

#include "shell/Deferred.h"
#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"
#include "shop/sections/ShopTools.h"
#include "ui/text/VUILabel.h"

struct GemData;

/// A bundle of gems for silver or gold.
class UIShopGems_Item : public Component {
public:
  Ref<Sprite> art;
  Ref<VUILabel> price_label;
  Ref<Label> gem_count;
  Ref<Object> details;
  FIELDS(UIShopGems_Item, art, price_label, gem_count, details, OnBuy, OnDetails)

  GemBundleInfo panel_data;

  void Set(const GemBundleInfo& data);
  void OnBuy();
  void OnBuyWithAddition(bool addition);
  void OnDetails();
};

/// The shelf of gem bundles.
class UIShopGems : public ShopSection {
public:
  using PanelData = GemBundleInfo;
  using GemChance = ::GemChance;

  std::vector<Ref<UIShopGems_Item>> items;
  Ref<WaitAndExecute> wait;
  FIELDS(UIShopGems, items, wait)

  void Set(const std::vector<GemBundleInfo>& data);
  /// Points at the bundle in which this gem is found best, once the page has come to rest.
  void Suggest(const GemData& data);
};

/// One kind of gem that a bundle may hold, with its chance.
class UIShopGems_Bonus : public Component {
public:
  Ref<Sprite> sprite;
  Ref<Label> label;
  FIELDS(UIShopGems_Bonus, sprite, label)

  void Set(const GemChance& data, int count);
};

/// What a bundle of gems may hold.
class UIShopGemsInfo : public ShopWindow {
public:
  Ref<Label> title;
  Ref<UIShopGems_Item> card;
  std::vector<Ref<UIShopGems_Bonus>> bonuses;
  FIELDS(UIShopGemsInfo, title, card, bonuses, OnClose)

  void Set(const GemBundleInfo& data);
  void OnClose();

private:
  void UpdateBonuses();
  void UpdateTitle();

  GemBundleInfo panel_data;
};
