#pragma once

#include <functional>
#include <initializer_list>
#include <string>

#include "data/Chest.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"
#include "ui/toolkit/labels/PriceLabel.h"

// What the seasons' screens are made of. They differ in their token and their chest.

/// Keys for a season's tokens.
class TokenPackView : public Component {
public:
  Ref<Label> keysValue;
  Ref<PriceLabel> priceValue;
  FIELDS(TokenPackView, keysValue, priceValue, OnBuy)

  virtual void OnBuy() = 0;

protected:
  void Show(int keys, int price, const std::string& tokenArt);
  /// Queues the purchase, or tells the player `whyNot`.
  static void Buy(bool canPay, const std::string& whyNot, const std::string& filter, std::function<void()> send);
};

/// A chest that comes by itself once so many tokens are collected.
class MilestoneView : public Component {
public:
  Ref<Sprite> chestArt;
  Ref<PriceLabel> priceLabel;
  Ref<Label> rewardGotLabel;
  FIELDS(MilestoneView, chestArt, priceLabel, rewardGotLabel)

protected:
  void Show(int threshold, bool found, const std::string& tokenArt, Chest chest);
};

/// Gives each view the item of its index; views beyond the list stay as they are.
void SetEach(const auto& views, const auto& items) {
  for (std::size_t i = 0; i < views.size() && i < items.size(); ++i) views[i]->Set(items[i]);
}

/// Shows or hides a season's buttons in the main menu. They stand in its right column.
void ShowInMenuColumn(std::initializer_list<Ref<Object>> buttons, bool areShown);
