#pragma once

#include <algorithm>
#include <vector>

#include "screens/menu/banners/BannerViews.h"
#include "shell/PanelPool.h"

/// The panel with one banner of each kind. They are filled anew for every offer and show one at a time. It goes with
/// the last of them: the player sees the main menu then, though the state stays.
class UIPromoDailyBanner : public Component, public UIRootNode {
public:
  Ref<PromoDailyBanner_SingleItem> singleItem;
  Ref<PromoDailyBanner_3in1> threeInOne;
  Ref<PromoDailyBanner_Items> items;
  Ref<SpecialPromoDailyBanner_2in1> special2in1;
  Ref<SpecialPromoDailyBanner_3in1> special3in1;
  Ref<SpecialPromoDailyBanner_Cards> specialCards;
  Ref<SpecialPromoDailyBanner_Dragon> specialDragon;
  Ref<SpecialPromoDailyBanner_Items> specialItems;
  Ref<SpecialPromoDailyBanner_LuckChest> specialLuckChest;
  Ref<SpecialPromoDailyBanner_SingleItem> specialSingleItem;
  FIELDS(UIPromoDailyBanner, singleItem, threeInOne, items, special2in1, special3in1, specialCards, specialDragon,
         specialItems, specialLuckChest, specialSingleItem)

  using Banner = Ref<PromoDailyBannerBase>;
  std::vector<Banner> Banners() const { return object().GetAllBelow<PromoDailyBannerBase>(); }

  void OnLateFrame() override {
    if (std::ranges::none_of(Banners(), [](const Banner& banner) { return banner->object().IsActive(); }))
      SetActive(false);
  }
};
