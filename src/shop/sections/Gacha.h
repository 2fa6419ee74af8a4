#pragma once

#include <array>
#include <optional>

#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"
#include "shop/sections/GachaLuckers.h"
#include "shop/sections/ShopTools.h"
#include "ui/toolkit/controls/UIComboBox.h"

/// The caskets that keys open, so many a day: one, or fifty at once.
class UIShopGacha : public ShopSection {
public:
  // Shared with the caskets' own screens.
  static constexpr std::array multipliers{1, 10, 50, 100, 500};
  static inline std::optional<GachaInfo> current_data;
  static inline int current_multiplier_index = 0;
  static int Multiplier() { return multipliers[current_multiplier_index]; }
  static int CostOf(int count);
  static int FinalCost() { return CostOf(Multiplier()); }
  static int Left();
  static bool IsComplete() { return Left() == 0; }

  Ref<Label> chest_left, label_timer;
  Ref<VUILabel> buttonText_X1, buttonText_Xn;
  Ref<Sprite> buttonSprite_X1, buttonSprite_Xn;
  Ref<Object> timer_object, plus;
  int Xn = 50;
  FIELDS(UIShopGacha, chest_left, label_timer, buttonText_X1, buttonText_Xn, buttonSprite_X1, buttonSprite_Xn,
         timer_object, plus, Xn, OnInfo, OnBuy_X1, OnBuy_Xn)

  void Set(const GachaInfo& data);
  void UpdateTimer(int time);
  void OnInfo();
  void OnBuy_X1();
  void OnBuy_Xn();
  void OnEnabled() override;
  /// When not, it tells why, or offers gold in place of keys.
  static void Open(Widget& button, int count);
  static void Buy(int count, bool withGold);

private:
  static void SetButton(Sprite& buttonSprite, VUILabel& text, int count);
};

/// A screen of the caskets: one button opens as many as the button beside it says.
class IMultiplierButtonScreen : public Component, public UIRootNode {
public:
  Ref<VUILabel> price;
  Ref<Sprite> button_sprite;
  Ref<Label> mult_x, label_timer, label_boxLeft;
  Ref<Object> buttonX, timer_object;
  FIELDS(IMultiplierButtonScreen, price, button_sprite, mult_x, label_timer, label_boxLeft, buttonX, timer_object,
         OnBuy, OnMultX)

  void SetButtons();
  /// On to the next multiplier, which both screens share.
  void SetMultX();
  void UpdateTimer(int time);
  void OnBuy();
  void OnMultX();
  void OnEnabled() override;
};

/// The casket, with those who were lucky lately.
class UIShopGachaChest : public IMultiplierButtonScreen {
public:
  Ref<UIGachaLuckers> luckers;
  Ref<UIComboBox> JackpotAdminCB;
  FIELDS(UIShopGachaChest, luckers, JackpotAdminCB, OnChestInfo, OnClose)

  void Set(bool luckersInit);
  /// Both screens, after an answer of the shop.
  void UpdateScreenData();
  void OnChestInfo();
  void OnClose();
};

/// What a casket may hold.
class UIShopGachaChestInfo : public IMultiplierButtonScreen {
public:
  Ref<ScrollView> description_scroll;
  std::vector<Ref<Label>> bonus_description;
  Ref<Label> label_footer;
  FIELDS(UIShopGachaChestInfo, description_scroll, bonus_description, label_footer, OnInfo, OnClose)

  void Set();
  void OnInfo();
  void OnClose();
  void OnEnabled() override;

private:
  void SetDescriptions();
};
