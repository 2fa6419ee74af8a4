/*
 * Declares the premium section: two items, and the window that explains one kind and sells it by
 * duration. Items and window keep their own copies of PremiumInfo, and until Set has filled them
 * the buy handlers return without effect. An item refreshes its remaining time in each frame,
 * while the window is drawn anew by Set.
 */
#pragma once

#include <array>

#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"
#include "shop/screen/ShopTimers.h"
#include "shop/sections/ShopTools.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/timers/Countdowns.h"

/// One kind of premium in the shop: a day of it with one tap, and how long it still runs.
class UIShopPremium_Item : public Component {
public:
  Ref<VUILabel> price;
  Ref<Sprite> button_sprite;
  Ref<Label> activity_label, bonus_label, health_label;
  Ref<Object> timer;
  Ref<TweenScale> icon_tween_scale;
  Ref<ParticleEffect> firework;
  FIELDS(UIShopPremium_Item, price, button_sprite, activity_label, bonus_label, health_label, timer, icon_tween_scale,
         firework, OnBuy, OnInfo)

  void Set(const PremiumInfo& data);
  void DisableItem(bool on);
  /// Of a day.
  int Price() const { return my_data.price_list.empty() ? 0 : my_data.price_list.front().price; }
  void OnBuy();
  void OnInfo();

  void OnFrame() override { ShowPremiumActivity(); }
  // Drops the watcher's state along with the view, so that a new watch begins when the item is
  // shown again.
  void OnDisabled() override { end.Forget(); }

private:
  void ShowPremiumActivity();
  Routine BuyAnimationProcess();

  PremiumInfo my_data;
  // Follows the hide flag of the first price; OnBuy then explains instead of selling.
  bool is_disabled = false;
  // Negative until the first Set, which counts as not running.
  VandrelCooldown cooldown{-1};
  ReloadWhenOver end;
};

/// Bravery and Heroism, side by side.
class UIShopPremium : public ShopSection {
public:
  Ref<UIShopPremium_Item> normal_premium, extended_premium;
  FIELDS(UIShopPremium, normal_premium, extended_premium)

  void Set(const std::vector<PremiumInfo>& data_list);
  // The extended item is the one filled from the second entry of the list, so it is hidden when
  // there is only one.
  UIShopPremium_Item& Offer(bool isExtended) { return isExtended ? *extended_premium : *normal_premium; }
};

/// What a premium gives, with a button for each time that it is sold for.
class UIShopPremiumInfo : public ShopWindow {
public:
  Ref<Object> normal_icon, extended_icon, discount_info_obj, timer, benefit, freeBuyButtonGlow;
  Ref<Label> promo_info_label, premium_name, exp_description, silver_description, item_description, bottom_label,
      timer_label, benefitLabel;
  // This list and the three label lists below run in parallel: one index means the same offer in
  // all of them. Set walks the buttons and indexes the bonus labels without a check, so there must
  // be at least as many labels.
  std::vector<Ref<Sprite>> buttons;
  std::vector<Ref<VUILabel>> button_price_labels;
  std::vector<Ref<Label>> button_desc_labels, button_bonus_labels;
  Ref<VUILabel> discount_info_label;
  Ref<Sprite> discount_button;
  Ref<ParticleEffect> firework;
  Ref<TweenScale> icon_tween_scale;
  FIELDS(UIShopPremiumInfo, normal_icon, extended_icon, discount_info_obj, timer, benefit, freeBuyButtonGlow,
         promo_info_label, premium_name, exp_description, silver_description, item_description, bottom_label,
         timer_label, benefitLabel, buttons, button_price_labels, button_desc_labels, button_bonus_labels,
         discount_info_label, discount_button, firework, icon_tween_scale, OnBuy0, OnBuy1, OnBuy2, OnDiscount, OnInfo,
         OnClose)

  void Set(const PremiumInfo& data);
  /// The same kind from a new answer.
  void ResetScreen(const ShopData& data);
  bool CanAffordAny() const;
  void OnBuy0() { OnBuyInternal(0); }
  void OnBuy1() { OnBuyInternal(1); }
  void OnBuy2() { OnBuyInternal(2); }
  // Public because the items sell through it as well. The caller has to check the gold first.
  void Buy(int id, int hours, int gold);
  void OnDiscount();
  void OnInfo();
  void OnClose();

private:
  void ShowBravery();
  void ShowHeroism();
  void ShowFirstPrice(const std::string& paidText, int width, float x);
  void ShowTimer(bool on);
  /// A negative number is the discount button.
  void DisableBtn(int btn_num, bool on);
  void DrawPricesNormal();
  void DrawPriceWithBonus();
  void ResetTweenAnimations();
  void OnBuyInternal(int index);
  Routine BuyAnimationProcess();

  // Its price_list is cut to the offers on screen, so a button's number is also the index of its
  // offer.
  PremiumInfo my_data;
};
