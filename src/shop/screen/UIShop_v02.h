#pragma once

#include <functional>
#include <memory>

#include "engine/layout/Fields.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"
#include "shop/data/ShopData.h"
#include "shop/promo/UIShopPromo.h"
#include "shop/promo/UIShopSpecialPromo.h"
#include "shop/screen/ShopTimers.h"
#include "shop/sections/Chests.h"
#include "shop/sections/Daily.h"
#include "shop/sections/Gacha.h"
#include "shop/sections/Gems.h"
#include "shop/sections/Gold.h"
#include "shop/sections/Packs.h"
#include "shop/sections/Premium.h"
#include "shop/sections/Training.h"
#include "shop/sections/UISale.h"
#include "ui/toolkit/controls/TabMenuCommon.h"

class UIShop_v02;
struct GemData;

/// Greys the shop's tabs that a tutorial keeps locked.
class UIShop_TabBlock {
public:
  enum StateFlags { None = 0, Promo = 1, Gold = 2, Chests = 4, Resources = 8 };

  void UpdateBlocks(UIShop_v02& shop);
  void UpdateBlock(bool state, StateFlags blockType, Ref<Widget> icon,
                   const std::vector<Ref<Widget>>& other_icons = {});
  bool CheckBlock(int flags) const { return stateFlags & flags; }
  void SetFlag(int flags, bool state) { stateFlags = state ? stateFlags | flags : stateFlags & ~flags; }

private:
  int stateFlags = None;
};

/// The shop: four tabs, each a page of sections. `ShopMainRequest` fills and opens it; the `ScrollTo...` operations
/// load it and open it at one section.
class UIShop_v02 : public Component, public UIRootNode {
public:
  using PanelData = ShopData;
  using AbilityInfo = ::AbilityInfo;
  using BigBundleInfo = ::BigBundleInfo;
  using BoosterEventInfo = ::BoosterEventInfo;
  using BusterInfo = ::BusterInfo;
  using CardInfo = TrainingInfo;
  using DailyInfo = ::DailyInfo;
  using GachaInfo = ::GachaInfo;
  using GoldInfo = ::GoldInfo;
  using KeysInfo = ::KeysInfo;
  using PremiumInfo = ::PremiumInfo;
  using Sale = ::Sale;
  using SalesInfo = ::SalesInfo;
  using SaleSpecialInfo = ::SaleSpecialInfo;
  using SaleToken = ::SaleToken;
  using SilverInfo = ::SilverInfo;

  enum Tab { MainTab, GoldTab, TrainingTab, ResourcesTab };
  enum class ScreenFromOptions { None, Tournament };

  static inline std::shared_ptr<ShopData> panel_data;  // none before the first answer
  static inline SalesInfo salesInfo;
  /// From the tournament, the premiums speak of its lives.
  static inline ScreenFromOptions ScreenFromOptionsValue = ScreenFromOptions::None;

  Ref<UIShopSales> sale_section;
  Ref<UIShopSpecialPromo> promo_spec_section;
  Ref<UIShopPromo> promo_section;
  Ref<UIShopGacha> gacha_section;
  Ref<UIShopDailyGifts> daily_gifts_section;
  Ref<UIShopGold> gold_section;
  Ref<UIShopGold_Bonus> gold_bonus_section;
  Ref<UIShopDaily> daily_gold_section;
  Ref<UIShopBusters> busters_section;
  Ref<UIShopTrainingSection> training_section;
  Ref<UIShopPremium> premium_section;
  Ref<UIShopGems> gems_section;
  Ref<UIShopKeys> keys_section;
  Ref<UIShopSilver> silver_section;
  Ref<Object> stock;  // fills what the gold leaves free on a tall phone
  Ref<Object> InfoContainer, close_button_panel, closeTutorial;
  Ref<ScrollView> content_scroll_view;
  Ref<TabMenuCommon> menu;
  Ref<ShopTimers> shopTimers;
  std::vector<Ref<Widget>> highlights;  // a mark on each tab
  FIELDS(UIShop_v02, stock, InfoContainer, close_button_panel, closeTutorial, content_scroll_view, menu, shopTimers,
         highlights, OnClose, OnBackShadowClose, sale_section, promo_spec_section, promo_section, gacha_section,
         daily_gifts_section, gold_section, gold_bonus_section, daily_gold_section, busters_section, training_section,
         premium_section, gems_section, keys_section, silver_section, OnInfo)

  UIShop_TabBlock tabBlock;
  bool dontResetPosition = false;  // the next choice of a tab leaves the page where it is

  static Ref<UIShop_v02> inst();
  static bool IsDoubleGold() { return panel_data && panel_data->tutorialDoubleGoldTime > 0; }

  void Set(std::shared_ptr<ShopData> data);
  /// What the main state says of the sales.
  static void Set(std::vector<SaleToken> sales);
  static void Set(SaleSpecialInfo specials);
  /// Reloads the shop at once, beside the queue.
  static void ForcedUpdateScene();

  /// Loads the shop, and runs the action in place of opening it.
  static void InitForSpecialCases(std::function<void()> action_after_request);
  static void ScrollToGold();
  static void ScrollToGacha();
  static void ScrollToGifts();
  static void ScrollToKeys();
  static void ScrollToBusters();
  static void ScrollToPremium(ScreenFromOptions from = ScreenFromOptions::None);
  static void ShowShopAndPremiumInfo();
  static void BuyLastExpiredPremium(bool isExtended, int price);
  // These two need a loaded shop.
  static void ScrollToGems(const GemData& gemData);
  static void GoToPremiumSection();

  /// Scrolls at once until this ware stands so high on the screen, as far as the page allows.
  void BringTo(const Object& ware, float y);
  /// The height on the screen at which the wares vanish under the tabs.
  float TopOfWares() const;

  void OnSelectMenu(int index);
  void ViewShopSection(int tabIndex);
  bool TutorialBlockCondition(int id);
  /// Plays a training.
  void UpgradeCard(int id, int oldExp, int newExp, int level, bool isBonusXP);
  /// While the store is being asked, nothing else can be touched.
  static void ConnectingToGP(bool on);
  void OnInfo();
  void OnClose();
  void OnBackShadowClose();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

private:
  void FillSections(const ShopData& data);
  void OpenTab(int tab);
  /// Opens a tab, and brings this section's top to so far below the top of the page's window.
  void OpenAt(const Component& section, Tab tab, float below);
  static void LoadAndScrollTo(Ref<Component> section, Tab tab, float below);
  Routine StartAfterSeconds(float time, std::function<void()> action);
  void AutoBuy(bool isExtended, int price);
};
