#pragma once

#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"
#include "shop/sections/ShopTools.h"
#include "ui/text/VUILabel.h"

/// What the tile and the window of a talent share: buying its next level, and the joy over it.
struct AbilityPurchase {
  Ref<TweenScale> icon, bonus;
  Ref<ParticleEffect> firework;

  static void Buy(const AbilityInfo& talent, std::function<void()> onBought);
  Task<> Celebrate(int over, int depth) const;
};

/// A talent with the price of its next level.
class UIShopAbility_Item : public Component {
public:
  Ref<Label> title, bonus, price;
  Ref<Sprite> currency_icon;
  Ref<Object> button;
  Ref<TweenScale> icon_tween_scale;
  Ref<ParticleEffect> upgrade_firework;
  FIELDS(UIShopAbility_Item, title, bonus, price, currency_icon, button, icon_tween_scale, upgrade_firework, OnBuy,
         OnInfo)

  void Set(const AbilityInfo& data);
  void OnBuy();
  void OnInfo();

private:
  Routine UpgradeProcess();

  AbilityInfo panel_data;
};

/// The player's four talents.
class UIShopAbilities : public ShopSection {
public:
  std::vector<Ref<UIShopAbility_Item>> abilities;
  FIELDS(UIShopAbilities, abilities)

  void Set(const std::vector<AbilityInfo>& data);
  /// The first for an unknown id.
  UIShopAbility_Item& GetAbility(int id) { return *abilities[id >= 1 && id <= std::ssize(abilities) ? id - 1 : 0]; }
  static std::string GenBonusCurrent(const AbilityInfo& data);
};

/// What a talent does now, and what its next level adds.
class UIShopAbilityInfo : public ShopWindow {
public:
  Ref<Label> name, description, bonus_current, bonus_next;
  Ref<VUILabel> price;
  Ref<Object> button;
  Ref<TweenScale> icon_tween_scale;
  Ref<ParticleEffect> upgrade_firework;
  FIELDS(UIShopAbilityInfo, name, description, bonus_current, bonus_next, price, button, icon_tween_scale,
         upgrade_firework, OnBuy, OnClose)

  AbilityInfo panel_data;

  void Set(const AbilityInfo& data);
  void OnBuy();
  void OnClose();
  std::string GetName() const;
  std::string GenDescription() const;
  std::string GenBonusCurrent() const;
  std::string GenBonusNext() const;
  void OnEnabled() override;

private:
  Routine UpgradeProcess();
};
