/*
 * Declares the packs sold for gold and the two sections that list them. The base class draws a
 * pack and checks the player's gold; a derived item keeps its own data and sends its own request.
 * Set has to come before a tap, as it brings the price to check.
 */
#pragma once

#include "engine/widgets/Controls.h"
#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"

/// So much of something for gold.
class UIShopPack : public Component {
public:
  Ref<Sprite> art, button_sprite;
  Ref<Label> amount_label, bonus_label, price_label;
  FIELDS(UIShopPack, art, button_sprite, amount_label, bonus_label, price_label, OnBuy)

  void OnBuy();

protected:
  void Show(int amount, int bonus, int gold);
  // Called by OnBuy once the gold suffices.
  virtual void Purchase() = 0;

private:
  // Written by Show alone, so OnBuy checks the same price that the label shows.
  int price = 0;
};

class UIShopSilver_Item : public UIShopPack {
public:
  SilverInfo panel_data;
  void Set(const SilverInfo& data);

private:
  void Purchase() override;
};

class UIShopKeys_Item : public UIShopPack {
public:
  KeysInfo panel_data;
  void Set(const KeysInfo& data);

private:
  void Purchase() override;
};

/// Silver for gold.
class UIShopSilver : public ShopSection {
public:
  std::vector<Ref<UIShopSilver_Item>> silver_objects;
  FIELDS(UIShopSilver, silver_objects)
  void Set(const std::vector<SilverInfo>& data);
};

/// Keys for gold.
class UIShopKeys : public ShopSection {
public:
  std::vector<Ref<UIShopKeys_Item>> keys_objects;
  FIELDS(UIShopKeys, keys_objects)
  void Set(const std::vector<KeysInfo>& data);
};
