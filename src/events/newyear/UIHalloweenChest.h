#pragma once

#include <array>
#include <cstdint>

#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "shop/sections/GachaLuckers.h"
#include "ui/toolkit/labels/CountdownLabel.h"

/// Who has won something in this season.
class UIHalloweenLuckers : public LuckersList {
public:
  void Set(std::vector<Lucker> list, bool isUpdate);

private:
  void Ask(const char* filter, bool isUpdate) override;
};

class HalloweenLuckersRequest : public Component {
public:
  Routine Send(bool isUpdateRequest);
};

/// The price of the season's chest with its multiplier, as both its panel and its window show it.
class ChestPriceButtons : public Component {
public:
  Ref<Label> mult_x;
  Ref<VUILabel> price;
  Ref<Sprite> button_sprite;
  Ref<Object> buttonX;
  FIELDS(ChestPriceButtons, mult_x, price, button_sprite, buttonX, OnBuy, OnMultX)

  void Set(int multiplier, bool mayMultiply, std::int64_t cost);
  void OnBuy();
  void OnMultX();
};

/// What the chest can hold.
class UIHalloweenChestInfo : public Component {
public:
  Ref<ChestPriceButtons> buttons;
  std::vector<Ref<Label>> bonus_description;
  FIELDS(UIHalloweenChestInfo, buttons, bonus_description, OnClose)

  void Show();
  void Hide() { SetActive(false); }
  void OnClose();
};

/// The ice chest of the New Year, with the season's winners. It lies over the screen of the state `Halloween`.
class UIHalloweenChest : public Component, public UIRootNode {
public:
  static constexpr std::array multipliers{1, 10, 50, 100, 500};

  /// The state `Halloween` means the chest, also when the player comes back to it from a profile or the shop.
  static inline bool isOpen = false;

  Ref<Label> snowflakesValue, ornamentsValue;
  Ref<ChestPriceButtons> buttons;
  Ref<Object> timer_object;
  Ref<CountdownLabel> label_timer;
  Ref<UIHalloweenChestInfo> chestInfo;
  Ref<UIHalloweenLuckers> luckers;
  FIELDS(UIHalloweenChest, snowflakesValue, ornamentsValue, buttons, timer_object, label_timer, chestInfo, luckers,
         OnChestInfo, OnInfo, OnClose, OnSnowFlakes, OnToys, OnAdminGetSnowFlakes, OnAdminGetOrnaments)

  /// What the player holds now, and the price.
  void Set();
  void Show();
  int Multiplier() const { return multipliers[current_multiplier_index]; }
  std::int64_t FinalCost() const { return CostAt(current_multiplier_index); }

  void OnMultX();
  void OnBuy();
  void OnChestInfo();
  void OnInfo();
  void OnClose();
  void OnSnowFlakes();
  void OnToys();
  void OnAdminGetSnowFlakes();
  void OnAdminGetOrnaments();
  void OnEnabled() override;

private:
  static std::int64_t CostAt(std::size_t index);
  void UpdateTimer(std::int64_t seconds);
  void SetButtons();

  std::size_t current_multiplier_index = 0;
};
