#pragma once

#include <optional>
#include <vector>

#include "shop/data/ShopData.h"
#include "shop/promo/PromoCardSettings.h"
#include "shop/promo/PromoCards.h"
#include "shop/promo/UIShopPromo_Card.h"
#include "shop/screen/ShopSection.h"
#include "shop/sections/BigBundles.h"

/// One place among the offers. It holds a card made for its kind of offer where there is one, else the common card.
class UIShopPromo_ListElement : public Component {
public:
  using Prefabs = std::vector<Ref<PromoCardBase>>;

  // At most one of them is there.
  Ref<UIShopPromo_Card> ShopPromoCard;
  Ref<PromoCardBase> ownCard;

  void Set(const SaleToken& saleToken, const Prefabs& prefabs);

private:
  /// None when the offer has no card of its own.
  static Ref<PromoCardBase> TryGetElementPrefab(const PromoPtr& promo, const Prefabs& prefabs);
  void DestroyCard();
};

/// The shop's regular offers, three to a row below the day's big bundle, and the time until new ones come.
class UIShopPromo : public ShopSection {
public:
  Ref<Object> list_root;
  Ref<Label> label_cards_top;
  Ref<UIShopPileOfItems> pileOfItems;
  Ref<UIShopItemTrader> itemTrader;
  Ref<PromoCard_Discount> discountPrefab;
  FIELDS(UIShopPromo, list_root, label_cards_top, pileOfItems, itemTrader, discountPrefab)

  /// How many ribbons were written since the offers were laid out.
  static inline int promoTitleIndex = 0;

  void OnEnabled() override;

  void Set(const std::optional<BigBundleInfo>& bigBundleInfo, const std::vector<SaleToken>& data);
  void UpdateTimer(int time);
  static const PromoCardSettings* GetPromoCardSetting(const SaleToken& data) {
    return PromoCardSettings::Of(data.typeId);
  }
  /// The common cards, in their order.
  std::vector<Ref<UIShopPromo_Card>> promo_list() const;

private:
  /// Gives the height that it takes.
  int ShowBundle(const std::optional<BigBundleInfo>& bundle);
  UIShopPromo_ListElement& ElementAt(int index);

  std::vector<Ref<UIShopPromo_ListElement>> _promo_list;
};
