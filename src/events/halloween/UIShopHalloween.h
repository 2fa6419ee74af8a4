#pragma once

#include "shop/sections/Packs.h"

/// A shelf of keys in Halloween's dress. No answer of the shop asks for it yet.
class UIShopHalloween : public ShopSection {
public:
  std::vector<Ref<UIShopKeys_Item>> keysObjects;
  Ref<Label> infoLabel;
  Ref<Object> contentPosition;
  FIELDS(UIShopHalloween, keysObjects, infoLabel, contentPosition)

  void Set(const std::vector<KeysInfo>& data);
};
