#pragma once

#include <optional>
#include <span>

#include "engine/layout/Layout.h"
#include "engine/widgets/Scroll.h"
#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"
#include "shop/sections/ShopTools.h"
#include "ui/text/VUILabel.h"

/// A chest on the shelf, with its price or a lock.
class UIShopBuster_Item : public Component {
public:
  Ref<Object> profit, button;
  Ref<Label> profitLabel, price_label, title_label;
  Ref<Sprite> icon, radiance, locker;
  FIELDS(UIShopBuster_Item, profit, button, profitLabel, price_label, title_label, icon, radiance, locker, OnBuy,
         OnInfo)

  BusterInfo panel_data;

  /// The level is -1 when no chest waits to be unlocked.
  void Set(const BusterInfo& data, int minCardLevelToUnlockNext, const std::optional<BoosterEventInfo>& boosterEvent);
  void DisableLot(bool on);
  void FillWindow() const;
  void OnBuy();
  void OnInfo();

private:
  void TellLock(const char* term, float below);

  std::optional<BoosterEventInfo> boosterEvent;
  int minCardLevelToUnlockNext = -1;
  bool disabled = false;
};

/// The chests, three for each chapter. While one of the first three is locked, the others are out of sight.
class UIShopBusters : public ShopSection {
public:
  Ref<Object> sale, line1;
  Ref<Label> saleLabel;
  FIELDS(UIShopBusters, sale, line1, saleLabel)

  Rows<UIShopBuster_Item> buster_objects{line1, "UIShopBusters", "chest"};
  int BestAvailableChestId = 0;

  void Set(const std::vector<BusterInfo>& data, const std::optional<BusterInfo>& nextAvailableBooster,
           const std::optional<BoosterEventInfo>& boosterEvent);
  /// Where a shelf would begin that ends with the last unlocked chest.
  int GetFirstBuster(const std::vector<BusterInfo>& data) const;
};

/// The three chests of a chapter in the table.
class UIChestsInfoContainer : public Component {
public:
  Ref<Label> chapterTitle;
  std::vector<Ref<Sprite>> chests;
  std::vector<Ref<Label>> chest_exp_labels, chest_gold_labels;
  FIELDS(UIChestsInfoContainer, chapterTitle, chests, chest_exp_labels, chest_gold_labels)

  /// From its first chest on.
  void Set(std::span<const BusterInfo> boosters);
};

/// The table of what the chests of every open chapter cost and give. It lies in the window of a chest.
class UIChestsInfo : public Component {
public:
  Ref<ScrollView> content;
  FIELDS(UIChestsInfo, content, OnClose)

  void Set();
  void OnClose();

private:
  void AddChapter();

  std::vector<Ref<UIChestsInfoContainer>> chapters;
};

/// What a chest holds, with buttons for one and for ten. It also shows the chests that a sale offers for money.
class UIShopChestInfo : public ShopWindow {
public:
  Ref<Sprite> chest_icon, frame_widget, headerSprite;
  Ref<VUILabel> price, button_first_label, button_second_label;
  Ref<Label> price_promo, bonus_description0, bonus_description1, promo_description, labelParticlesForRandomCard, title,
      chapterText, footerText;
  Ref<Object> promo_budge, particlesLine, button_type_1, button_type_2, button_promo, footer, footerInfoButton;
  Ref<UIChestsInfo> chestsInfo;
  FIELDS(UIShopChestInfo, chest_icon, frame_widget, headerSprite, price, button_first_label, button_second_label,
         price_promo, bonus_description0, bonus_description1, promo_description, labelParticlesForRandomCard, title,
         chapterText, footerText, promo_budge, particlesLine, button_type_1, button_type_2, button_promo, footer,
         footerInfoButton, chestsInfo, Buy, BuyMuch, BuyPromo, OnTable, OnHelp, OnClose)

  void Set(const BusterInfo& data, bool disabled, bool isBestChestAvailable, int minCardLevelToUnlockNext,
           const std::optional<BoosterEventInfo>& boosterEvent);
  void SetAsPromo(const SaleToken& saleData);
  bool IsOf(const BusterInfo& chest) const { return panel_data.id == chest.id; }
  void Buy();
  void BuyMuch();
  void BuyPromo();
  void OnTable();
  void OnHelp();
  void OnClose();
  void OnCreated() override;
  void OnEnabled() override;

private:
  void ShowPrices(bool isBestChestAvailable);
  void ShowChest(const std::string& art, int width, int height, float y);
  void SetHeaderStyle(bool big);
  void AddRemoveSecondButton(bool add, bool promo);
  void SetLabelFirstButton(const std::string& text);

  BusterInfo panel_data;
  SaleToken panel_data_sale;
};
